// What the editor of the estimation specification orders from its print program, and what that answers
#pragma once

inline constexpr int kPrintsInMincho = 8;  // its bit of KeyPlan::printFonts
inline constexpr int kFirstGroupBit = 8;   // KeyPlan::specPages has a bit for each page, and from here one for each group of bars

// UM_SPEC_PRINT_PROGRESS tells the number of each page that was printed, and then one of these.
inline constexpr int kRunIsOver = 8, kNotPrinted = 999;  // the second: cancelled, or failed
