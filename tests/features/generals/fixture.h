/*
 * Gives tests of the generals' windows a roster and a bag while the test itself plays the server.
 * recruit and piece write rows straight into the model, and outcomeOf taps a part and returns just
 * what that tap said and sent.
 */
#pragma once

#include "features/generals/commands.h"
#include "support/block_fixture.h"
#include "support/dialog_fixture.h"

// The generals' windows over a roster and a bag that the test fills itself.
struct GeneralsFixture : DialogFixture {
  GeneralsFixture()
      : DialogFixture({"qvwujiangwin", "qvwjqianghuawin", "wujiangshagnzhenwin",
                       "wujiangwupinduihuanWin", "wujiangchuanchengwin", "qvwjzjgxwin",
                       "qvwjleanwin", "qvwjleveupwin", "qvwjzbwear", "qvwjzbwearwinhas",
                       "qvwujiangskillinfowin"}) {
    info.wjopos = {3, 3};
  }

  // A general with the status 1 also takes the next place of his kind.
  generals::General recruit(int id, int type, const char* fields = "{}") {
    platform::Json row = platform::Json::parse(fields);
    row["itemid"] = type;
    me.addWujiang(core::Fields(platform::Json{{"id", id}, {"info", row}}));
    const generals::General general = generals::generalOf(id);
    // Kinds count from 1 but the orders from 0, hence the minus one. Recruiting the ids 1 and 2 of
    // one kind, both with the status 1, leaves "1,2" there.
    std::string& order = info.wjpos[general->typa - 1];
    if (general->status == 1) order += (order.empty() ? "" : ",") + std::to_string(id);
    return general;
  }

  model::PackItemLibQV::Row piece(int id, int item, const char* fields = "{}") {
    platform::Json row = platform::Json::parse(fields);
    row.update({{"id", id}, {"itemid", item}});
    me.packlib_new.setData({core::Fields(std::move(row))});
    return me.packlib_new.list.back();
  }

  void strengthen(const generals::General& general, const char* tab = nullptr) {
    core::openPage("qvwjqianghuawin", general);
    if (tab) tapOn(tab);
  }

  bool showing(std::string_view id) const { return showsIn(stage, id); }
  static bool showsIn(const display::DisplayObject& branch, std::string_view id) {
    // A hidden container hides all that is beneath it, so a visible child of a hidden panel
    // doesn't count as showing.
    if (!branch.visible()) return false;
    const auto* container = dynamic_cast<const display::Container*>(&branch);
    return branch.name() == id ||
           (container && std::ranges::any_of(container->children(), [id](const auto* child) {
              return showsIn(*child, id);
            }));
  }
  std::string wordsIn(std::string_view id) {
    return core::join(BlockFixture::wordsOf(named(stage, id)), "|");
  }
  // What a tap makes the window say and send.
  std::string outcomeOf(std::string_view id) {
    // Older toasts and commands are dropped first, or they would be taken for results of this tap.
    // In the returned text the toasts stand before the commands.
    toasts();
    forgetCommands();
    tapOn(id);
    return toasts() + commands();
  }
  static std::string told(std::string_view key) { return "8 " + core::Language::getstr(key) + "|"; }
};
