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
  bool recreate = false;  // each opening brings a new window, else the one that is open stays
  std::string atlas{};    // is loaded before the window is made, and goes with it
  std::function<std::unique_ptr<ui::Window>(const core::WindowRequest&)> make{};
  std::vector<Step> once{};                    // for a window that has just been made
  std::vector<Step> then{};                    // at every opening
  std::function<void(ui::Window&)> putAway{};  // a page that outlasts its closing
};

template <class W>
class RowOf {
 public:
  explicit RowOf(Row& row) : row_(row) {
    if constexpr (std::is_default_constructible_v<W>)
      row.make = [](const core::WindowRequest&) { return std::make_unique<W>(); };
  }

  RowOf& atlas(std::string key) { return row_.atlas = std::move(key), *this; }
  RowOf& made(decltype(Row::make) make) { return row_.make = std::move(make), *this; }
  RowOf& once(const auto&... steps) { return row_.once = {of(steps)...}, *this; }
  RowOf& then(const auto&... steps) { return row_.then = {of(steps)...}, *this; }
  // Its closing only calls this member, or only makes it invisible.
  RowOf& kept(void (W::*putAway)() = nullptr) {
    row_.putAway = [putAway](ui::Window& page) {
      putAway ? (static_cast<W&>(page).*putAway)() : page.setVisible(false);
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

// Stands below a window's class, in its source, and enters its rows; no list has to know of it.
//
//   using namespace frame::steps;
//   const frame::Windows warehouseRows{[](frame::WindowTable& table) {
//     table.reuse<QvbpcangkuAlert>("banghuicangku").once(add).then(name, show);
//   }};
struct Windows {
  explicit Windows(void (*enter)(WindowTable& table));
};

}  // namespace frame
