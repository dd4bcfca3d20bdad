// What the panels around the plan say
#pragma once
#include <array>
#include <string>

#include "planedit/controller/item_row.h"
#include "planedit/placement/project.h"

namespace plan {

class Controller;

const char* NameOf(MemberKind kind);
int CountOf(const StoreyTables& storey, MemberKind kind);
std::string StatusText(const Project& project);
std::string GuideText(const PlanState& state, Prompt prompt);
const char* KeyHint(Item item, Waiting waiting);  // beside the guide: the keys that no panel shows
using KeyTexts = std::array<std::string, 9>;
KeyTexts KeyTextsOf(const ItemRow& row, const Controller* editor = nullptr);  // what F1 to F9 do now; without an editor, ever
KeyTexts ItemNames(bool shift);

}  // namespace plan
