/*
 * Lists the level gifts with their rewards and shows for each whether it is locked, open or
 * claimed. The window asks the server for the claimed levels and stays hidden until the reply. It
 * then joins that list with the gift table and the player's level into one record per gift, which
 * the rows draw. A press on a row sends the claim but changes nothing on screen; the event of its
 * success makes the window mark the record and show the list again.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/welfare/commands.h"
#include "frame/window_table.h"
#include "model/rewards.h"
#include "model/welfare.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace welfare {
namespace {

using core::Language;

constexpr std::int32_t LEVELS_A_GIFT = 5;
// The number of boxes a row fills; a gift's fifth reward would not be drawn.
constexpr std::size_t REWARD_CELLS = 4;

// What a row needs to draw itself, worked out beforehand so that the rows don't look at the player
// or the server's list.
struct ListedGift {
  enum State { Locked, Claimable, Claimed };

  std::int32_t level = 0;
  std::vector<model::Reward> rewards;
  State state = Locked;
};

class QVChengzhangItem final : public ui::GameItemWindow {
 public:
  QVChengzhangItem() { loadUIXml(); }

  void setData(const ListedGift& gift) {
    // Kept for the button, whose handler is set before the row knows its gift and reads the level
    // when pressed.
    level_ = gift.level;
    write("jiangli_lv_text", std::to_string(gift.level) + Language::getstr("qv_ac_1166"));
    ui("level_plate")->setGrey(gift.state == ListedGift::Locked);
    write("lingqu_text",
          Language::getstr(gift.state == ListedGift::Locked ? "qv_ac_87" : "qv_ac_847"));
    ui<ui::BrelNewText>("lingqu_text")
        ->setColour(gift.state == ListedGift::Locked ? 0x6E5033 : 0xA81E14);
    // Caption and button exclude each other: an open gift shows the button, the other two states
    // show the caption. The caption written above for an open gift is therefore never seen.
    ui("lingqu_text")->setVisible(gift.state != ListedGift::Claimable);
    ui("lingqu_btn")->setVisible(gift.state == ListedGift::Claimable);
    for (std::size_t at = 0; at < REWARD_CELLS; ++at) {
      const std::string cell = std::to_string(at + 1);
      // The layout counts its boxes from 1. A gift with two rewards fills box1 and box2 and hides
      // box3 and box4.
      ui("box" + cell)->setVisible(at < gift.rewards.size());
      if (at < gift.rewards.size()) showReward(cell, gift.rewards[at]);
    }
  }

 private:
  void onInitUIComplete() override {
    onTap("lingqu_btn", [this] { ui_chengzhang_getlevelgift_net(level_); });
  }

  void showReward(const std::string& cell, const model::Reward& reward) {
    const model::ItemLib& items = model::ItemLib::getInstance();
    const bool currency = reward.kind == "coin" || reward.kind == "money";
    const std::string count = std::to_string(reward.count);
    // Currency puts amount and name together in the name field and clears the count; an item shows
    // its name and, apart from it, a count such as "x3".
    write("name_text" + cell,
          currency ? count + Language::getstr("info_" + reward.kind) : items.id2name(reward.id));
    write("count_text" + cell, currency ? "" : "x" + count);

    display::Image& picture = *ui<display::Image>("picture" + cell);
    picture.setTexture(!currency               ? ui::itemPicture(items.getItem(reward.id).get())
                       : reward.kind == "coin" ? ui::picture("huodong_coin")
                                               : ui::picture("huodong_money"));
    const double size = currency ? 100 : 80;
    // Centres the picture: in a box 120 wide, a picture of 80 gets an inset of 20. The same inset
    // serves for the height, which takes the box to be square.
    const double inset = (ui<ui::BrelPanel>("box" + cell)->area().width - size) / 2;
    picture.resize(size, size);
    picture.moveTo(inset, inset);
  }

  std::int32_t level_ = 0;
};

// The gift of every fifth level. The server's list says which are claimed.
class QVChengzhangWindow final : public activities::ActivityDialog {
 public:
  QVChengzhangWindow() : ActivityDialog({"chengzhang_title"}) { loadUIXml(); }

  // Empty because the list arrives with UI_GETLEVELGIFTLIST; the window's row still lists a
  // setData step.
  void setData() {}

 private:
  void onInitUIComplete() override {
    scene("heavenly_stair");
    setTexts({{"dengji_static_text", "chengzhang_dengji"},
              {"jiangli_static_text", "chengzhang_jiangli"},
              {"beizhu_static_text", "chengzhang_beizhu"}});
    // The reply's `index` is the gift's level, the same number that the row sent.
    addListener(UI_CHENGZHANG_GETLEVELGIFT,
                [this](const net::Reply& reply) { markClaimed(reply.integer("index")); });
    ui::hiddenUntil(*this, UI_GETLEVELGIFTLIST,
                    [this](const net::Reply& reply) { refresh(reply.text("is")); },
                    {.ask = ui_getlevelgiftlist, .givesUp = true});
  }

  void refresh(const std::string& claimedLevels) {
    const auto claimed = core::split(claimedLevels, ',');
    const model::LevelGiftLib& table = model::LevelGiftLib::getInstance();
    std::vector<ListedGift> gifts;
    // Gifts are looked up by level, not by place: place 3 asks for level 15. A level without a
    // gift is skipped, and the search ends at the table's count times five.
    for (std::int32_t place = 1; place <= table.count(); ++place) {
      const model::LevelGift* gift = table.getData(place * LEVELS_A_GIFT);
      if (!gift) continue;
      // Claimed is tested before the level. At level 12 with "5" claimed, gift 5 is claimed, 10 is
      // open and 15 is locked. Whole entries are compared, so "5" doesn't mark 15.
      const ListedGift::State state = std::ranges::count(claimed, std::to_string(gift->id)) > 0
                                          ? ListedGift::Claimed
                                      : actions::info().level < gift->id ? ListedGift::Locked
                                                                         : ListedGift::Claimable;
      gifts.push_back({gift->id, model::readRewards(gift->getitems), state});
    }
    gifts_.show(std::move(gifts));
  }

  void markClaimed(std::int32_t level) {
    // Works on a copy of the records and hands it back through show, which draws the new state. A
    // level that isn't listed changes no record.
    std::vector<ListedGift> gifts = gifts_.records();
    for (ListedGift& gift : gifts)
      if (gift.level == level) gift.state = ListedGift::Claimed;
    gifts_.show(std::move(gifts));
  }

  ui::RowList<QVChengzhangItem, ListedGift> gifts_{*this, "item_list_bg"};
};

using namespace frame::steps;
const frame::Windows levelGiftRows{[](frame::WindowTable& table) {
  table.reuse<QVChengzhangWindow>("qvchengzhangwin").once(add).then(name, setData);
}};

}  // namespace
}  // namespace welfare
