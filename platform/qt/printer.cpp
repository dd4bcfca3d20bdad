#include "platform/qt/printer.h"

#include <QApplication>
#include <QBuffer>
#include <QComboBox>
#include <QDialog>
#include <QDialogButtonBox>
#include <QFileInfo>
#include <QFormLayout>
#include <QLabel>
#include <QPdfWriter>
#include <QPointer>
#include <QPrinter>
#include <QPrinterInfo>
#include <QProcess>
#include <QPushButton>
#include <QStandardPaths>
#include <cmath>

#include "platform/desktop.h"
#include "platform/file.h"
#include "platform/printer.h"
#include "platform/qt/application.h"
#include "platform/qt/canvas.h"
#include "platform/qt/keyboard.h"
#include "platform/qt/messenger.h"
#include "platform/qt/pane.h"
#include "platform/qt/text.h"

namespace platform {
namespace {

constexpr int kDots = 600;          // per inch, whatever the printer
constexpr double kMargin = 4.25;    // mm that no usual printer needs more of
const QString kSpooler = u"lp"_qs;  // takes a finished PDF for any installed printer

struct Choice {
  QString printer;  // empty: PDF
  QPageSize paper{QPageSize::A4};
  QPageLayout::Orientation orientation = QPageLayout::Landscape;
};
bool asks = true;

QStringList InstalledPrinters() {
  return QStandardPaths::findExecutable(kSpooler).isEmpty() ? QStringList() : QPrinterInfo::availablePrinterNames();
}

QList<QPageSize> PapersOf(const QString& printer) {
  const QList<QPageSize> papers = printer.isEmpty() ? QList<QPageSize>() : QPrinterInfo::printerInfo(printer).supportedPageSizes();
  if (!papers.isEmpty()) return papers;
  return {QPageSize(QPageSize::A4), QPageSize(QPageSize::A3), QPageSize(QPageSize::JisB4), QPageSize(QPageSize::JisB5)};
}

QPageLayout LayoutOf(const Choice& choice) {
  QMarginsF needed;
  if (!choice.printer.isEmpty()) {
    QPrinter printer(QPrinterInfo::printerInfo(choice.printer), QPrinter::HighResolution);
    printer.setPageSize(choice.paper);
    printer.setPageOrientation(choice.orientation);
    QPageLayout layout = printer.pageLayout();
    layout.setUnits(QPageLayout::Millimeter);
    needed = layout.minimumMargins();
  }
  return {choice.paper, choice.orientation, needed | QMarginsF(kMargin, kMargin, kMargin, kMargin), QPageLayout::Millimeter};
}

QWidget* DialogOwner() {  // also while another program is active: without an owner it would lie under a window that stays on top
  if (QWidget* const active = QApplication::activeWindow()) return active;
  for (QWidget* const window : QApplication::topLevelWidgets())
    if (window->isVisible() && window->windowFlags().testFlag(Qt::WindowStaysOnTopHint)) return window;
  return nullptr;
}

class SetUpDialog : public QDialog {
 public:
  SetUpDialog(const Choice& preset, const QString& pdfFolder) : QDialog(DialogOwner()) {
    setWindowTitle(u"プリンタの設定"_qs);
    registration_.SetCaption(FromQt(windowTitle()));

    printers_.addItem(u"PDF"_qs);
    for (const QString& name : InstalledPrinters()) printers_.addItem(name, name);
    orientations_.addItem(u"横"_qs, QPageLayout::Landscape);
    orientations_.addItem(u"縦"_qs, QPageLayout::Portrait);
    folder_.setText(u"保存先　"_qs + QFileInfo(pdfFolder).absoluteFilePath());
    connect(&printers_, &QComboBox::currentIndexChanged, this, [this] { OfferPapers(); });
    printers_.setCurrentIndex(std::max(0, printers_.findData(preset.printer)));
    OfferPapers();
    papers_.setCurrentIndex(std::max(0, papers_.findText(preset.paper.name())));
    orientations_.setCurrentIndex(orientations_.findData(preset.orientation));

    printers_.setMinimumWidth(220);
    auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
    buttons->button(QDialogButtonBox::Cancel)->setText(u"キャンセル"_qs);
    connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
    connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
    auto* rows = new QFormLayout(this);
    rows->addRow(u"プリンタ名"_qs, &printers_);
    rows->addRow(u"用紙サイズ"_qs, &papers_);
    rows->addRow(u"印刷の向き"_qs, &orientations_);
    rows->addRow(&folder_);
    rows->addRow(buttons);
  }
  Choice Chosen() const {
    const QString printer = printers_.currentData().toString();
    return {printer, PapersOf(printer).value(papers_.currentIndex()),
            static_cast<QPageLayout::Orientation>(orientations_.currentData().toInt())};
  }

 private:
  void OfferPapers() {
    const QString printer = printers_.currentData().toString(), paper = papers_.currentText();
    papers_.clear();
    for (const QPageSize& size : PapersOf(printer)) papers_.addItem(size.name());
    papers_.setCurrentIndex(std::max(0, papers_.findText(paper)));
    folder_.setVisible(printer.isEmpty());
  }

  QComboBox printers_{this}, papers_{this}, orientations_{this};
  QLabel folder_{this};
  Registration registration_{{[](Message) { return 0; },
                              [this] {
                                raise();
                                activateWindow();
                              },
                              [this] { reject(); }}};
};

struct Job {  // becomes one PDF in memory, whoever prints it: an aborted job leaves nothing
  explicit Job(std::string_view title, const QPageLayout& layout) : title(title) {
    buffer.open(QIODevice::WriteOnly);
    writer.setResolution(kDots);
    writer.setPageLayout(layout);
    writer.setTitle(ToQt(title));
  }
  const std::string title;
  QByteArray file;
  QBuffer buffer{&file};
  QPdfWriter writer{&buffer};
  QPainter painter;
  const std::unique_ptr<Canvas> canvas = MakeCanvas(painter, kDots / 96.0);
  bool pageOpen = false;
};

class PaperPrinter : public Printer {
 public:
  explicit PaperPrinter(std::string_view pdfFolder) : pdfFolder_(pdfFolder) { Application(); }

  bool SetUp() override {
    static Choice last{QPrinterInfo::defaultPrinterName()};  // of this program
    if (!asks) {
      choice_ = {};
    } else {
      last.orientation = QPageLayout::Landscape;
      const KeyboardLoan loan;
      const QPointer dialog = new SetUpDialog(last, QString::fromStdString(SystemPath(pdfFolder_)));  // goes with its owner
      const bool accepted = dialog->exec() == QDialog::Accepted && dialog;
      if (accepted) choice_ = last = dialog->Chosen();
      delete dialog;
      if (!accepted) return false;
    }
    layout_ = LayoutOf(choice_);
    return true;
  }
  int HorzRes() const override { return layout_.paintRectPixels(kDots).width(); }
  int VertRes() const override { return layout_.paintRectPixels(kDots).height(); }
  int HorzSize() const override { return qRound(layout_.paintRect(QPageLayout::Millimeter).width()); }

  bool Begin(std::string_view title) override {
    job_ = std::make_unique<Job>(title, layout_);
    return true;
  }
  Canvas& Page() override {
    if (!job_->painter.isActive()) {
      job_->painter.begin(&job_->writer);
    } else if (!job_->pageOpen) {
      job_->writer.newPage();
    }
    job_->pageOpen = true;
    return *job_->canvas;
  }
  bool NewPage() override {
    HandleMessages();
    if (job_) job_->pageOpen = false;
    return job_ != nullptr;
  }
  bool End() override {
    HandleMessages();
    const std::unique_ptr<Job> job = std::move(job_);
    if (!job) return false;
    if (!job->painter.isActive()) return true;  // nothing was drawn: no sheet
    return job->painter.end() && (choice_.printer.isEmpty() ? Save(*job) : Spool(*job));
  }
  void Abort() override { job_.reset(); }

 private:
  bool Save(const Job& job) const {
    return MakeFolder(pdfFolder_) && Replace(pdfFolder_ + "\\" + job.title + ".pdf", std::as_bytes(std::span(job.file)));
  }
  bool Spool(const Job& job) const {
    QProcess spooler;
    spooler.start(kSpooler, {u"-d"_qs, choice_.printer, u"-t"_qs, ToQt(job.title), u"-o"_qs, u"media="_qs + choice_.paper.key(), u"-o"_qs,
                             u"print-scaling=none"_qs});
    spooler.write(job.file);
    spooler.closeWriteChannel();
    return spooler.waitForFinished(60000) && spooler.exitStatus() == QProcess::NormalExit && spooler.exitCode() == 0;
  }

  const std::string pdfFolder_;
  Choice choice_;
  QPageLayout layout_ = LayoutOf({});
  std::unique_ptr<Job> job_;
};

}  // namespace

void ChoosePdf() { asks = false; }
std::unique_ptr<Printer> MakePrinter(std::string_view pdfFolder) { return std::make_unique<PaperPrinter>(pdfFolder); }

}  // namespace platform
