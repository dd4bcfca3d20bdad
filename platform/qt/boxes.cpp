// Message boxes
#include <QMessageBox>
#include <QPointer>
#include <QPushButton>
#include <cstdio>

#include "platform/charset.h"
#include "platform/qt/application.h"
#include "platform/qt/keyboard.h"
#include "platform/qt/pane.h"
#include "platform/qt/printer.h"
#include "platform/qt/text.h"
#include "platform/qt/unattended.h"

namespace platform {

namespace {

bool attended = true;

QMessageBox::Icon SignOf(Icon icon) {
  switch (icon) {
    case Icon::Error: return QMessageBox::Critical;
    case Icon::Information: return QMessageBox::Information;
    case Icon::Question: return QMessageBox::Question;
    default: return QMessageBox::NoIcon;
  }
}

bool Show(Window owner, std::string_view text, std::string_view caption, Icon icon, bool asks, OnEnter preset = OnEnter::Yes) {
  if (!attended) {
    std::fprintf(stderr, "%s\n", ToUtf8(text).c_str());
    return preset == OnEnter::Yes;
  }
  Application();
  const KeyboardLoan loan;
  const QPointer box =
      new QMessageBox(SignOf(icon), ToQt(caption), ToQt(text), QMessageBox::NoButton, PaneOf(owner));  // goes with its owner
  box->setTextFormat(Qt::PlainText);
  QPushButton* const first = box->addButton(asks ? "はい(&Y)" : "OK", QMessageBox::AcceptRole);
  if (asks) {
    first->setShortcut(Qt::Key_Y);
    QPushButton* const second = box->addButton("いいえ(&N)", QMessageBox::RejectRole);
    second->setShortcut(Qt::Key_N);
    if (preset == OnEnter::No) box->setDefaultButton(second);
  }
  box->exec();
  const bool accepted = box && box->clickedButton() == first;
  delete box;
  return accepted;
}

}  // namespace

void RunUnattended() {
  attended = false;
  ChoosePdf();
  qputenv("QT_QPA_PLATFORM", "offscreen");
}

void Box(Window owner, std::string_view text, std::string_view caption, Icon icon) { Show(owner, text, caption, icon, false); }
bool Ask(Window owner, std::string_view text, std::string_view caption, Icon icon, OnEnter preset) {
  return Show(owner, text, caption, icon, true, preset);
}

}  // namespace platform
