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
  const bool isText = kind == Kind::Label || kind == Kind::Centred || kind == Kind::CheckBox || kind == Kind::Radio;
  widget->setAutoFillBackground(isText && ground);
  widget->setPalette(colours);
}

}  // namespace platform
