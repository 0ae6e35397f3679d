/*
 * Shows a gold or silver chest with its key, the player's stock of both and a strip of possible
 * rewards, and sends the command that opens it. setData() picks one of two constant descriptions
 * by the item id, and the pictures, messages and command number follow from that choice. The
 * dialog subtracts nothing itself: when the reply to box_open() has been applied,
 * UPDATE_BAOXIANG_INFO makes it count the bag again.
 */
#include <array>

#include "actions/steps.h"
#include "core/language.h"
#include "display/scroller.h"
#include "features/bag/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/single_line.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace bag {
namespace {

// Holds everything in which the two chests differ, so that the dialog needs no branches beyond
// picking a description. Both descriptions are constants that outlive the dialog, which is why it
// can keep a bare pointer to one.
struct Chest {
  std::int32_t chest, key;  // their item ids
  std::int32_t t;           // what the command calls this chest
  const char *chestPicture, *keyPicture, *namePicture, *keyIcon, *stand, *seams;
  const char *noKeyText, *noChestText;
  std::array<const char*, 10> previews;  // "item:count"; the item "money" is silver
};

constexpr Chest GOLD_CHEST{
    .chest = 21122,
    .key = 21124,
    .t = 1,
    .chestPicture = "12125",
    .keyPicture = "12127",
    .namePicture = "baoxiang_jin",
    .keyIcon = "baoxiang_jinys",
    .stand = "baoxiang_stand_jin",
    .seams = "baoxiang_seams_jin",
    .noKeyText = "qv_ac_343",
    .noChestText = "qv_ac_342",
    .previews = {"money:15w", "21102:1", "21101:2", "50004:5", "money:30w", "21117:1", "21116:1",
                 "21124:1", "21107:500", "21107:1000"}};
constexpr Chest SILVER_CHEST{.chest = 21123,
                             .key = 21125,
                             .t = 2,
                             .chestPicture = "12126",
                             .keyPicture = "12128",
                             .namePicture = "baoxiang_yin",
                             .keyIcon = "baoxiang_yinys",
                             .stand = "baoxiang_stand_yin",
                             .seams = "baoxiang_seams_yin",
                             .noKeyText = "qv_ac_345",
                             .noChestText = "qv_ac_344",
                             .previews = {"money:10w", "money:5w", "21101:1", "21100:2", "21104:50",
                                          "21116:1", "21105:5", "21125:1", "50003:3", "50003:5"}};

// One of the rewards that a chest may hold.
class IconQvbaoxiangitem final : public ui::GameItemWindow {
 public:
  // A cell is 130 wide, so this leaves 10 between neighbours. Ten cells start at 0, 140 and so on
  // up to 1260, far beyond the 480 that the strip shows at once.
  static constexpr double PITCH = 140;

  // "21101:2" gives the item 21101 with the label 2, and "money:15w" gives the coin with the label
  // 15w. The part after the colon is shown as text and not turned into a number, but it must be
  // there, since fields[1] is read without a test.
  void setdate(std::string_view entry) {
    const auto fields = core::split(entry, ':');
    const bool silver = fields[0] == "money";
    const auto item = model::ItemLib::getInstance().getItem(fields[0]);

    add<ui::BrelPanel>("input_bg", 130, 130);
    auto& frame = add<ui::FramedPicture>(120, 120, 30);
    frame.show("AframeBoxItem",
               silver ? ui::picture("nui_icon_coin") : ui::itemPicture(item.get()));
    frame.moveTo(5, 5);
    ui::addSingleLine(*this, {0, 132, 130, 38}, 26, 0x5D270C,
                      silver ? core::Language::getstr("qv_ac_531")
                             : model::ItemLib::getInstance().id2name(core::toReal(fields[0])));
    ui::addSingleLine(*this, {10, 88, 106, 32}, 24, display::WHITE, fields[1],
                      display::HAlign::Right)
        .setRim({0x1A0D08, 3, 3});
  }
};

// Shows a chest with what it may hold, and opens one for a key at each tap.
class QvbaoxiangAlert final : public ui::TitledDialog {
 public:
  QvbaoxiangAlert() : TitledDialog("Atitle_baoxiang", "close_btn", "AframeTilteGree") {
    loadUIXml();
  }

  // Any other item than the two chests looks like the silver one, but holds nothing.
  void setData(const model::PackItemLibQV::Row& row) {
    // An empty row gives the id 0, which matches neither chest. The dialog then has the silver
    // pictures, no previews and a button that sends nothing.
    itemid_ = row ? row->itemid : 0;
    chest_ = itemid_ == GOLD_CHEST.chest ? &GOLD_CHEST : &SILVER_CHEST;
    showPictures();
    if (isChest()) showPreviews();
    count();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"static_jiangli_text", "bx_suijijiangli"},
              {"textgonggao", "bx_info"},
              {"static_shuoming_text", "bx_shuoming"},
              {"btn_buy", "bx_goumaiyaoshi"},
              {"btn_dakai", "bx_dakaibaoxiang"}});
    onTap("btn_buy", [] { core::openWindow("qvtyzhangongwin"); });
    onTap("btn_dakai", [this] { open(); });
    addListener(UPDATE_BAOXIANG_INFO, [this] { count(); });
  }

  // Needed because chest_ alone cannot tell a silver chest from another item that borrows its
  // look.
  bool isChest() const { return itemid_ == chest_->chest; }

  void showPictures() {
    const auto put = [this](const char* id, display::Texture picture) {
      ui<display::Image>(id)->setTexture(std::move(picture));
    };
    put("stand", ui::picture(chest_->stand));
    put("baoxiang_icon_bg", ui::picture("item", chest_->chestPicture));
    put("seams", ui::picture(chest_->seams));
    put("baoxiang_name_bg", ui::picture(chest_->namePicture));
    put("yaoshi_icon", ui::picture(chest_->keyIcon));
    put("baoxiang_item_bg", ui::picture("item", chest_->chestPicture));
    put("yaoshi_item_bg", ui::picture("item", chest_->keyPicture));
  }

  // Adds a strip without removing an earlier one, so it expects to run once in the life of a
  // dialog.
  void showPreviews() {
    ui::BrelPanel& panel = *ui<ui::BrelPanel>("container");
    auto& strip =
        panel.add<display::Scroller>(480, panel.area().height, display::Scroller::Way::Horizontal);
    double x = 0;
    for (const char* entry : chest_->previews) {
      auto& cell = strip.content().add<IconQvbaoxiangitem>();
      cell.setdate(entry);
      cell.setX(x);
      x += IconQvbaoxiangitem::PITCH;
    }
  }

  void count() {
    const std::string held = core::Language::getstr("qv_ac_346");
    // The number of keys is kept as well as shown, because open() tests the kept value.
    keys_ = actions::getMe().getPackCount(chest_->key);
    write("yaoshinum", held + std::to_string(keys_));
    write("baoxiangnum", held + std::to_string(actions::getMe().getPackCount(itemid_)));
  }

  void open() const {
    // For any other item the chain stops at isChest(), without a message. A missing key and a
    // missing chest each have their own text, and the command gets 1 for gold or 2 for silver.
    if (isChest() && ui::met({ui::need(keys_ > 0, chest_->noKeyText),
                              ui::items(itemid_, 1, chest_->noChestText)}))
      box_open(chest_->t);
  }

  // Points at a real description even before setData(), so the methods need no test for null.
  const Chest* chest_ = &SILVER_CHEST;
  std::int32_t itemid_ = 0, keys_ = 0;
};

using namespace frame::steps;
const frame::Windows chestRows{[](frame::WindowTable& table) {
  table.recreate<QvbaoxiangAlert>("baoxiangAlert").then(add, setData, name, show);
}};

}  // namespace
}  // namespace bag
