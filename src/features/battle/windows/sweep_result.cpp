#include "actions/rewards.h"
#include "core/language.h"
#include "core/war_events.h"
#include "features/battle/windows/idle_dialog.h"
#include "frame/window_table.h"

namespace battle {
namespace {

using namespace actions;
using core::Language;

constexpr std::int32_t METEOR_IRON = 21107;

// Shows what a sweep of the boss has brought, and credits it.
class QVWarSaodangWin final : public IdleDialog {
 public:
  QVWarSaodangWin() : IdleDialog("Atitle_tiaozhanboss") { loadUIXml(); }

  void setData(const Reply& reply) {
    if (reply.empty() || reply.ret() != 0) return;
    takeCounters(reply);
    takeGoods(reply);
    if (takeLevel(reply)) celebrateLevel(reply);
    takeProgress(reply);
    takeSkills(reply);
    if (reply.has("abt")) resetAttributes(reply);
    takeProficiencies(reply);
    core::send(PACK_ITEM_CHANGE, {});
    core::send(core::HEADCOUNT_CHANGED);
    core::send(core::SAODANG_UPDATE_NUM);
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
    setTexts({{"text_zhuanbei", "zbwear_dianhuawu"}, {"ok_btn", "war_shouxia"}});
    showIcons({{"icon_yuntie", "10109"},
               {"icon_baoshi", "20096"},
               {"icon_zhuanbei", "10134"},
               {"icon_other", "10011"}});
    onTap("ok_btn", [this] { hide(); });
  }

  void takeCounters(const Reply& reply) {
    if (writeGiven("text_exp", reply, "exp")) toastGain("qv_ac_585", reply.text("exp"));
    if (writeGiven("text_coin", reply, "coin")) gains("coin", reply, "coin");
    if (!writeGiven("text_lilian", reply, "zhenqi")) return;
    if (gainZhenqi(reply.integer("zhenqi")) == Qi::Beyond)
      core::alertWindowQV(Language::getstr("qv_ac_586"));
    else
      toastGain("qv_ac_587", reply.text("zhenqi"));
  }

  void takeGoods(const Reply& reply) {
    const auto& catalogue = model::ItemLib::getInstance();
    const auto name = [&](std::string_view line, const Pair& pair) {
      if (const auto item = catalogue.getItem(pair.id)) write(line, item->title);
    };
    const auto showItem = [&](const Pair& pair) {
      pair.id == METEOR_IRON ? write("text_yuntie", std::to_string(pair.count))
                             : name("text_other", pair);
    };
    const auto showGem = [&](const Pair& pair) { name("text_baoshi", pair); };
    addPairs(reply, "items", showItem, OddList::WholePairs);
    addPairs(reply, "gem", showGem, OddList::WholePairs);

    takeGear(reply, [this](const auto& piece) { announce(*piece.spdata, piece.level); });
    removePairs(reply, "xhitems", {}, OddList::WholePairs);
    gains("coin", reply, "zbprice", If::AboveZero);
    for (const std::string& id : core::splitToKeep(reply.text("sellid"), ','))
      if (const auto sold = catalogue.getItem(id)) announce(*sold, sold->level);
  }

  void announce(const model::ShopItemDataQV& gear, double level) {
    toastGear(gear, level);
    write("text_zhuanbei", gear.title);
    if (!disposed()) ui<ui::BrelNewText>("text_zhuanbei")->setColour(core::qualityInk(gear.type));
  }

  static void takeProgress(const Reply& reply) {
    if (actions::take(reply, "curfbid", info().curfbid)) core::send(core::CHAGE_CUR_STAGE_ID);
    takeClearedStage(reply);
    actions::take(reply, "failtime", info().failtime);
    actions::take(reply, "bosst", info().bosst);
    actions::take(reply, "buyc", info().buyc);
    actions::take(reply, "winc", info().winc);
  }
};

using namespace frame::steps;
const frame::Windows sweepResultRows{[](frame::WindowTable& table) {
  table.reuse<QVWarSaodangWin>("qvwarsaodangwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace battle
