/*
 * Draws the monthly sign-in as a grid of thirty day tiles with one button to sign. The tiles are
 * filled once, from the sign table and the player's count of signed days. The button sends the
 * command, and the event of its success seals the next tile. The number of sealed tiles is kept in
 * the window, which compares each tile's place with it. The window's row has no show step, since
 * the window shows itself once its picture has settled.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/generals/commands.h"
#include "features/welfare/commands.h"
#include "frame/window_table.h"
#include "model/welfare.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/framed_picture.h"
#include "ui/item_window.h"

namespace welfare {
namespace {

using namespace std::chrono_literals;
using actions::info;
using core::Language;

constexpr int DAYS = 30, DAYS_ACROSS = 5;
constexpr int GIFT_PACK = 24;  // an item's `effect`

// One day of the calendar: its number, its reward, its VIP corner, and the seal once it is signed.
class IconQVqiandaoitem final : public ui::GameItemWindow {
 public:
  IconQVqiandaoitem() { loadUIXml(); }

  void setData(const model::SignData& day, bool isSigned) {
    const auto item = model::ItemLib::getInstance().getItem(day.itemid);
    write("day_text", Language::getstr("sign_day", {{"num", day.id}}));
    write("vip_text", "V" + std::to_string(day.viplv));
    ui("vip_corner")->setVisible(day.viplv > 0);
    ui("item_image")->setVisible(item != nullptr);
    showSigned(isSigned);
    // An unknown item leaves the tile without picture, name and tap. The number, the VIP corner
    // and the seal are set above, so they appear in any case.
    if (!item) return;
    ui<display::Image>("item_image")->setTexture(ui::itemPicture(item.get()));
    write("name_text", item->title);
    // The closure copies the day, because the reference may belong to a temporary that addTiles
    // makes for a day without a row.
    if (item->effect == GIFT_PACK) onTap(*this, [this, day] { listContents(day.itemid); });
  }

  void showSigned(bool isSigned) {
    ui("stamp")->setVisible(isSigned);
    ui("item_image")->setAlpha(isSigned ? 0.45 : 1);
  }

  // The seal comes down on the day.
  void stamp() {
    // Sets the final look first; the seal alone then goes back to 2.2 times its size and
    // transparent, and shrinks into place.
    showSigned(true);
    DisplayObject& seal = *ui("stamp");
    seal.setScale(2.2);
    seal.setAlpha(0);
    tween(220ms, display::curves::easeIn).scaleTo(seal, 1).fadeTo(seal, 1);
  }

 private:
  void onInitUIComplete() override {
    DisplayObject& seal = *ui("stamp");
    seal.setTouchable(false);
    // The seal must shrink towards its centre, so the pivot goes there. Moving it by the same half
    // size keeps it where the layout put it: 80 wide at x 10, it gets pivot 40 and x 50.
    seal.setPivot(seal.width() / 2, seal.height() / 2);
    seal.moveTo(seal.x() + seal.width() / 2, seal.y() + seal.height() / 2);
  }

  void listContents(std::int32_t pack) const {
    // The tile's position is relative to its parent, so the parent's is added to place the
    // contents beside the tile.
    core::openWindow("qvwujiangskillinfowin",
                     generals::InfoRequest{.typa = generals::InfoRequest::GIFT_PACK,
                                           .itemid = pack,
                                           .x = parent()->x() + x(),
                                           .y = parent()->y() + y()});
  }
};

// The monthly sign-in. It stays invisible until its picture has come, or has failed.
class QVQiandaoWin final : public ui::GameNewWindow {
 public:
  QVQiandaoWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"note_text", "qv_ac_994"}});
    showButton();
    afterReplies([this] {
      if (info().daysign != 1) showButton();  // a new day may have begun
    });
    // The tiles must exist before the listener for UI_S_SIGN is added, as stampToday indexes all
    // thirty of them.
    addTiles();
    setVisible(!almanac_.pending());

    onTap("close_btn", [this] { hide(); });
    onTap("qiandao_btn", sign);
    addListener(almanac_.settled, [this] { show(); });
    addListener(UI_S_SIGN, [this] { stampToday(); });
  }

  void showButton() {
    const bool signedToday = info().daysign == 1;
    write("qiandao_btn", Language::getstr(signedToday ? "qv_ac_995" : "qv_ac_212"));
    ui<ui::BrelNewButton>("qiandao_btn")->enabledEx(!signedToday);
  }

  void addTiles() {
    for (int at = 0; at < DAYS; ++at) {
      const model::SignData* day = model::SignList::getInstance().getById(at + 1);
      auto& tile = ui<ui::BrelPanel>("rootWin")->add<IconQVqiandaoitem>();
      tile.setName("day");
      // Place 7, the eighth day, falls in column 2 of row 1: x = 123 + 326 = 449, y = 246 + 183 =
      // 429.
      tile.moveTo(123 + 163 * (at % DAYS_ACROSS), 246 + 183 * (at / DAYS_ACROSS));
      tile.setData(day ? *day : model::SignData{.id = at + 1}, at < stamped_);
      tiles_.push_back(&tile);
    }
  }

  // A player whose VIP level is too low for the day's double pay is told so first.
  static void sign() {
    // signcount counts the days already signed, so the day to be signed is the one after it.
    const model::SignData* day = model::SignList::getInstance().getById(info().signcount + 1);
    // The command goes out at once unless the warning applies: VIP 2 on a day that asks for VIP 3
    // is warned, VIP 3 is not. In the warning, ui_s_sign_net is handed over as the action to
    // confirm.
    if (!day || info().daysign == 1 || info().vip >= day->viplv) return ui_s_sign_net();
    const std::string warning =
        Language::getstr("qv_ac_210") + "\n\n" + Language::getstr("qv_ac_211");
    core::alertWindowTitle(Language::getstr("qv_ac_212"),
                           core::fillIn(warning, {{"num", day->viplv}}), ui_s_sign_net, false, {},
                           Language::getstr("qv_ac_214"));
  }

  // takeSignIn has stored the new signcount before this event comes. From 30 sealed tiles and a
  // new count of 1, one seal remains; the lower bound of 1 keeps the index below from becoming -1.
  void stampToday() {
    // After the last day, the server's count says where the new calendar stands.
    stamped_ = stamped_ < DAYS ? stamped_ + 1 : std::clamp(info().signcount, 1, DAYS);
    // Every tile is set again, since a new calendar has to lose its old seals.
    for (int at = 0; at < DAYS; ++at) tiles_[at]->showSigned(at < stamped_);
    tiles_[stamped_ - 1]->stamp();
  }

  ui::Backdrop almanac_{*this, "rootWin", "qiaodaoBg", "png", ""};
  std::vector<IconQVqiandaoitem*> tiles_;
  int stamped_ = std::clamp(info().signcount, 0, DAYS);
};

using namespace frame::steps;
const frame::Windows calendarRows{[](frame::WindowTable& table) {
  table.reuse<QVQiandaoWin>("qiandaowin").once(add).then(name);
}};

}  // namespace
}  // namespace welfare
