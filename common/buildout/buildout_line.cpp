#include "common/buildout/buildout_line.h"

namespace takeoff {
namespace {

constexpr int kBarPictures = 15, kNamed = 256;  // in the flags of a line
constexpr std::size_t kCommentAt = offsetof(BuildoutLineRecord, concreteWidth);
static_assert(kCommentAt + kCommentBytes + 1 == sizeof(BuildoutLineRecord));

}  // namespace

std::string_view CommentOf(const BuildoutLineRecord& line) {
  const std::string_view text(reinterpret_cast<const char*>(&line) + kCommentAt, kCommentBytes);
  return text.substr(0, text.find('\0'));
}

void SetComment(BuildoutLineRecord& line, std::string_view text) {
  StoreText(reinterpret_cast<char*>(&line) + kCommentAt, kCommentBytes + 1, text);
}

void SetName(BuildoutLineRecord& line, std::string_view name) {
  line.name.set(name);
  line.flags = (line.flags & ~kNamed) | (name.empty() ? 0 : kNamed);
}

void SetBarPictures(BuildoutLineRecord& line, int pictures) {
  if (IsDetail(line.kind)) line.flags = (line.flags & ~kBarPictures) | pictures;
}

}  // namespace takeoff
