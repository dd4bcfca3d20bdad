#pragma once
#include "platform/canvas.h"

namespace platform {

class Printer {  // 600 dots per inch; every false is a printer failure
 public:
  virtual ~Printer() = default;
  virtual bool SetUp() = 0;         // the dialog "プリンタの設定"; false: cancelled
  virtual int HorzRes() const = 0;  // printable area in dots, and its width in mm
  virtual int VertRes() const = 0;
  virtual int HorzSize() const = 0;
  virtual bool Begin(std::string_view title) = 0;
  virtual bool NewPage() = 0;  // handles waiting messages, as End does
  virtual bool End() = 0;
  virtual void Abort() = 0;    // nothing of the job is printed
  virtual Canvas& Page() = 0;  // its first use begins the page
};
std::unique_ptr<Printer> MakePrinter(std::string_view pdfFolder);

}  // namespace platform
