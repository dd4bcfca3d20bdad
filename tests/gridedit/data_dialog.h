// One data dialog of gridedit above a menu that notes its report
#pragma once
#include <gtest/gtest.h>

#include <algorithm>

#include "gridedit/session.h"
#include "tests/ui/test_dialog.h"

template <class D>
struct DataDialog : testing::Test {
  platform::Bench bench;
  Session session;
  std::string log;
  std::unique_ptr<TestDialog> menu =
      std::make_unique<TestDialog>(nullptr, ui::Layout{"", 0, 0, {}, {}, {}}, std::span<const ui::KeyCommand>(), platform::Shape::Program);
  D* dialog = nullptr;

  void SetUp() override { menu->Create(); }
  template <class Which = D>
  void Open() {
    menu->log = &log;
    dialog = static_cast<D*>(&menu->Open(std::make_unique<Which>(*menu, session)));
    bench.Pass(0);
    log.clear();
  }
  void Confirm(std::initializer_list<const char*> texts) {  // "": nothing is typed
    for (const char* text : texts) bench.Type(text), bench.Press(platform::Enter);
  }
};
