#pragma once

#include <functional>
#include <string>
#include <vector>

#include "frame/window_table.h"

// A line of window_names.txt.
struct WindowName {
  std::string name, className, holding, atlas;
  std::vector<std::string> once, then;

  bool isPage() const { return holding == "page" || holding == "kept"; }
  static std::vector<WindowName> all();
};

// Stands in for a window that a test isn't about.
class StandIn final : public ui::GameNewWindow {
 public:
  enum class Opening {
    AsListed,  // with its row's atlas and steps; if these don't show it, it waits until a test does
    AtOnce     // it needs no atlas, takes any data, and shows
  };

  // Enters a stand-in under each name that has no row.
  static void fill(frame::WindowTable& table, Opening opening = Opening::AsListed);
  // Under every name but these, so that no feature changes what a test meets.
  static void fillAllBut(frame::WindowTable& table, const std::vector<std::string>& tested,
                         Opening opening = Opening::AsListed);

  inline static std::function<void(StandIn&)> built;  // runs within the constructor
  std::string journal;                                // what has been done to it

  StandIn(bool page, bool waits);
  void setData(const std::string& data) { journal += "data(" + data + ") "; }
  void hide() override;
};
