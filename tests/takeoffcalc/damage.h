// Members and sections full of nonsense, as a damaged file holds them: a step must neither stop, hang nor read beyond its data
#pragma once
#include <cstring>
#include <random>

#include "tests/takeoffcalc/frame.h"

class Damage {
 public:
  explicit Damage(unsigned seed) : random_(seed) {}

  template <class R, class Keep>
  R operator()(R record, Keep keep) {  // most words are nonsense, some are extreme
    constexpr std::int32_t kExtremes[] = {0, 1, -1, INT32_MAX, INT32_MIN, 0x10000, 99};
    const auto words = std::as_writable_bytes(std::span(&record, 1));
    for (std::size_t at = 0; at + 4 <= words.size(); at += 4) {
      const auto word = random_() % 3 ? static_cast<std::int32_t>(random_()) : kExtremes[random_() % 7];
      if (random_() % 4) std::memcpy(&words[at], &word, 4);
    }
    keep(record);
    return record;
  }

  // More of them with each call, on the foundation storey and the first floor; all are of section 1, which is damaged, too
  void Place(const FrameProject& project) {
    const auto section = [](auto& record) { record.section = 1; };
    for (int i = 0; i < 6; ++i) {
      const int storey = 1 + i % 2;
      project.Place(kColumnFile, storey, (*this)(ColumnAt(0, 0), section));
      project.Place(kBeamFile, storey, (*this)(GirderBetween(0, 0, 1200, 0), [&](auto& beam) {
                      constexpr int kFamilies[] = {5, 3, 6};
                      beam.sectionWord = kFamilies[i / 2] * 256 + 1;
                      if (i % 3 != 0) beam.alignment = kCentred, beam.shape = i % 3 == 1 ? MemberShape::Straight : MemberShape::Arc;
                    }));
      project.Place(kSlabFile, storey,
                    (*this)(SlabPlacementRecord{}, [&](auto& slab) { slab.section = 1, slab.shape = MemberShape(3 + i % 4); }));
      project.Place(kWallFile, storey, (*this)(WallPlacementRecord{}, section));
      project.Place(kIsolatedFootingFile, 1, (*this)(IsolatedFootingPlacementRecord{}, section));
      project.Place(kContinuousFootingFile, 1, (*this)(StripBetween(0, 0, 1200, 0), [&](auto& strip) {
                      section(strip);
                      if (i % 3 != 0) strip.alignment = kCentred, strip.shape = MemberShape::Straight;
                    }));
    }
    const int round = round_++;
    const auto named = [](auto& record) { record.name.set("X1"); };
    const auto beam = [&](auto& record) { named(record), record.arrangement = static_cast<BeamArrangement>(round % 7); };
    constexpr int kRound = 5;
    project.Register(kSectionFiles[0],
                     (*this)(PadSection(), [&](auto& pad) { named(pad), pad.shape = static_cast<ColumnShape>(round % 5); }));
    project.Register(kSectionFiles[1], (*this)(StripSection(), named));
    project.Register(kSectionFiles[2], (*this)(GirderSection(), beam));
    project.Register(kColumnSections, (*this)(ColumnSection(), [&](auto& column) {
                       named(column), column.shape = static_cast<ColumnShape>(round % 3 ? round % 3 : kRound);
                     }));
    project.Register(kGirderSections, (*this)(GirderSection(), beam));
    project.Register(kSectionFiles[5], (*this)(GirderSection(), beam));
    project.Register(kSectionFiles[6], (*this)(SlabSectionRecord{}, [&](auto& slab) { named(slab), slab.kindCode = 100 * (round % 3); }));
    project.Register(kSectionFiles[7], (*this)(WallSectionRecord{}, named));
  }

 private:
  std::mt19937 random_;
  int round_ = 0;
};
