#include "platform/bench/state.h"

namespace platform {

namespace {

class BenchPrinter : public Printer {
 public:
  bool SetUp() override { return state.printerAccepted; }
  int HorzRes() const override { return state.horzRes; }
  int VertRes() const override { return state.vertRes; }
  int HorzSize() const override { return state.horzSize; }

  bool Begin(std::string_view title) override {
    page_ = 0;
    open_ = false;
    if (Fails()) return false;
    state.printed.push_back({Drawn::Job, {}, {}, std::string(title), {}});
    return true;
  }
  Canvas& Page() override {
    if (!std::exchange(open_, true)) {
      ++page_;
      state.printed.push_back({Drawn::Page, {}, {}, {}, {}});
    }
    return canvas_;
  }
  bool NewPage() override {
    PassTime(0);
    open_ = false;
    return !Fails();
  }
  bool End() override {
    PassTime(0);
    if (std::exchange(open_, false) && Fails()) return false;
    state.printed.push_back({Drawn::End, {}, {}, {}, {}});
    return true;
  }
  void Abort() override {
    open_ = false;
    state.printed.push_back({Drawn::Abort, {}, {}, {}, {}});
  }

 private:
  bool Fails() {
    if (state.failPage != page_) return false;
    state.failPage = -1;
    return true;
  }
  Recorder canvas_{state.printed};
  int page_ = 0;
  bool open_ = false;
};

}  // namespace

std::unique_ptr<Printer> MakePrinter(std::string_view) { return std::make_unique<BenchPrinter>(); }

std::vector<Drawn> Bench::Printed() { return std::exchange(state.printed, {}); }
void Bench::SetPrinter(int horzRes, int vertRes, int horzSize, bool accepted) {
  state.horzRes = horzRes;
  state.vertRes = vertRes;
  state.horzSize = horzSize;
  state.printerAccepted = accepted;
}
void Bench::FailPage(int number) { state.failPage = number; }

}  // namespace platform
