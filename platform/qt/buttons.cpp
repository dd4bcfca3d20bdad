// Push buttons, check boxes, radio buttons, and buttons that their dialog draws
#include <QCheckBox>
#include <QPainter>
#include <QPushButton>
#include <QRadioButton>

#include "platform/qt/canvas.h"
#include "platform/qt/pane.h"

namespace platform {

namespace {

template <class Button>
class Mark final : public Button {  // its dialog ticks it
 public:
  using Button::Button;

 protected:
  void nextCheckState() override {}
};

class DrawnButton final : public QAbstractButton {
 public:
  DrawnButton(Pane& pane, int id) : QAbstractButton(&pane), pane_(pane), id_(id) {}

 protected:
  void paintEvent(QPaintEvent*) override {
    QPainter painter(this);
    const auto canvas = MakeCanvas(painter);
    pane_.Tell([&](ViewEvents& events) { events.OnPaintButton(id_, *canvas, isDown()); });
  }

 private:
  Pane& pane_;
  const int id_;
};

QAbstractButton* ButtonOf(Pane& pane, int id, Kind kind) {
  switch (kind) {
    case Kind::CheckBox: return new Mark<QCheckBox>(&pane);
    case Kind::Radio: return new Mark<QRadioButton>(&pane);
    case Kind::DrawnButton: return new DrawnButton(pane, id);
    default: return new QPushButton(&pane);
  }
}

class ButtonControl final : public Control {
 public:
  ButtonControl(Pane& pane, int id, Kind kind)
      : Control(id, kind, ButtonOf(pane, id, kind)), button_(*static_cast<QAbstractButton*>(widget)) {
    button_.setAutoExclusive(false);
    if (kind == Kind::MenuItem) static_cast<QPushButton&>(button_).setFlat(true);
    QObject::connect(&button_, &QAbstractButton::clicked, &pane,
                     [&pane, id] { pane.Tell([id](ViewEvents& events) { events.OnClick(id); }); });
  }
  void SetText(const QString& text) override { button_.setText(text); }
  void SetTick(int state) override {
    if (auto* const box = qobject_cast<QCheckBox*>(&button_))
      box->setCheckState(state == 2 ? Qt::PartiallyChecked : state ? Qt::Checked : Qt::Unchecked);
    else
      button_.setChecked(state != 0);
  }
  void Push(bool down) override { button_.setDown(down); }

 private:
  QAbstractButton& button_;
};

}  // namespace

std::unique_ptr<Control> MakeButton(Pane& pane, int id, Kind kind) { return std::make_unique<ButtonControl>(pane, id, kind); }

}  // namespace platform
