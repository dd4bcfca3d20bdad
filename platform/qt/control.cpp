#include "platform/qt/control.h"

#include <QPalette>

#include "platform/qt/pane.h"
#include "platform/qt/style.h"

namespace platform {

void Control::TakeFocus() {
  widget->window()->setAttribute(Qt::WA_KeyboardFocusChange);  // buttons show it, too
  widget->setFocus();
}

void Control::SetColours(const QColor& text, const std::optional<QColor>& ground) {
  QPalette colours = widget->palette();
  for (const auto role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText}) {
    colours.setColor(role, text);
    colours.setColor(QPalette::Disabled, role, kUnavailable);
  }
  const QColor behind = ground.value_or(static_cast<Pane*>(widget->parentWidget())->Ground());
  for (const auto role : {QPalette::Window, QPalette::Base, QPalette::Button}) colours.setColor(role, behind);
  const bool hasMark = kind == Kind::CheckBox || kind == Kind::Radio, isText = hasMark || kind == Kind::Label || kind == Kind::Centred;
  if (hasMark) {  // black on white: in the colours of a dark dialog it could hardly be seen
    for (const auto group : {QPalette::Active, QPalette::Inactive}) {
      colours.setColor(group, QPalette::Base, Qt::white);
      colours.setColor(group, QPalette::Text, Qt::black);
    }
  }
  widget->setAutoFillBackground(isText && ground);
  widget->setPalette(colours);
}

}  // namespace platform
