/*
 * Lists the yield of a boss sweep on fixed lines: experience, coins, items, a gem and gear. Ids in
 * the reply are looked up in the item catalogue, and those it doesn't know are skipped. Lines for
 * which the reply brings nothing keep what they showed, so the default for gear is written when
 * the layout is ready, before any data.
 */
#include "core/language.h"
#include "features/battle/windows/idle_dialog.h"
#include "frame/window_table.h"

namespace battle {
namespace {

constexpr double METEOR_IRON = 21107;

// Shows what a sweep of the boss has brought.
class QVWarSaodangWin final : public IdleDialog {
 public:
  QVWarSaodangWin() : IdleDialog("Atitle_tiaozhanboss") { loadUIXml(); }

  void setData(const net::Reply& reply) {
    writeGiven("text_exp", reply, "exp");
    writeGiven("text_coin", reply, "coin");
    writeGiven("text_lilian", reply, "zhenqi");
    eachKnownItem(reply, "items", [this](const model::ShopItemDataQV& item, std::int32_t count) {
      // This one item has a line of its own that shows its count; the others share a line that
      // shows a title, where the last one stays.
      if (item.id == METEOR_IRON)
        write("text_yuntie", std::to_string(count));
      else
        write("text_other", item.title);
    });
    // The count is ignored, as the line has room for a title only.
    eachKnownItem(reply, "gem", [this](const model::ShopItemDataQV& gem, std::int32_t) {
      write("text_baoshi", gem.title);
    });
    showGear(reply);
  }

 private:
  void onInitUIComplete() override {
    setLabels({{"label_exp", "war_jingyanhuode"},
               {"label_coin", "war_yinliang"},
               {"label_yuntie", "war_huodeyuntie"},
               {"label_baoshi", "war_huodebaoshi"},
               {"label_lilian", "war_huodelilian"},
               {"label_zhuanbei", "war_huodezhuangbei"},
               {"label_other", "war_huodeqita"}});
    // The gear text set here is what remains if `showGear` finds no known piece.
    setTexts({{"text_zhuanbei", "zbwear_dianhuawu"}, {"ok_btn", "war_shouxia"}});
    showIcons({{"icon_yuntie", "10109"},
               {"icon_baoshi", "20096"},
               {"icon_zhuanbei", "10134"},
               {"icon_other", "10011"}});
    onTap("ok_btn", [this] { hide(); });
  }

  // There is one line for gear: the last piece has it, and one that was sold at once counts as
  // later.
  void showGear(const net::Reply& reply) {
    std::vector<std::string> found;
    for (const core::Fields& row : reply.list("md5")) found.push_back(row.text("itemid"));
    // Appended after the pieces that were kept, which puts the sold ones last.
    for (std::string& id : core::splitToKeep(reply.text("sellid"), ',')) found.push_back(id);
    for (const std::string& id : found)
      if (const auto gear = model::ItemLib::getInstance().getItem(id)) {
        // Each known piece overwrites the one before, title and colour together. With A and B kept
        // and C sold, C stays; if C isn't in the catalogue, B does.
        write("text_zhuanbei", gear->title);
        ui<ui::BrelNewText>("text_zhuanbei")->setColour(core::qualityInk(gear->type));
      }
  }
};

using namespace frame::steps;
const frame::Windows sweepResultRows{[](frame::WindowTable& table) {
  table.reuse<QVWarSaodangWin>("qvwarsaodangwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace battle
