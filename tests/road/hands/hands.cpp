// The estimator's hands and eyes in the program that has loaded them. They connect to the test, which listens at $DESK, tell the
// program's name and process, and then answer each command:
//
//   keys C1\n600[F10]   when all have been pressed and the program waits again, perhaps in a box that one of them has opened
//   look                the texts of the active window, its title first
//   picture FILE        saves one of it
#include <QApplication>
#include <QFileInfo>
#include <QGenericPlugin>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QKeySequence>
#include <QLocalSocket>
#include <QPointer>
#include <QTimer>
#include <QWidget>
#include <QWindow>

// The toolkit's door for keys, of which its own test library makes use
Q_GUI_EXPORT void qt_handleKeyEvent(QWindow* window, QEvent::Type type, int key, Qt::KeyboardModifiers held, const QString& text,
                                    bool repeated, ushort count);

namespace {

constexpr int kBetweenKeys = 5;  // ms

struct Key {
  int code = 0;  // 0: the text comes from an input method
  Qt::KeyboardModifiers held = {};
  QString text = {};
};

Key TakeFirst(QString& keys) {
  const QChar first = keys[0];
  if (first == '[') {
    const qsizetype end = keys.indexOf(']');
    const QKeyCombination named = QKeySequence::fromString(keys.mid(1, end - 1))[0];
    keys.remove(0, end + 1);
    return {named.key(), named.keyboardModifiers()};
  }
  keys.remove(0, 1);
  const std::pair<QChar, int> drawn[] = {
      {u'\n', Qt::Key_Return}, {u'←', Qt::Key_Left}, {u'→', Qt::Key_Right}, {u'↑', Qt::Key_Up}, {u'↓', Qt::Key_Down}};
  for (const auto& [sign, code] : drawn)
    if (sign == first) return {code};
  return {first.unicode() < 0x80 ? first.toUpper().unicode() : 0, {}, first};
}

void Press(const QWidget& window, const Key& key) {
  const QPointer<QWindow> there = window.windowHandle();
  for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease})
    if (key.code && there) qt_handleKeyEvent(there, type, key.code, key.held, key.text, false, 1);
  if (key.code) return;
  QInputMethodEvent composed;
  composed.setCommitString(key.text);
  if (QWidget* const field = window.focusWidget()) QCoreApplication::sendEvent(field, &composed);
}

QString TextsOf(const QWidget& window) {
  QStringList texts = {window.windowTitle()};
  for (const QWidget* const part : window.findChildren<QWidget*>())
    if (part->isVisible()) texts << part->accessibleName() << part->property("text").toString();
  texts.removeAll("");
  return texts.join('\n');
}

class Hands : public QObject {
 public:
  Hands() {
    connect(&test_, &QLocalSocket::readyRead, this, &Hands::Hear);
    test_.connectToServer(qEnvironmentVariable("DESK"));
    Say(QFileInfo(QCoreApplication::applicationFilePath()).fileName());
    Say(QString::number(QCoreApplication::applicationPid()));
  }

 private:
  void Say(const QString& text) {
    test_.write(text.toUtf8() + '\0');
    test_.flush();
  }
  void Hear() {  // only reads: this does not come again while it runs, and a key may open a box
    heard_ += test_.readAll();
    const qsizetype end = heard_.indexOf('\0');
    if (end < 0) return;
    QTimer::singleShot(0, this, [this, command = QString::fromUtf8(heard_.first(end))] { Do(command); });
    heard_.remove(0, end + 1);
  }
  void Do(const QString& command) {
    const QString what = command.section(' ', 0, 0), with = command.section(' ', 1);
    if (what == "keys") return PressAll(with);
    QWidget* const window = QApplication::activeWindow();
    Say(!window ? "nothing" : what == "look" ? TextsOf(*window) : window->grab().save(with) ? "saved" : "not saved");
  }
  void PressAll(QString keys) {
    if (keys.isEmpty()) return Say("done");
    const QWidget* const window = QApplication::activeWindow();  // none: it is about to open
    const bool ready = window && window->windowHandle();
    const Key key = ready ? TakeFirst(keys) : Key();
    QTimer::singleShot(kBetweenKeys, this, [this, keys] { PressAll(keys); });
    if (ready) Press(*window, key);
  }

  QLocalSocket test_;
  QByteArray heard_;
};

class HandsPlugin : public QGenericPlugin {
  Q_OBJECT
  Q_PLUGIN_METADATA(IID QGenericPluginFactoryInterface_iid FILE "hands.json")
 public:
  QObject* create(const QString&, const QString&) override { return new Hands; }
};

}  // namespace

#include "hands.moc"
