// Message boxes
#include <QMessageBox>
#include <QPointer>
#include <QPushButton>

#include "platform/qt/application.h"
#include "platform/qt/keyboard.h"
#include "platform/qt/pane.h"
#include "platform/qt/text.h"

namespace platform {

namespace {

QMessageBox::Icon SignOf(Icon icon) {
  switch (icon) {
    case Icon::Error: return QMessageBox::Critical;
    case Icon::Information: return QMessageBox::Information;
    case Icon::Question: return QMessageBox::Question;
    default: return QMessageBox::NoIcon;
  }
}

bool Show(Window owner, std::string_view text, std::string_view caption, Icon icon, bool asks) {
  Application();
  const KeyboardLoan loan;
  const QPointer box =
      new QMessageBox(SignOf(icon), ToQt(caption), ToQt(text), QMessageBox::NoButton, PaneOf(owner));  // goes with its owner
  box->setTextFormat(Qt::PlainText);
  QPushButton* const first = box->addButton(asks ? "はい(&Y)" : "OK", QMessageBox::AcceptRole);
  if (asks) {
    first->setShortcut(Qt::Key_Y);
    box->addButton("いいえ(&N)", QMessageBox::RejectRole)->setShortcut(Qt::Key_N);
    box->setEscapeButton(nullptr);
  }
  box->exec();
  const bool accepted = box && box->clickedButton() == first;
  delete box;
  return accepted;
}

}  // namespace

void Box(Window owner, std::string_view text, std::string_view caption, Icon icon) { Show(owner, text, caption, icon, false); }
bool Ask(Window owner, std::string_view text, std::string_view caption, Icon icon) { return Show(owner, text, caption, icon, true); }

}  // namespace platform
