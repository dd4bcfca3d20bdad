// A list beside a field: what is picked is typed into it
#pragma once
#include "ui/field_dialog.h"

namespace ui {

class PickList : public Dialog {
 public:
  PickList(Dialog& host, const Layout& layout, std::span<const KeyCommand> keys)
      : Dialog(&host, layout, keys, platform::Shape::Popup), host_(host) {}

 protected:
  void Pick(std::string_view value) {  // typed for the estimator: the field's own rule decides
    const int field = host_.Focused();
    host_.Focus(field);
    host_.SetText(field, value);
    host_.Key(kEnter);
  }

 private:
  Dialog& host_;
};

}  // namespace ui
