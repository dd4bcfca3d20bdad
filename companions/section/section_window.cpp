#include "companions/section/section_window.h"

#include "common/files/program_caption.h"
#include "companions/section/section_dialog.h"
#include "ui/messages.h"
#include "ui/section_answer.h"

using namespace ui;

std::unique_ptr<SectionWindow> StartSection(int sectionFile) {
  const platform::Window running = platform::FindTopLevel(kSectionFiles[sectionFile].title);
  if (!running) return std::make_unique<SectionWindow>(sectionFile);
  platform::Raise(running);
  platform::Post(running, {UM_SECTION_ASKED});
  return nullptr;
}

SectionWindow::SectionWindow(int sectionFile)
    : ShellWindow(ProgramCaption(kSectionFiles[sectionFile].title), Colour{0, 127, 127}, UM_SECTION_CLOSE_FRAME,
                  [this, sectionFile](Dialog& frame) {
                    auto form = std::make_unique<SectionDialog>(frame, sectionFile);
                    form_ = form->Handle();
                    return form;
                  }) {}

void SectionWindow::EvSysCommand() { form_ ? platform::Close(form_) : Close(); }

int SectionWindow::EvMessage(Message message) {
  if (message.number == UM_SECTION_ASKED) owed_ = true;
  // The plan editor takes the keyboard back when it hears of a section: this window would hide the plan that gets the keys.
  if (message.number == UM_SECTION_REGISTERED && Tell(message.word, message.value))
    platform::Post(Handle(), {UM_SECTION_CLOSE_FRAME, kEnd});
  return ShellWindow::EvMessage(message);
}

bool SectionWindow::Tell(int word, int number) {  // to the window that stands in drv.dat now
  DriveSettings drive{};
  owed_ = false;
  if (!platform::Exists("drv.dat") || !ReadDrvFile(Handle(), drive) || drive.planListener == 0) return false;
  platform::Post(drive.planListener, {UM_SECTION_REGISTERED, word, number});
  return true;
}

void SectionWindow::Report() {
  if (owed_) Tell(SectionAnswer{.registered = true, .count = 0}.Word(), 0);
  ShellWindow::Report();
}
