// Beside a field: Kpl_11, Ksn_23, Cad_171, Cad_172, Cad_nm
#pragma once
#include "ui/field_dialog.h"

namespace ui {

class PickList : public Dialog {
 public:
  PickList(Dialog& host, int field, const Layout& layout, std::span<const KeyCommand> keys)
      : Dialog(&host, layout, keys, platform::Shape::Popup), host_(host), field_(field) {}

 protected:
  void Pick(std::string_view value) {  // typed for the estimator: the field's own rule decides
    host_.Focus(field_);
    host_.SetText(field_, value);
    host_.Key(kEnter);
  }

 private:
  Dialog& host_;
  int field_;
};

}  // namespace ui
