// What a line of a build-out is: worked out or entered by hand, quantities or a comment
#pragma once
#include <string_view>

#include "common/records/buildout.h"

namespace takeoff {

enum LineKind { kBlankLine = 0, kDetailLine = 2, kCommentLine = 4, kHandDetailLine = 5, kHandCommentLine = 6 };
constexpr bool IsDetail(int kind) { return kind == kDetailLine || kind == kHandDetailLine; }
constexpr bool IsComment(int kind) { return kind == kCommentLine || kind == kHandCommentLine; }
constexpr bool IsComputed(int kind) { return kind == kDetailLine || kind == kCommentLine; }  // each take-off writes them anew
constexpr bool IsByHand(int kind) { return kind == kHandDetailLine || kind == kHandCommentLine; }

constexpr std::size_t kBlockLines = 30;  // of a member: so many worked out, and so many by hand

// Kinds of bars. Those of a slab's openings have numbers of their own.
enum SupplementaryBarKind { kAddedMain = 1, kAddedHoop, kAddedStirrup, kAddedWebBar, kAddedTie, kAddedUpright, kAddedLevel };
enum SlabBarKind { kSlabTop = 1, kSlabBottom, kSlabGrid, kSlabReinforcement };

enum BuildoutOption { kLinesFixed = 1, kWithoutBars = 2, kWithoutFormwork = 4 };  // in the flags of a member

constexpr std::size_t kCommentBytes = 149;
std::string_view CommentOf(const BuildoutLineRecord& line);
void SetComment(BuildoutLineRecord& line, std::string_view text);  // in the place of all quantities
void SetName(BuildoutLineRecord& line, std::string_view name);
void SetBarPictures(BuildoutLineRecord& line, int pictures);  // of a beam: by them the list draws its main bars and stirrups

}  // namespace takeoff
