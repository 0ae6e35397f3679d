#pragma once

#include <string>

#include "support/play/play.h"

namespace bag_taps {

inline void toTheItems(Play& play) {
  play.tap("bar", "btPackn");
  play.tap("pack", "tab1");
}

// Scrolls through the bag until the item is in view, and taps it.
inline void tapItem(Play& play, int item) {
  const std::string cell = "item_" + std::to_string(item);
  play.scroll("pack", -1e6);
  for (int step = 0; step < 40 && !play.shows("pack", cell); ++step) play.scroll("pack", 480);
  play.tap("pack", cell);
}

// `buttons` are those of the alerts that follow: R for the right or only one, L for the left.
inline void useItem(Play& play, int item, std::string_view buttons) {
  tapItem(play, item);
  for (const char button : buttons) play.tap("alert", button == 'R' ? "ok_btn" : "cancel_btn");
}

inline auto opening(int item, std::string_view buttons = "") {
  return [=](Play& play) {
    toTheItems(play);
    useItem(play, item, buttons);
  };
}

// Fills the client's bag with 200 pieces of glowing gear and 300 stacks. The server knows nothing
// of them.
inline void cramTheBag() {
  model::MyGameData& me = Play::me();
  me.packlib_new.list.clear();
  me.info.pack_max = 200;
  for (int id = 1; id <= 200; ++id) {
    const platform::Json row{{"id", id}, {"itemid", 11211 + id % 5 * 10 + id % 9}, {"sxv", 45}};
    me.packlib_new.setData({core::Fields(row)});
  }
  for (int item = 20000; item < 90000 && me.packlib_new.list.size() < 500; ++item)
    if (model::ItemLib::getInstance().getItem(item)) me.buySetPack(item, 999'999);
}

}  // namespace bag_taps
