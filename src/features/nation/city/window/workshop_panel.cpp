/*
 * Offers one piece at a time, which can be exchanged for another or forged for silver and iron.
 * take() stores each offer with the numbers of refreshes and forged pieces, showOffer() draws it,
 * and filled tells the window. After a forging the offer is emptied and the countdown wait_ asks
 * for the next. Once the day's pieces are made, the same countdown runs until more may be forged.
 */
#include "features/nation/city/window/workshop_panel.h"

#include <algorithm>

#include "core/events.h"
#include "core/language.h"
#include "features/nation/city/commands.h"
#include "features/nation/city/rules.h"
#include "ui/blocks/hidden_until.h"

namespace nation {
namespace {

constexpr std::int32_t FREE_REFRESHES = 3, REFRESH_GOLD = 20, PIECES_A_DAY = 3;
constexpr std::int32_t FORGING_SILVER = 20000, METEOR_IRON = 21107, FORGING_IRON = 50;

// The text for a number that counts from 1; empty for one beyond the keys.
std::string numberedText(std::initializer_list<std::string_view> keys, double number) {
  // With four keys, 2 gives the second text and 5 gives none, so a number beyond the list can't
  // read past its end.
  if (number < 1 || number > static_cast<double>(keys.size())) return "";
  return core::Language::getstr(keys.begin()[core::toInteger(number) - 1]);
}

}  // namespace

WorkshopPanel::WorkshopPanel(ui::Window& owner) : Block(owner) {
  owner.whenBuilt([this] { bind(); });
}

void WorkshopPanel::bind() {
  owner_.setTexts({{"btn_gf_shuaxin", "qv_ty_btsx"},
                   {"btn_gf_dazao", "qv_ty_btdz"},
                   {"textarea_117", "qv_ty_xh"},
                   {"text_gf_static", "qv_ty_djs"}});
  owner_.write("text_gf_iron", "x" + std::to_string(FORGING_IRON));
  owner_.write("text_gf_coin", "x" + std::to_string(FORGING_SILVER));
  owner_.ui<display::Image>("image_iron")->setTexture(ui::picture("item", "10109"));
  owner_.ui("image_iron")->resize(98, 98);

  owner_.onTap("btn_gf_shuaxin", [this] {
    const auto refresh = [] { ui_ty_zb_make_net(1); };
    // With 0, 1 or 2 refreshes behind him he gets the next at once. From the third on, he is asked
    // first whether he agrees to the gold.
    if (refreshes_ < FREE_REFRESHES) return refresh();
    core::alertWindowTitle("", core::Language::getstr("qv_ty_tsxyyb", {{"num", REFRESH_GOLD}}),
                           owner_.whileLiving(refresh), true);
  });
  owner_.onTap("btn_gf_dazao", [this] { forge(); });
  owner_.addListener(UI_TY_ZB_MAKE, [this](const net::Reply& reply) { take(reply); });
  owner_.addListener(PIECE_FORGED, [this] {
    if (!ready()) return;
    // An empty item makes showOffer() hide the forged piece and disable the button, so the same
    // offer can't be forged twice.
    offer_ = std::make_shared<model::PackItemDataQV>();
    showOffer();
    asksAgain_ = true;
    wait_.start(0, ui::Countdown::AtZero::Ends);  // until the next offer has come
  });
  wait_.askAtEnd([this] {
    showWait(false);
    // The first request after a day's wait tells of a refusal, while repeats are silent. After a
    // forging asksAgain_ is already true, so even the first is silent. take() clears it.
    ui_ty_zb_make_net(0, std::exchange(asksAgain_, true) ? Refusal::Silent : Refusal::Told);
  });
}

// An offer already held is kept, so a return to the tab sends no request and leaves `asked`
// uncalled.
void WorkshopPanel::open(std::function<void(bool succeeded)> asked) {
  if (!ready()) ui::coverWhile([] { ui_ty_zb_make_net(0); }, std::move(asked));
}

void WorkshopPanel::take(const net::Reply& reply) {
  offer_ = std::make_shared<model::PackItemDataQV>();
  offer_->setData(reply.object("zb"));
  asksAgain_ = false;
  refreshes_ = reply.integer("refnum");
  forged_ = reply.integer("_num");
  showOffer();
  owner_.write(
      "text_gf_leftnum",
      core::Language::getstr("qv_ty_jrmfsx", {{"num", std::max(0, FREE_REFRESHES - refreshes_)}}));
  // After the third piece the wait is 86400 seconds from lasttime: 80000 gone leave 6400. With
  // fewer pieces there is no wait, and the clock hides.
  wait_.start(forged_ == PIECES_A_DAY ? restOfWait(86400, reply.real("lasttime")) : 0);
  showWait(wait_.left() > 0);
  filled();
}

void WorkshopPanel::showOffer() {
  const auto& item = offer_->spdata;
  // Nobody pays for what he can't see, such as a piece that only a newer server knows, or the next
  // one before it has come.
  for (const char* id : {"panel_zbbg", "text_zbname", "text_zbefect", "text_zblev", "text_zd1"})
    owner_.ui(id)->setVisible(item != nullptr);
  owner_.ui<ui::BrelNewButton>("btn_gf_dazao")->enabledEx(item != nullptr);
  if (!item) return;
  ui::BrelPanel& host = *owner_.ui<ui::BrelPanel>("panel_zbbg");
  // Each offer gets a new tile, so the earlier one goes first, or they would pile up in the panel.
  if (tile_) tile_->dispose();
  tile_ = &host.add<ui::IconQVpackitem>(ui::IconQVpackitem::GLOWING, host.area().width,
                                        host.area().height);
  tile_->setData(offer_);

  const std::string offer = std::to_string(offer_->id);
  owner_.ui<ui::BrelNewButton>("btn_gf_dazao")->actsOn(offer);
  owner_.ui<ui::BrelNewButton>("btn_gf_shuaxin")->setSubject(offer);
  owner_.write("text_zbname", item->title);
  owner_.write("text_zbefect",
               numberedText({"qv_ty_tk", "qv_ty_wq", "qv_ty_sp", "qv_ty_bs"}, item->position));
  owner_.write(
      "text_zblev",
      numberedText({"qv_ty_dj", "qv_ty_cj", "qv_ty_bj", "qv_ty_aj", "qv_ty_sj"}, item->type));
  owner_.write("text_zd1", core::Language::L["text_zd_" + std::to_string(offer_->zd)] + "+" +
                               std::to_string(offer_->zdv));
}

// The clock and its label show and hide together.
void WorkshopPanel::showWait(bool shown) {
  for (const char* id : {"text_gf_time", "text_gf_static"}) owner_.ui(id)->setVisible(shown);
}

// A forged_ of 3 bars a fourth piece until take() brings a lower number. The command names the
// offer on show by its id.
void WorkshopPanel::forge() {
  if (ready() && ui::met({ui::need(forged_ != PIECES_A_DAY, "qv_ty_djshs"),
                          ui::silver(FORGING_SILVER, "qv_ty_jbbu2"),
                          ui::items(METEOR_IRON, FORGING_IRON, "qv_ty_wpbz")}))
    ui_ty_zb_makeok_net(offer_->id);
}

}  // namespace nation
