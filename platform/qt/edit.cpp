// The field that is typed into
#include "platform/qt/byte_limit.h"
#include "platform/qt/pane.h"
#include "platform/qt/text.h"

namespace platform {

namespace {

class EditControl final : public Control {
 public:
  EditControl(Pane& pane, int id, Kind kind) : Control(id, kind, new QLineEdit(&pane)), edit_(*static_cast<QLineEdit*>(widget)) {
    limit_ = new ByteLimit(edit_);
    QObject::connect(&edit_, &QLineEdit::textEdited, &pane,
                     [&pane, id](const QString& text) { pane.Tell([&](ViewEvents& events) { events.OnType(id, FromQt(text)); }); });
  }
  void SetText(const QString& text) override {
    limit_->Put(text);
    edit_.setCursorPosition(0);  // a text wider than the field shows its beginning
  }
  void SetLimit(int bytes) override {
    limit_->limit = bytes;
    edit_.setReadOnly(bytes == 0);
    const QColor ground = static_cast<Pane*>(edit_.parentWidget())->Ground();
    edit_.setFrame(bytes != 0 || edit_.palette().color(QPalette::Base) != ground);  // else it is a text: nothing can be entered
  }
  void AlignRight() override { edit_.setAlignment(Qt::AlignRight | Qt::AlignVCenter); }
  void TakeFocus() override {
    Control::TakeFocus();
    edit_.selectAll();
  }

 private:
  QLineEdit& edit_;
  ByteLimit* limit_;
};

}  // namespace

std::unique_ptr<Control> MakeEdit(Pane& pane, int id, Kind kind) { return std::make_unique<EditControl>(pane, id, kind); }

}  // namespace platform
