#pragma once

#include "support/screen_fixture.h"
#include "ui/game_window.h"

// A window whose layout stands in the test. Blocks are members of what derives from it.
template <class Base = ui::GameNewWindow>
struct Written : Base {
  using Base::Base;

  void build(std::string_view elements) {
    readDocument("<main ver='2.0'>" + std::string(elements) + "</main>",
                 [this](platform::XmlElement root) { this->loadUIXml(root); });
  }
  const std::string& says(std::string_view id) const {
    return this->template ui<display::Text>(id)->text();
  }
};
