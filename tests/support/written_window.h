#pragma once

#include "support/screen_fixture.h"
#include "ui/game_window.h"

// A window whose layout stands in the test. Blocks are members of what derives from it.
template <class Base = ui::GameNewWindow>
struct Written : Base {
  using Base::Base;

  void build(std::string_view elements) {
    std::string fault;
    const auto document =
        platform::XmlDocument::parse("<main ver='2'>" + std::string(elements) + "</main>", fault);
    if (!document) throw std::logic_error(fault);
    this->loadUIXml(document->root());
  }
  const std::string& says(std::string_view id) const {
    return this->template ui<display::Text>(id)->text();
  }
};
