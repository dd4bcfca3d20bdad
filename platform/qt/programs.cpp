#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QDesktopServices>
#include <QFileInfo>
#include <QProcess>
#include <QUrl>
#include <filesystem>
#include <vector>

#include "platform/charset.h"
#include "platform/desktop.h"
#include "platform/file.h"
#include "platform/qt/application.h"
#include "platform/qt/text.h"

namespace platform {
namespace {

namespace fs = std::filesystem;

bool IsProgram(const fs::path& file) {
  std::error_code none;
  return fs::is_regular_file(file, none);
}

// "gridprint.exe" is `gridprint` here.
fs::path WithoutExe(fs::path name) {
  return QString::fromStdString(name.extension()).compare(".exe", Qt::CaseInsensitive) == 0 ? name.replace_extension() : name;
}

// The file of a program: beside the running one, or where its name says. Empty: there is none.
fs::path FileOf(const fs::path& name) {
  const fs::path folder = name.has_parent_path() ? fs::path() : fs::read_symlink("/proc/self/exe").parent_path();
  for (const fs::path& file : {folder / name, folder / WithoutExe(name)})
    if (IsProgram(file)) return file;
  return {};
}

// The desktop's opener ends at once when it knows no program for the file; else it may stay as long as that program runs.
bool OpenOnDesktop(const QString& file) {
  constexpr int kPatience = 3000;  // ms
  auto opener = std::make_unique<QProcess>();
  opener->setProcessChannelMode(QProcess::ForwardedChannels);
  opener->setChildProcessModifier([] { ::setsid(); });
  opener->start("xdg-open", {file}, QProcess::NotOpen);
  if (!opener->waitForStarted()) return QDesktopServices::openUrl(QUrl::fromLocalFile(file));
  if (opener->waitForFinished(kPatience)) return opener->exitCode() == 0;
  opener.release();  // freeing it would end it
  return true;
}

}  // namespace

Started Start(std::string_view program, std::string_view argument) {
  static std::vector<int> children;  // the system keeps one that has ended until it is asked after
  std::erase_if(children, [](int child) { return !Runs(child); });
  const fs::path name = SystemPath(program), beside = FileOf(name);
  std::string file = beside.empty() ? WithoutExe(name) : beside, first = ToUtf8(argument);
  char* arguments[] = {file.data(), first.empty() ? nullptr : first.data(), nullptr};
  posix_spawnattr_t detached;  // it goes on when the terminal of this one is closed
  posix_spawnattr_init(&detached);
  posix_spawnattr_setflags(&detached, POSIX_SPAWN_SETSID);
  pid_t process = 0;
  const int error = posix_spawnp(&process, file.c_str(), nullptr, &detached, arguments, environ);
  posix_spawnattr_destroy(&detached);
  if (error) return {error, 0};
  children.push_back(process);
  return {0, process};
}

bool Runs(int process) { return process > 0 && waitpid(process, nullptr, WNOHANG) == 0; }

std::string InstalledProgram(std::string_view name) { return FromUtf8(FileOf(SystemPath(name)).string()); }

void OpenDocument(std::string_view name) {
  Application();
  const QFileInfo file(QString::fromStdString(SystemPath(name)));
  if (OpenOnDesktop(file.absoluteFilePath())) return;
  Box(0, FromUtf8("ファイルを作成しましたが、これを開くプログラムがありません。\n\n") + FromQt(file.absoluteFilePath()),
      FromUtf8("注　意！"), Icon::Information);
}

}  // namespace platform
