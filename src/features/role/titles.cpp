/*
 * Lists titles on two tabs and marks those that the player holds. The first opening and each
 * change of tab go through refresh, which picks one of two shared tables by the tab's index and
 * hands its rows to the list. Each row then works out for itself whether its title is held.
 */
#include "model/titles.h"

#include "actions/steps.h"
#include "frame/window_table.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/tab_set.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace role {
namespace {

class IconQvchenghaoitem final : public ui::GameItemWindow {
 public:
  IconQvchenghaoitem() { loadUIXml(); }

  void setData(const model::QVChenghaoData& title) {
    write("name_text", title.name);
    write("title_text", title.title);
    write("info_text", title.description);
    // A title is held when its name occurs in the player's text; caption, colour and ring all
    // follow this one flag.
    const bool held = actions::info().getChenghao().find(title.name) != std::string::npos;
    setTexts({{"state_text", held ? "qv_ac_803" : "qv_ac_804"}});
    ui<ui::BrelNewText>("state_text")->setColour(held ? 0xDF2A29 : 0x7E5829);
    ui("held_ring")->setVisible(held);
  }
};

// The titles of the arena and of the VIP levels, the highest first.
class Qvchenghao final : public ui::TitledDialog {
 public:
  Qvchenghao() : TitledDialog("Atitle_chenghao") { loadUIXml(); }
  void setDate() {}  // the window takes no data

 private:
  void onInitUIComplete() override {
    addListener(tabs_.chosen, [this] { refresh(); });
    refresh();
  }

  void refresh() {
    const model::QVChenghaoList& table = model::QVChenghaoList::getInstance();
    const auto& titles = tabs_.current() == 0 ? table.listTypa1 : table.listTypa2;
    // The reverse iterators copy the rows from last to first, and the shared table keeps its own
    // order.
    list_.show({titles.rbegin(), titles.rend()});
    list_.cells().setPosition({});
  }

  ui::TabSet tabs_{*this, "tabs", {"qv_ac_1156", "qv_ac_1157"}};
  ui::RowList<IconQvchenghaoitem, model::QVChenghaoData> list_{*this, "container", "", {.gap = 20}};
};

using namespace frame::steps;
const frame::Windows titlesRows{[](frame::WindowTable& table) {
  table.recreate<Qvchenghao>("chenghao").then(add, name, setDate, show);
}};

}  // namespace
}  // namespace role
