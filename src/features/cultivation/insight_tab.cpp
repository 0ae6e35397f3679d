/*
 * Shows the four base attributes with the insight points on them, and lets the player eat fruit
 * for points and hand them out. Placing is local: taps fill pending_, cancel() empties it, and
 * confirm() sends it as one command. The counts come with GET_XINFA_END after the tab is chosen;
 * until then isData keeps placing, confirming and eating shut. Placed totals are read from info(),
 * which the command handlers update before they send their events.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/cultivation/commands.h"
#include "features/cultivation/points.h"
#include "features/cultivation/tab.h"
#include "net/command_watch.h"
#include "ui/blocks/needs.h"
#include "ui/widgets/pictures.h"

namespace cultivation {
namespace {

using actions::info;
using core::Language;

constexpr int POINTS_PER_APTITUDE = 50;

// A base attribute, and the aptitude that its points raise.
constexpr struct {
  // A row's index is also the attribute's index in Points and the number given to nth(), so the
  // order of the rows matters.
  const char *name, *attribute, *aptitude;
} TABLETS[] = {{"jn_name1", "text_zd_1", "text_zd_28"},
               {"jn_name2", "text_zd_2", "text_zd_30"},
               {"jn_name3", "text_zd_3", "text_zd_27"},
               {"jn_name4", "text_zd_4", "text_zd_29"}};

// The player eats fruit for points, and places them on the four base attributes.
class QVBingfaSkill3Win final : public Tab {
 public:
  QVBingfaSkill3Win() : Tab("cultivation_orchard") { loadUIXml(); }

 private:
  void onChosen() override {
    // Asks again on the next visit if the request failed, since a good reply alone sets isData.
    if (!isData) xf_open();
  }

  void onInitUIComplete() override {
    setTexts({{"compt_5", "Atitle_xinde"},
              {"compt_7", "text_cancel"},
              {"compt_8", "text_ok"},
              {"compt_10", "jn_shiyong1ge"},
              {"compt_11", "jn_shiyong10ge"},
              {"compt_tx1", "qv_ac_895"}});
    write("compt_tx2", Language::getstr("qv_ac_891") + "\n" + Language::getstr("qv_ac_892") + "\n" +
                           Language::getstr("qv_ac_893"));
    ui<ui::BrelPanel>("compt_9")
        ->add<display::Image>(ui::picture("item", "10046"))
        .resize(154, 154);

    for (std::size_t at = 0; at < std::size(TABLETS); ++at) {
      write(nth("name_static_text", at), Language::getstr(TABLETS[at].name));
      onTap(nth("jia_btn", at), [this, at] { placePoint(at); });
    }
    onTap("compt_7", [this] { cancel(); });
    onTap("compt_8", [this] { confirm(); });
    onTap("compt_10", [this] { eat(1); });
    onTap("compt_11", [this] { eat(10); });

    addListener(GET_XINFA_END, [this](const net::Reply& reply) {
      if (reply.ret() != 0) return;
      isData = true;
      takeFruitCounts(reply);
    });
    addListener(UI_USE_ITEM21105, [this](const net::Reply& reply) { takeFruitCounts(reply); });
    addListener(SET_XINFA_END, [this] {
      // The confirmed points are in info() by now; left in pending_ they would be counted twice.
      pending_ = {};
      refresh();
    });
    refresh();
  }

  void takeFruitCounts(const net::Reply& reply) {
    itemCur = reply.integer("currnum");
    itemMax = reply.integer("max");
    refresh();
  }

  void refresh() {
    const Points placed = readPoints(info().xflis());
    for (std::size_t at = 0; at < placed.size(); ++at) {
      write(nth("jichu_", at), Language::getstr(TABLETS[at].attribute) + ":" +
                                   std::to_string(std::int64_t(placed[at]) + pending_[at]));
      // Pending points count towards the attribute but not yet towards the aptitude: with 45
      // placed and 10 pending the tab shows 55 and +0, and after confirming, 55 / 50 gives +1.
      write(nth("zizhi_", at), Language::getstr(TABLETS[at].aptitude) + "+" +
                                   std::to_string(placed[at] / POINTS_PER_APTITUDE));
    }
    if (!isData) return;
    showCount("compt_6", "qv_ac_363", unplaced());
    showCount("compt_12", "qv_ac_360", actions::getMe().getPackCount(INSIGHT_FRUIT));
    showCount("compt_13", "qv_ac_361", itemCur);
    showCount("compt_14", "qv_ac_362", itemMax);
  }

  void showCount(std::string_view id, std::string_view key, std::int64_t count) {
    write(id, Language::getstr(key) + std::to_string(count));
  }

  std::int64_t unplaced() const { return std::int64_t(info().xfleft) - sumOf(pending_); }
  // While a confirmation is under way the pending points must stay as they were sent. A point
  // added meanwhile would be wiped when SET_XINFA_END clears them.
  bool mayPlace() const { return isData && !confirming_; }

  void placePoint(std::size_t attribute) {
    if (!mayPlace() || !ui::met({ui::need(unplaced() > 0, "qv_ac_364")})) return;
    ++pending_[attribute];
    refresh();
  }

  void cancel() {
    if (!mayPlace()) return;
    pending_ = {};
    refresh();
  }

  void confirm() {
    if (!mayPlace() || sumOf(pending_) <= 0) return;
    // If the command fails, the callback opens the buttons again, and the pending points are still
    // there to be sent or cancelled.
    confirming_ = net::CommandWatch::run([this] { xf_add(writePoints(pending_)); },
                                         whileLiving([this](bool) { confirming_ = false; }));
  }

  void eat(std::int32_t count) {
    // With 95 of 100 eaten, ten more are over the limit but one more is not. Before the counts
    // arrive both are 0, hence the test of isData.
    if (isData && ui::met({ui::items(INSIGHT_FRUIT, count, "qv_ac_93"),
                           ui::need(itemMax - itemCur >= count, "qv_ac_359")}))
      ui_use_item21105_net(count);
  }

  bool isData = false;                    // the server has told the counts
  std::int64_t itemCur = 0, itemMax = 0;  // fruits that he has eaten, and that he may eat
  Points pending_{};                      // placed here, but not yet confirmed
  bool confirming_ = false;               // the pending points are on their way to the server
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> insightTab() {
  return std::make_unique<QVBingfaSkill3Win>();
}

}  // namespace cultivation
