// The lines of a build-out as short texts: "concrete formwork name bars". Comments without their padding, and with "x" and "^"
// for the printers' signs
#pragma once
#include <string>
#include <vector>

#include "common/buildout/buildout_sheet.h"
#include "common/core/number.h"
#include "common/rules/lengths.h"

inline std::string TextOf(const BuildoutLineRecord& line) {
  std::string text;
  if (takeoff::IsComment(line.kind)) {
    for (const char* c = reinterpret_cast<const char*>(&line.concreteWidth); *c != '\0'; ++c) {
      if (*c == ' ' && (text.empty() || text.back() == ' ')) continue;
      if (*c != '\xF5') {
        text += *c;
      } else if (const char sign = *++c; sign >= '\x44') {
        text += sign == '\x44' ? 'x' : '^';
      }
    }
    return text.substr(0, text.find_last_not_of(' ') + 1);
  }
  if (line.concreteVolume != 0)
    text += Format("%g*%g*%g=%g", static_cast<double>(line.concreteWidth), static_cast<double>(line.concreteHeight),
                   static_cast<double>(line.concreteLength), static_cast<double>(line.concreteVolume));
  if (line.formworkArea != 0)
    text += Format(" %g*%g %d=%g", static_cast<double>(line.formworkWidth), static_cast<double>(line.formworkLength),
                   static_cast<int>(line.formworkPlaces), static_cast<double>(line.formworkArea));
  if (!line.name.view().empty()) text.append(1, ' ').append(line.name.view());
  if (line.barKind != 0) {
    text += Format(" %d: %d D%d (%g+%g+%g+%g)", static_cast<int>(line.barKind), static_cast<int>(line.bars),
                   NominalDiameterOfIndex(line.barSize), static_cast<double>(line.barLength), static_cast<double>(line.anchorage),
                   static_cast<double>(line.extraLength), static_cast<double>(line.lap));
    if (line.places != 1) text += Format("x%d", static_cast<int>(line.places));
  }
  return text;
}

inline std::vector<std::string> TextsOf(const takeoff::BuildoutSheet& sheet) {
  std::vector<std::string> texts;
  for (int i = 0; i < std::max(sheet.concreteLines, sheet.barLines); ++i) texts.push_back(TextOf(sheet.lines[static_cast<std::size_t>(i)]));
  return texts;
}
