/*
 * Pages through the suits, up to three on a page with up to five pieces each. Both arrows and
 * setData go through turnTo, which holds the page in range, looks up its entry and splits the
 * entry's lists. showPieces then looks up each piece by its key.
 */
#include <algorithm>

#include "core/convert.h"
#include "frame/window_table.h"
#include "model/suits.h"
#include "ui/blocks/titled_dialog.h"

namespace team_dungeon {
namespace {

// The sets whose drawings the dungeons drop, a page for every fifth level.
class Qvzuduifubentaozhuang final : public ui::TitledDialog {
 public:
  Qvzuduifubentaozhuang() : TitledDialog("Atitle_taozhtujian") { loadUIXml(); }

  void setData() { turnTo(1); }

 private:
  static constexpr std::int32_t PAGES = 35;
  static constexpr std::size_t SUITS = 3, PIECES = 5;  // how many a page has room for

  void onInitUIComplete() override {
    onTap("btn_lift", [this] { turnTo(page_ - 1); });
    onTap("btn_right", [this] { turnTo(page_ + 1); });
  }

  void turnTo(std::int32_t page) {
    // At either end the arrow shows the same page again: 0 becomes 1, and 36 becomes 35.
    page_ = std::clamp(page, 1, PAGES);
    const auto entry = model::SuitFbLib::getInstance().getData(page_);
    // The page number has moved on by now, so the next tap goes past a page without an entry.
    if (!entry) return;
    write("lv_name_text", entry->lvname);
    const std::vector<std::string> names = core::splitToKeep(entry->namelist, ',');
    std::vector<std::string> groups = core::splitToKeep(entry->infolist, '|');
    // There may be fewer groups than names, and groups[suit] below must exist for each name.
    groups.resize(SUITS);
    for (std::size_t suit = 0; suit < SUITS; ++suit) {
      // Panels and headings count from 1, the lines of the pieces from 0: the first suit has
      // panel_1 and tao_0_0 to tao_0_4.
      const std::string number = std::to_string(suit + 1);
      ui("panel_" + number)->setVisible(suit < names.size());
      if (suit >= names.size()) continue;
      write("text_biaoti" + number, names[suit] + " " + names[suit] + "效果");
      showPieces(suit, core::splitToKeep(groups[suit], ','));
    }
  }

  void showPieces(std::size_t suit, std::vector<std::string> keys) {
    keys.resize(PIECES);
    for (std::size_t place = 0; place < PIECES; ++place) {
      const std::string line = std::to_string(suit) + "_" + std::to_string(place);
      const auto piece = model::SuitLib::getInstance().getItem(keys[place]);
      // A place without a piece is written blank, or the text of the page before would stay.
      write("tao_" + line, piece ? piece->name + "-" + piece->partname : "");
      write("tao_text_" + line, piece ? piece->describe : "");
    }
  }

  std::int32_t page_ = 1;
};

using namespace frame::steps;
const frame::Windows suitGalleryRows{[](frame::WindowTable& table) {
  table.recreate<Qvzuduifubentaozhuang>("taozhuangtujian").then(add, setData, name, show);
}};

}  // namespace
}  // namespace team_dungeon
