// What the eight programs differ in: a table of fields, what follows from what, and the sketch
#pragma once
#include <limits>
#include <vector>

#include "companions/section/cell.h"
#include "companions/section/sketch.h"

using Condition = bool (*)(const SectionImage&);
inline bool Always(const SectionImage&) { return true; }
inline bool Never(const SectionImage&) { return false; }

struct Row {
  const char* label;
  Cell cells[3] = {};
  Condition applies = Always;  // else it is not shown
  Condition needed = Never;    // no field of it may be empty
  const char* heads[3] = {};   // over the fields of the rows below, in place of fields
};

constexpr const char* kMainBarsHint = "※　本数-径を入力して下さい。　例：8-D22　径が２種類は 8-D25+4-D22";

enum class Page { Common, Details };

struct Form {
  std::span<const Row> common, details;                           // two pages: what most sections have, and what only some have
  std::vector<int> (*taken)(const SectionImage&);                 // what members on the plan have from it: sizes, and what was proposed
  void (*begin)(SectionImage&, int tallyGroup);                   // a new section
  void (*follow)(SectionImage& now, const SectionImage& before);  // an entry has changed: what nobody typed otherwise follows
  Sketch (*draw)(const SectionImage&, int column);                // as it is where the focused field belongs
  int (*columns)(const SectionImage&) = [](const SectionImage&) { return 3; };  // of fields in use

  int Rows() const { return static_cast<int>(common.size() + details.size()); }  // numbered through both pages
  Page PageOf(int row) const { return static_cast<std::size_t>(row) < common.size() ? Page::Common : Page::Details; }
  const Row& RowAt(int row) const;
};
const Form& FormOf(int sectionFile);  // as kSectionFiles

// Why a section cannot be registered with what this field holds; empty: it can
std::string FaultOf(const CellTexts& texts, const Row& row, const Cell& cell, const SectionImage& section);

// A value follows another one as long as it is what that one has proposed.
template <class T>
void Follow(Le<T>& value, int was, int is) {
  if (was != is && is <= std::numeric_limits<T>::max() && (value == 0 || value == was)) value = static_cast<T>(is);
}

extern const Form kColumnForm, kBeamForm, kFoundationBeamForm, kSlabForm, kWallForm, kIsolatedFootingForm, kContinuousFootingForm;
