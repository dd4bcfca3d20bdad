// Slabs: suspended, of the foundation, on the ground; cantilevers with their edge strip
#include <cstddef>

#include "companions/section/form.h"

namespace {

using R = SlabSectionRecord;
constexpr Choice kUses[] = {{0, "一般床"}, {1, "基礎床（耐圧版）"}, {2, "土間床"}};
constexpr Choice kKinds[] = {{0, "一般"}, {3, "片持ち"}};

int KindOf(const SectionImage& section) { return section.As<R>().kindCode / 10 % 10; }
bool IsPlain(const SectionImage& section) { return KindOf(section) == 0; }
bool IsCantilever(const SectionImage& section) { return KindOf(section) == 3; }
bool Always(const SectionImage&) { return true; }

constexpr Row Bars(const char* label, int word, bool (*applies)(const SectionImage&)) {
  return {label,
          {{.kind = Cell::Mesh, .at = At(offsetof(R, barCode), word), .pitch = At(offsetof(R, barPitch), word), .plain = true}},
          applies};
}
constexpr Cell Strip(int band) {  // its width and depth
  return {.kind = Cell::Corner, .at = At(offsetof(R, barCode), 6 + band), .with = At(offsetof(R, barPitch), 6 + band)};
}
constexpr int kStripStirrups = At(offsetof(R, barCode), 8), kStripPiece = At(offsetof(R, barPitch), 8),
              kStripPitch = At(offsetof(R, barPitch), 10);

const Row kRows[] = {
    // clang-format off
    {"区分",             {{.kind = Cell::OneOf, .at = offsetof(R, kindCode), .choices = kUses, .digit = 100}}},
    {"種類",             {{.kind = Cell::OneOf, .at = offsetof(R, kindCode), .choices = kKinds, .digit = 10}}},
    {"厚さ",             {{.kind = Cell::Millimetres, .at = offsetof(R, thickness)}}, IsPlain, Always},
    {"厚さ　元端、先端", {{.kind = Cell::Millimetres, .at = offsetof(R, thickness)}, {.kind = Cell::Millimetres, .at = offsetof(R, haunchDepth)}}, IsCantilever, Always},
    {"ハンチ　高さ、幅", {{.kind = Cell::Millimetres, .at = offsetof(R, haunchDepth)}, {.kind = Cell::Millimetres, .at = offsetof(R, haunchWidth)}}, IsPlain},
    Bars("短辺方向　上端筋", 0, IsPlain),
    Bars("　　　　　下端筋", 3, IsPlain),
    Bars("長辺方向　上端筋", 6, IsPlain),
    Bars("　　　　　下端筋", 9, IsPlain),
    Bars("短辺方向　上端筋", 0, IsCantilever),
    Bars("　　　　　下端筋", 3, IsCantilever),
    Bars("長辺方向　上端筋", 1, IsCantilever),
    Bars("　　　　　下端筋", 4, IsCantilever),
    {"先端の長さ 上、下",{{.kind = Cell::Millimetres, .at = At(offsetof(R, barCode), 2)}, {.kind = Cell::Millimetres, .at = At(offsetof(R, barCode), 5)}}, IsCantilever},
    {"先端補強筋",       {{.kind = Cell::Bars, .at = At(offsetof(R, barPitch), 2), .plain = true}}, IsCantilever},
    {"受け筋",           {{.kind = Cell::Bars, .at = offsetof(R, supportEdgeBars), .plain = true}}},
    {"幅止筋",           {{.kind = Cell::Pitched, .at = offsetof(R, gridBarDiameter), .pitch = offsetof(R, gridBarPitch), .plain = true}}, IsPlain},
    {"端部雑　幅x高さ",  {Strip(0), Strip(1)}, IsCantilever},
    {"　　　　主筋",     {{.kind = Cell::Bars, .at = At(offsetof(R, barCode), 9), .with = At(offsetof(R, barCode), 10), .plain = true}}, IsCantilever},
    {"　　　　肋筋、長さ", {{.kind = Cell::Hoops, .at = kStripStirrups, .pitch = kStripPitch, .with = kStripPiece, .plain = true}, {.kind = Cell::PieceLength, .at = kStripPiece}}, IsCantilever},
    {"　　　　幅止筋",   {{.kind = Cell::Ties, .at = At(offsetof(R, barCode), 11), .pitch = At(offsetof(R, barPitch), 11), .plain = true}}, IsCantilever},
    {"　　　　集計区分", {{.kind = Cell::TallyGroup, .at = offsetof(R, gridBarPitch)}}, IsCantilever},
    {"集計区分",         {{.kind = Cell::TallyGroup, .at = offsetof(R, tallyGroup)}}},
    // clang-format on
};

void FollowEntry(SectionImage& now, const SectionImage& before) {
  R& slab = now.As<R>();
  if (KindOf(now) == KindOf(before)) return;
  // A cantilever keeps other things in the same words.
  const R old = slab;
  slab = {};
  slab.name = old.name;
  slab.thickness = old.thickness;
  slab.kindCode = old.kindCode;
  slab.supportEdgeBars = old.supportEdgeBars;
  slab.tallyGroup = old.tallyGroup;
  if (IsCantilever(now)) slab.haunchDepth = old.thickness;
}

Sketch DrawSlab(const SectionImage& section, int) {
  constexpr int kWidth = 1200, kCover = 30;
  const R& slab = section.As<R>();
  const int root = slab.thickness, tip = IsCantilever(section) ? int(slab.haunchDepth) : root;
  Sketch sketch;
  if (root <= 0 || tip <= 0) return sketch;
  sketch.concrete.push_back({{0, 0}, {kWidth, 0}, {kWidth, tip}, {0, root}});
  const int across = IsCantilever(section) ? 1 : 6;  // the long way: seen from their ends
  const auto code = [&](int word) { return section.Word(At(offsetof(R, barCode), word)); };
  const auto pitch = [&](int word) { return section.Word(At(offsetof(R, barPitch), word)); };
  if (code(0)) sketch.rods.push_back({{0, kCover}, {kWidth - kCover, kCover}});
  if (code(3)) sketch.rods.push_back({{0, root - kCover}, {kWidth - kCover, tip - kCover}});
  for (const int layer : {0, 3}) {
    const int word = across + layer, step = pitch(word);
    for (int x = step / 2; code(word) && step >= 10 && x < kWidth; x += step) {
      const int bottom = root + (tip - root) * x / kWidth;
      sketch.bars.push_back({{x, layer ? bottom - kCover - 14 : kCover + 14}, code(word) / 100});
    }
  }
  sketch.measures = {{.from = 0, .to = root, .upright = true}};
  if (tip != root) sketch.measures.push_back({.from = 0, .to = tip, .upright = true, .far = true});
  return sketch;
}

}  // namespace

const Form kSlabForm = {kRows, [](SectionImage& section, int tallyGroup) { section.As<R>().tallyGroup = tallyGroup; }, FollowEntry,
                        DrawSlab};
