/*
 * Gives a test the equipment windows, a way to put pieces into the hero's bag and a search of the
 * display tree, so that it can set what he owns against what is drawn.
 */
#pragma once

#include "features/equipment/commands.h"
#include "support/dialog_fixture.h"

// The equipment's windows over a bag that the test fills itself.
struct EquipmentFixture : DialogFixture {
  using Piece = equipment::Piece;

  EquipmentFixture()
      : DialogFixture({"qvzhuangbeiwin", "qvzbwearwin", "qvzbwearwinhas", "qvsallequipwin",
                       "qvzbinfowin", "qvzbinfotaozhuangwin", "qvzbinfoanjinwin",
                       "qvzbinfowinex"}) {
    info.pack_max = 500;
  }

  // The id and itemid are merged last, so they win over the same keys in `fields`. The piece is
  // read back from the end of the list, so this relies on setData appending it.
  Piece own(std::int32_t id, std::int32_t item, const char* fields = "{}") {
    platform::Json row = platform::Json::parse(fields);
    row.update({{"id", id}, {"itemid", item}});
    me.packlib_new.setData({core::Fields(std::move(row))});
    return me.packlib_new.list.back();
  }

  // Every `T` in this branch of the tree, hidden or not.
  template <class T>
  static std::vector<T*> all(display::DisplayObject& branch) {
    // A parent comes before its children, so at(0) is the first match from the top of the branch.
    std::vector<T*> found;
    if (auto* match = dynamic_cast<T*>(&branch)) found.push_back(match);
    if (auto* container = dynamic_cast<display::Container*>(&branch))
      for (display::DisplayObject* child : container->children())
        std::ranges::copy(all<T>(*child), std::back_inserter(found));
    return found;
  }
};
