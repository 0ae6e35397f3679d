/*
 * Gives the smithy tests an empty purse, a bag limit of 500 and short ways to add a piece, open
 * the smithy and spell an expected toast.
 */
#pragma once

#include "features/smithy/commands.h"
#include "support/dialog_fixture.h"

// The smithy and its dialogs, or other crafting windows, over a bag that the test fills itself.
struct SmithyFixture : DialogFixture {
  using Row = model::PackItemLibQV::Row;

  explicit SmithyFixture(std::vector<std::string> tested = {"qvronglianwin", "qvronglianxuanzb",
                                                            "qvzbdazaowin", "qvduihuanyt",
                                                            "qvlingwu", "qvzbwearwin"})
      : DialogFixture(std::move(tested)) {
    info.pack_max = 500;
    info.ronglian = info.coin = info.money = 0;
  }

  // The id and item are merged in last, so they override the same keys in row. The piece is read
  // back from the end of the list, which relies on setData appending it.
  Row own(std::int32_t id, std::int32_t item, platform::Json row = platform::Json::object()) {
    row.update({{"id", id}, {"itemid", item}});
    me.packlib_new.setData({core::Fields(std::move(row))});
    return me.packlib_new.list.back();
  }

  void openSmithy(const smithy::SmithyRequest& request = {}) {
    core::openPage("qvronglianwin", request);
    filesCome();
  }

  static std::string said(const char* key) { return "8 " + core::Language::getstr(key) + "|"; }
};
