// A field of a section form: it writes one or a few words of the section's record
#pragma once
#include <array>
#include <span>
#include <string>
#include <string_view>

#include "common/records/key_plan.h"
#include "common/records/members.h"
#include "common/records/spec.h"

struct SectionImage {  // a record of any of the section files
  std::array<unsigned char, sizeof(BeamSectionRecord)> bytes = {};
  I32& Word(int at) { return *reinterpret_cast<I32*>(&bytes[static_cast<std::size_t>(at)]); }
  int Word(int at) const { return *reinterpret_cast<const I32*>(&bytes[static_cast<std::size_t>(at)]); }
  template <class R>
  R& As() {
    return *reinterpret_cast<R*>(bytes.data());
  }
  template <class R>
  const R& As() const {
    return *reinterpret_cast<const R*>(bytes.data());
  }
  Sjis<16>& Name() { return As<Sjis<16>>(); }
  const Sjis<16>& Name() const { return As<Sjis<16>>(); }
};

constexpr int At(std::size_t field, int words = 0) { return static_cast<int>(field) + 4 * words; }  // a word, so many behind a field

struct Choice {
  template <class Code>
  constexpr Choice(Code stored, const char* name) : code(static_cast<int>(stored)), text(name) {}
  int code;
  const char* text;
};

struct Cell {
  enum Kind {
    None,
    Millimetres,   // 600
    Corner,        // 50x80: two legs
    Bars,          // 8-D22, with a second diameter 8-D25+4-D22, or only that one: +4-D22
    Numbered,      // 4-D13, where the number has a word of its own
    NumberedMesh,  // the same with two diameters in turn: 4-D10D13
    Hoops,         // D10@100; 2-D10@100: two at each pitch
    HoopShape,     // the number of its picture
    PieceLength,   // of one hoop
    PieceCount,    // of which one hoop is made
    Mesh,          // D13@200, D10D13@200
    WallMesh,      // as Mesh, or 12-D13: so many in the whole wall
    Ties,          // D10@1000; 2-D10@1000: two in a row
    Pitched,       // D10@1000
    Length,        // 500, or a symbol of the estimation specification: L2
    Extension,     // 200, 40d, L2; 200+90: with a hook
    OneOf,         // of `choices`
    TallyGroup     // 0: none, 1 to 30
  };
  bool IsList() const { return kind == OneOf || kind == TallyGroup; }
  Kind kind = None;
  int at = 0, pitch = 0, with = 0;  // its words, by their place in the record; `with`: second bars, number, piece of a hoop, second leg
  std::span<const Choice> choices = {};
  int digit = 0;               // of a choice: 1, 10, 100: it is this digit of its word
  int most = 20;               // shapes of hoops
  bool plain = false;          // only bars of the first group
  bool single = false;         // hoops: only one at each pitch
  bool wholeBar = false;       // a length: of the bar, which has no other; else of what is added to it
  bool open = false;           // the last choice stands for any other value above 0
  bool ofAllStoreys = false;   // the take-off reads it on the first storey only, as it does a tally group
  const char* hint = nullptr;  // in place of that of its kind
};

struct CellTexts {  // the words of a record as texts, and back
  const EstimationSpec& spec;
  std::string Read(const Cell& cell, const SectionImage& section) const;
  std::string Write(const Cell& cell, std::string_view text, SectionImage& section) const;  // why it cannot be; empty: done
};
int LineOf(const Cell& cell, const SectionImage& section);  // of a choice, -1: none of them
void TakeLine(const Cell& cell, int line, SectionImage& section);
