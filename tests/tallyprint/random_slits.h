// Slits, sealing and welded mesh in every storey of a project
#pragma once
#include "common/records/results.h"
#include "tests/tallyrun/tallied_project.h"

inline void AddRandomSlits(const TestProject& project, int storeys, int kinds) {
  std::mt19937 random(3);
  const auto length = [&] { return static_cast<int>(random() % 5000) * 10; };
  for (int storey = 1; storey <= storeys; ++storey) {
    SlitSealingRecord record{};
    for (int kind = 0; kind < kinds; ++kind) {
      record.wallKindCode[kind] = (120 + 10 * kind) * 10 + kind % 8;
      record.verticalSlit[kind] = length(), record.horizontalSlit[kind] = storey % 3 == 0 ? 0 : length();
    }
    record.verticalSlitSealing = length(), record.horizontalSlitSealing = length();
    record.fittingHeightSealing = length(), record.fittingWidthSealing = length();
    record.weldedMesh = storey + 0.9;
    project.Put("d-etc.dat", storey, record);
  }
  project.Edit<TakeoffOptions>("d-hir.dat", [=](TakeoffOptions& options) {
    options.word[TakeoffOptions::FirstStorey] = 1, options.word[TakeoffOptions::LastStorey] = storeys;
  });
}
