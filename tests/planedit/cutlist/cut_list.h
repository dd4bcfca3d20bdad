// A row of girders or foundation beams, whose cut lists the estimator calls for
#pragma once
#include "common/records/standard_spec.h"
#include "tests/keys.h"
#include "tests/planedit/editor.h"

inline constexpr const char* kFile = "DUMMYLIST.TXT";

inline std::string Readable(std::string text) {  // six bytes for the six of a picture
  constexpr const char* kShapes[][2] = {{"\xF5\x50\xF5\x50\xF5\x50", "<   1>"}, {"\xF5\x51\xF5\x50\xF5\x50", "<   2>"},
                                        {"\xF5\x51\xF5\x50\xF5\x52", "<   4>"}, {"\xF5\x51\xF5\x50\x81\x40", "<  13>"},
                                        {"\x81\x40\xF5\x50\x81\x40", "<   8>"}, {"\x81\x40\xF5\x63\x81\x40", "<  24>"},
                                        {"\x81\x40\xF5\x66\x81\x40", "<  32>"}, {"\x81\x40\xF5\x5F\x81\x40", "<  37>"},
                                        {"\xF5\x50\x81\x40\xF5\x50", "< 101>"}, {"\xF5\x51\x81\x40\xF5\x52", "< 102>"}};
  for (const auto& [picture, number] : kShapes) {
    for (std::size_t at; (at = text.find(picture)) != text.npos;) text.replace(at, 6, number);
  }
  return text;
}

inline testing::AssertionResult Has(const std::string& text, std::string_view part, int times = 1) {
  int found = 0;
  for (std::size_t at = 0; (at = text.find(part, at)) != text.npos; ++at) ++found;
  return found == times ? testing::AssertionSuccess() : testing::AssertionFailure() << found << " times in\n" << text;
}

class CutListTest : public PlanEditorTest {
 protected:
  CutListTest() { project.Put("ksn.dat", 1, StandardSpec()); }

  template <class Change = void (*)(BeamPlacementRecord&)>
  void Row(
      const BeamSectionRecord& section, int bays = 1, int span = 1200, Change change = [](BeamPlacementRecord&) {}) {
    const bool foundation = storey == 1;
    project.Register(foundation ? kSectionFiles[2] : kGirderSections, section);
    for (int i = 0; i <= bays; ++i) project.Place(kColumnFile, storey, ColumnAt(i * span, 0));
    for (int i = 0; i < bays; ++i) {
      BeamPlacementRecord beam = GirderBetween(i * span, 0, (i + 1) * span, 0);
      if (foundation) beam.sectionWord = kFoundationBeam * 256 + 1;
      change(beam);
      project.Place(kBeamFile, storey, beam);
    }
  }
  void Keys(std::string_view keys) { TypeKeys(bench, keys); }
  void Begin() {
    Start();
    editor->Opened().ChangeStorey(storey - 1);
    Keys("[Shift+F9]");
  }
  std::string Pick(int x = 1000, int y = 0) {
    if (!editor) Begin();
    editor->State().marker = {x, y};
    Keys("\n");
    return Readable(project.Text(kFile));
  }
  static platform::Window Shown(const char* name = "G1") { return platform::FindTopLevel(Format("【 %s 】", name)); }

  int storey = 2;  // 1: the foundation
};
