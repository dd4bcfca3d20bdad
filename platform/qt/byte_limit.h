// The limit of a field in bytes of Shift-JIS
#pragma once
#include <QLabel>
#include <QLineEdit>
#include <QTimer>
#include <QToolTip>
#include <QValidator>

#include "platform/qt/text.h"

namespace platform {

// For typed, pasted and composed text alike: what was just put in ends at the caret, and is cut there.
// A number counts in plain digits.
class ByteLimit final : public QValidator {
 public:
  explicit ByteLimit(QLineEdit& edit) : QValidator(&edit), edit_(edit) {
    edit.setValidator(this);
    edit.setContextMenuPolicy(Qt::NoContextMenu);
    edit.setAcceptDrops(false);
  }
  int limit = 255;

  State validate(QString& text, int& caret) const override {
    QString lacking;
    if (held_ != kPutting) text = QString::fromStdU16String(PlainNumber(text.toStdU16String()));
    for (int i = static_cast<int>(text.size()); i-- > 0;) {
      if (text[i] >= u' ' && !FromQt(text.mid(i, 1)).empty()) continue;
      if (const QString joined = ToQt(FromQt(text.mid(i - 1, 2))); i > 0 && joined.size() == 1 && joined[0] != text[i - 1])
        text[i - 1] = joined[0];  // カ and its mark: ガ
      else if (text[i] >= u' ')
        lacking.prepend(text[i]);
      text.remove(i, 1);  // what no record could hold
      if (i < caret) --caret;
    }
    if (!lacking.isEmpty()) Tell(QString::fromUtf8("「%1」は使用出来ない文字です。").arg(lacking));
    while (FromQt(text).size() > std::max(static_cast<std::size_t>(limit), held_) && caret > 0) text.remove(--caret, 1);
    held_ = FromQt(text).size();
    return Acceptable;
  }
  void Put(const QString& text) {  // by the program: stays as it is
    held_ = kPutting;
    edit_.setText(text);
    held_ = FromQt(text).size();
  }

 private:
  void Tell(const QString& text) const {  // below the field, and longer than a tool tip, which goes when Enter leads on
    delete edit_.findChild<QLabel*>();
    auto* const note = new QLabel(text, &edit_, Qt::ToolTip);
    note->setAttribute(Qt::WA_DeleteOnClose);
    note->setAttribute(Qt::WA_ShowWithoutActivating);
    note->setPalette(QToolTip::palette().color(QPalette::ToolTipBase));
    note->setFrameStyle(QFrame::Box);
    note->setMargin(3);
    note->move(edit_.mapToGlobal(edit_.rect().bottomLeft()));
    note->show();
    QTimer::singleShot(4000, note, &QWidget::close);
  }

  static constexpr std::size_t kPutting = static_cast<std::size_t>(-1);
  QLineEdit& edit_;
  mutable std::size_t held_ = 0;  // bytes before the change
};

}  // namespace platform
