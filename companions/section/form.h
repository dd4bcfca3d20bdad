// What the eight programs differ in: a table of fields, what follows from what, and the sketch
#pragma once
#include <limits>

#include "companions/section/cell.h"
#include "companions/section/sketch.h"

struct Row {
  const char* label;
  Cell cells[3] = {};
  bool (*applies)(const SectionImage&) = [](const SectionImage&) { return true; };  // else it is not shown
  bool (*needed)(const SectionImage&) = [](const SectionImage&) { return false; };  // no field of it may be empty
  const char* heads[3] = {};                                                        // over the fields of the rows below, in place of fields
};

struct Form {
  std::span<const Row> rows;
  void (*begin)(SectionImage&, int tallyGroup);                                 // a new section
  void (*follow)(SectionImage& now, const SectionImage& before);                // an entry has changed: what nobody typed otherwise follows
  Sketch (*draw)(const SectionImage&, int column);                              // as it is where the focused field belongs
  int (*columns)(const SectionImage&) = [](const SectionImage&) { return 3; };  // of fields in use
};
const Form& FormOf(int sectionFile);  // as kSectionFiles

// A value follows another one as long as it is what that one has proposed.
template <class T>
void Follow(Le<T>& value, int was, int is) {
  if (was != is && is <= std::numeric_limits<T>::max() && (value == 0 || value == was)) value = static_cast<T>(is);
}

extern const Form kColumnForm, kBeamForm, kSlabForm, kWallForm, kIsolatedFootingForm, kContinuousFootingForm;
