#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "frame/steps.h"
#include "platform/type_name.h"
#include "ui/game_window.h"

namespace frame {

// What a name opens, and how.
struct Row {
  std::string className;
  bool recreate = false;  // true: each opening makes a new window; false: an open one is reused
  std::string atlas{};    // is loaded before the window is made, and goes with it
  std::function<std::unique_ptr<ui::Window>(const core::WindowRequest&)> make{};
  std::vector<Step> once{};  // run for a window that has just been made
  std::vector<Step> then{};  // run at every opening
  // For a page that is kept: called instead of closing it.
  std::function<void(ui::Window&)> putAway{};
};

template <class W>
class RowOf {
 public:
  explicit RowOf(Row& row) : row_(row) {
    if constexpr (std::is_default_constructible_v<W>)
      row.make = [](const core::WindowRequest&) { return std::make_unique<W>(); };
  }

  RowOf& atlas(std::string key) {
    row_.atlas = std::move(key);
    return *this;
  }
  RowOf& made(decltype(Row::make) make) {
    row_.make = std::move(make);
    return *this;
  }
  RowOf& once(const auto&... steps) {
    row_.once = {of(steps)...};
    return *this;
  }
  RowOf& then(const auto&... steps) {
    row_.then = {of(steps)...};
    return *this;
  }
  // The page is kept when it closes: only this member is called, or else the page is made
  // invisible.
  RowOf& kept(void (W::*putAway)() = nullptr) {
    row_.putAway = [putAway](ui::Window& page) {
      if (putAway)
        (static_cast<W&>(page).*putAway)();
      else
        page.setVisible(false);
    };
    return *this;
  }

 private:
  static Step of(const Step& step) { return step; }
  static Step of(const auto& step) { return step.template of<W>(); }

  Row& row_;
};

// The names of all dialogs and pages.
class WindowTable {
 public:
  using Rows = std::map<std::string, Row, std::less<>>;

  static WindowTable ofTheGame();  // with the rows of every `Windows`

  template <class W>
  RowOf<W> reuse(std::string name) {
    return enter<W>(dialogs, std::move(name), false);
  }
  template <class W>
  RowOf<W> recreate(std::string name) {
    return enter<W>(dialogs, std::move(name), true);
  }
  template <std::derived_from<ui::GameNewWindow> W>
  RowOf<W> page(std::string name) {
    return enter<W>(pages, std::move(name), false);
  }

  Rows dialogs, pages;
  std::function<std::unique_ptr<ui::Component>()> toolBar;  // what the bottom layer holds

 private:
  template <class W>
  static RowOf<W> enter(Rows& rows, std::string name, bool recreate) {
    return RowOf<W>(enter(rows, std::move(name), {platform::className(typeid(W)), recreate}));
  }
  static Row& enter(Rows& rows, std::string name, Row row);
};

// Registers a window's rows. It stands below the class in the window's source, so there is no
// central list. Name it after the window: the sources of a folder are compiled as one unit.
//
//   using namespace frame::steps;
//   const frame::Windows warehouseRows{[](frame::WindowTable& table) {
//     table.reuse<QvbpcangkuAlert>("banghuicangku").once(add).then(name, show);
//   }};
struct Windows {
  explicit Windows(void (*enter)(WindowTable& table));
};

}  // namespace frame
