#include "platform/qt/messenger.h"

#include <QApplication>
#include <QDir>
#include <QLocalServer>
#include <QLocalSocket>
#include <QPointer>
#include <QRandomGenerator>
#include <QStandardPaths>
#include <QThread>
#include <cstdio>
#include <deque>
#include <fstream>
#include <map>
#include <memory>

#include "platform/charset.h"
#include "platform/file.h"
#include "platform/qt/application.h"

namespace platform {
namespace {

// A handle is the number of its program and that of the window in it. A program draws its number at random, so that an old
// handle in a project's files meets nobody.
constexpr int kWindows = 4096, kPrograms = 0x7FFFF;
int ProgramOf(Window window) { return window / kWindows; }

struct Packet {  // what a window is told, also by another program
  enum Kind : std::int32_t { Post, Send, Answer, Raise, Close } kind;
  Window to;
  Message message = {};   // of an answer: its value
  std::int32_t call = 0;  // a Send and its answer
};

// Where the programs of a user find each other: nobody else may write there. A program holds the file that bears its number,
// its captions stand in a second one, and it listens at a socket. A number that nobody holds belongs to a program that has ended.
const std::string& MeetingPlace() {
  static const std::string folder = [] {
    const QString runtime = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation);
    if (runtime.isEmpty()) return std::string("/dev/null/");  // no folder: nothing can be made or found in it
    const QString path = runtime + "/takeoff_suite";
    QDir().mkpath(path);
    return path.toStdString() + '/';
  }();
  return folder;
}
std::string NumberOf(int program) { return FromUtf8(MeetingPlace() + std::to_string(program)); }
std::string CaptionsOf(int program) { return MeetingPlace() + std::to_string(program) + ".captions"; }
QString SocketOf(int program) { return QString::fromStdString(MeetingPlace() + std::to_string(program) + ".socket"); }

void Forget(int program) {
  QLocalServer::removeServer(SocketOf(program));
  std::remove(CaptionsOf(program).c_str());
}

class Messenger : public QObject {
 public:
  static Messenger& The() {
    static Messenger* const messenger = (Application(), new Messenger);  // as long as the process, like the application
    return *messenger;
  }

  bool HasDoor();
  Window Add(Answers answers);
  void Remove(Window window);
  void SetCaption(Window window, std::string_view caption);

  void Tell(const Packet& packet);
  int Ask(Packet question);
  void Later(Window window, std::function<void()> work);
  void OutsideWait(Window window, std::function<void()> work) { waiting_ ? Later(window, std::move(work)) : work(); }

 private:
  struct Registered {
    std::shared_ptr<const Answers> answers;  // shared: a window may end while it answers
    std::string caption;
  };
  struct Question {
    QPointer<QLocalSocket> from;
    Packet packet;
  };

  bool IsOwn(Window window) const { return program_ != 0 && ProgramOf(window) == program_; }
  int TellOwn(const Packet& packet);
  void TellOwnLater(const Packet& packet);  // after the current handler
  bool TellOther(const Packet& packet);
  void OpenDoor();
  void Listen(QLocalSocket* socket);
  void Read(QLocalSocket* socket);
  QLocalSocket* Reach(int program);
  static void Write(QLocalSocket& socket, const Packet& packet);
  std::shared_ptr<const Answers> Find(Window window) const;
  void Soon(void (Messenger::*act)()) {
    QMetaObject::invokeMethod(
        this, [this, act] { (this->*act)(); }, Qt::QueuedConnection);
  }
  void AnswerNext();
  void WorkOff();

  int program_ = 0, lastWindow_ = 0, lastCall_ = 0;
  File number_;  // held
  QLocalServer door_;
  std::map<Window, Registered> windows_;
  std::map<int, QLocalSocket*> peers_;                           // the programs this one has written to
  std::deque<Question> questions_;                               // sent by others, not yet answered
  std::deque<std::pair<Window, std::function<void()>>> putOff_;  // what was posted, and what must not run while a Send waits
  std::map<int, int> answers_;
  bool waiting_ = false;  // for an answer; not while a question is being answered, even if a Send waits further out
};

void Messenger::OpenDoor() {
  for (int tries = 0; tries < 100 && !number_; ++tries) {
    program_ = QRandomGenerator::system()->bounded(1, kPrograms + 1);
    number_ = File::New(NumberOf(program_));
  }
  Forget(program_);  // an ended program may have had the number
  if (!number_ || !door_.listen(SocketOf(program_)))
    qCritical("No other program can reach this one: %s cannot be used", MeetingPlace().c_str());
  connect(&door_, &QLocalServer::newConnection, this, [this] {
    while (QLocalSocket* socket = door_.nextPendingConnection()) Listen(socket);
  });
}

bool Messenger::HasDoor() {
  if (!program_) OpenDoor();
  return door_.isListening();
}

Window Messenger::Add(Answers answers) {
  if (!program_) OpenDoor();
  Window window;
  do {
    lastWindow_ = lastWindow_ % (kWindows - 1) + 1;
    window = program_ * kWindows + lastWindow_;
  } while (windows_.contains(window));
  windows_[window].answers = std::make_shared<const Answers>(std::move(answers));
  return window;
}

void Messenger::Remove(Window window) {
  SetCaption(window, {});
  windows_.erase(window);
}

void Messenger::SetCaption(Window window, std::string_view caption) {
  std::string& held = windows_[window].caption;
  if (held == caption) return;
  held = caption;
  const std::string file = CaptionsOf(program_), beside = file + ".new";
  std::ofstream list(beside, std::ios::binary);
  for (const auto& [number, registered] : windows_)
    if (!registered.caption.empty()) list << number << ' ' << registered.caption << '\0';
  list.close();
  std::rename(beside.c_str(), file.c_str());  // others read the old list or the new one whole
}

std::shared_ptr<const Answers> Messenger::Find(Window window) const {
  const auto found = windows_.find(window);
  return found == windows_.end() ? nullptr : found->second.answers;
}

int Messenger::TellOwn(const Packet& packet) {
  const auto window = Find(packet.to);
  if (!window) return 0;
  if (packet.kind == Packet::Raise) return window->raise(), 0;
  if (packet.kind == Packet::Close) return window->closeBox(), 0;
  return window->message(packet.message);
}

void Messenger::TellOwnLater(const Packet& packet) {
  Later(packet.to, [this, packet] { TellOwn(packet); });
}

void Messenger::Listen(QLocalSocket* socket) {
  connect(socket, &QLocalSocket::readyRead, this, [this, socket] { Read(socket); });
  connect(socket, &QLocalSocket::disconnected, socket, &QObject::deleteLater);
  Read(socket);
}

// Only reads: the signal does not come again while its slot runs, so what was read is handled after it.
void Messenger::Read(QLocalSocket* socket) {
  Packet packet;
  while (socket->bytesAvailable() >= qint64(sizeof packet)) {
    socket->read(reinterpret_cast<char*>(&packet), sizeof packet);
    if (packet.kind == Packet::Answer) {
      answers_[packet.call] = packet.message.value;
    } else if (packet.kind == Packet::Send) {
      questions_.push_back({socket, packet});
      Soon(&Messenger::AnswerNext);
    } else {
      TellOwnLater(packet);
    }
  }
}

void Messenger::AnswerNext() {
  if (questions_.empty()) return;
  const Question question = questions_.front();
  questions_.pop_front();
  const bool waits = std::exchange(waiting_, false);  // the handler may open a box: there the program goes on
  Soon(&Messenger::WorkOff);
  const int answer = TellOwn(question.packet);
  waiting_ = waits;
  if (question.from) Write(*question.from, {Packet::Answer, question.packet.to, {0, 0, answer}, question.packet.call});
}

void Messenger::Later(Window window, std::function<void()> work) {
  putOff_.emplace_back(window, std::move(work));
  Soon(&Messenger::WorkOff);
}

void Messenger::WorkOff() {
  while (!waiting_ && !putOff_.empty()) {
    const auto [window, work] = std::move(putOff_.front());
    putOff_.pop_front();
    if (!putOff_.empty()) Soon(&Messenger::WorkOff);  // this one may open a box, in which the others go on
    if (Find(window)) work();
  }
}

QLocalSocket* Messenger::Reach(int program) {
  if (program <= 0) return nullptr;
  if (const auto known = peers_.find(program); known != peers_.end()) return known->second;
  auto socket = std::make_unique<QLocalSocket>();
  socket->connectToServer(SocketOf(program));
  if (!socket->waitForConnected()) return nullptr;
  connect(socket.get(), &QLocalSocket::disconnected, this, [this, program] { peers_.erase(program); });
  Listen(socket.get());
  return peers_[program] = socket.release();
}

void Messenger::Write(QLocalSocket& socket, const Packet& packet) {
  socket.write(reinterpret_cast<const char*>(&packet), sizeof packet);
  socket.flush();  // now: the program may end without coming back to its event loop
}

bool Messenger::TellOther(const Packet& packet) {
  QLocalSocket* const peer = Reach(ProgramOf(packet.to));
  if (peer) Write(*peer, packet);
  return peer;
}

void Messenger::Tell(const Packet& packet) {
  if (!IsOwn(packet.to))
    TellOther(packet);
  else if (packet.kind == Packet::Post)
    TellOwnLater(packet);
  else
    TellOwn(packet);
}

int Messenger::Ask(Packet question) {
  if (IsOwn(question.to)) return TellOwn(question);
  question.call = ++lastCall_;
  if (!TellOther(question)) return 0;
  const int program = ProgramOf(question.to);
  const bool waits = std::exchange(waiting_, true);
  while (!answers_.contains(question.call) && peers_.contains(program)) {
    QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents | QEventLoop::WaitForMoreEvents);
    if (!answers_.contains(question.call)) QThread::usleep(200);  // keys that wait for their turn keep the event loop awake
  }
  waiting_ = waits;
  Soon(&Messenger::WorkOff);
  const auto answer = answers_.extract(question.call);
  return answer ? answer.mapped() : 0;
}

// The window of a running program that bears `caption`, alone or with the name of the building.
Window FindIn(int program, const std::string& caption) {
  static const std::string building = FromUtf8(" 『");
  std::ifstream captions(CaptionsOf(program), std::ios::binary);
  for (std::string line; std::getline(captions, line, '\0');) {
    const std::size_t blank = line.find(' ');
    const std::string_view held = std::string_view(line).substr(blank + 1);
    if (held == caption || held.starts_with(caption + building)) return std::stoi(line);
  }
  return 0;
}

}  // namespace

Registration::Registration(Answers answers) : handle_(Messenger::The().Add(std::move(answers))) {}
Registration::~Registration() { Messenger::The().Remove(handle_); }
void Registration::SetCaption(std::string_view caption) { Messenger::The().SetCaption(handle_, caption); }

void OutsideSend(Window window, std::function<void()> work) { Messenger::The().OutsideWait(window, std::move(work)); }

void Post(Window to, Message message) { Messenger::The().Tell({Packet::Post, to, message}); }
int Send(Window to, Message message) { return Messenger::The().Ask({Packet::Send, to, message}); }
void Raise(Window window) { Messenger::The().Tell({Packet::Raise, window}); }
void Close(Window window) { Messenger::The().Tell({Packet::Close, window}); }
bool CanMeetOthers() { return Messenger::The().HasDoor(); }

Window FindTopLevel(std::string_view caption) {
  const QDir place(QString::fromStdString(MeetingPlace()));
  for (const QString& name : place.entryList(QDir::Files)) {
    bool numbered = false;
    const int program = name.toInt(&numbered);
    if (!numbered) continue;
    if (File ended = File::Existing(NumberOf(program))) {
      Forget(program);
      Remove(NumberOf(program));
    } else if (const Window window = FindIn(program, std::string(caption))) {
      return window;
    }
  }
  return 0;
}

}  // namespace platform
