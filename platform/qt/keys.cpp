#include "platform/qt/keys.h"

#include <QKeyEvent>

#include "platform/qt/text.h"
#include "platform/view.h"

namespace platform {

namespace {

struct Named {
  int toolkit, key;
};
constexpr Named kNamed[] = {
    {Qt::Key_Return, Enter}, {Qt::Key_Enter, Enter}, {Qt::Key_Escape, Escape}, {Qt::Key_Tab, Tab},       {Qt::Key_Left, Left},
    {Qt::Key_Up, Up},        {Qt::Key_Right, Right}, {Qt::Key_Down, Down},     {Qt::Key_PageUp, PageUp}, {Qt::Key_PageDown, PageDown},
    {Qt::Key_Home, Home},    {Qt::Key_End, End},     {Qt::Key_Insert, Insert}, {Qt::Key_Delete, Delete}, {Qt::Key_Menu, MenuKey},
};

}  // namespace

int KeyOf(const QKeyEvent& event) {
  const Qt::KeyboardModifiers held = event.modifiers();
  const int key = event.key();
  const int with = (held & Qt::ShiftModifier ? Shift : 0) | (held & Qt::ControlModifier ? Ctrl : 0) | (held & Qt::AltModifier ? Alt : 0);
  if (key >= Qt::Key_F1 && key <= Qt::Key_F12) return (F1 + key - Qt::Key_F1) | with;
  if (key == Qt::Key_Backtab) return Tab | Shift | with;
  if (held & Qt::KeypadModifier && key == Qt::Key_Plus) return PadPlus | with;
  if (held & Qt::KeypadModifier && key == Qt::Key_Minus) return PadMinus | with;
  for (const Named& named : kNamed)
    if (named.toolkit == key) return named.key | with;
  if (with & (Ctrl | Alt)) return key > ' ' && key < 0x7F ? key | with : 0;

  // What the keyboard's layout makes of it: '=' and '+' have no key of their own
  const std::string text = ToSjis(PlainNumber(event.text().toStdU16String()));
  const unsigned char character = text.size() == 1 ? text[0] : 0;
  return character >= ' ' && character != 0x7F ? character : 0;
}

}  // namespace platform
