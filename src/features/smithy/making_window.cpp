/*
 * Shows the piece that the server offers to make, and lets the player swap it for another or have
 * it made. Every reply to the offer command replaces `offer_` and redraws the piece, the texts and
 * the number of free refreshes. Both buttons work from `offer_`: while it is null, a tap on either
 * just fetches the offer again, without a question or a cost. A finished making clears `offer_`
 * and fetches the next one, which closes the circle.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/smithy/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/pack_icon.h"
#include "ui/blocks/titled_dialog.h"

namespace smithy {
namespace {

using core::Language;

constexpr std::int32_t FREE_REFRESHES = 2, REFRESH_GOLD = 20;
constexpr double MAKING_VALUE = 700;  // the value that is checked, whatever cost the offer names

// Shows the piece that the server offers to make of smelt value.
class QVZhuangbeiDazaoWindow final : public ui::TitledDialog {
 public:
  QVZhuangbeiDazaoWindow() : TitledDialog("Atitle_dazaozhbei") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_static_dazao", "dazao_kedazaozb"},
              {"text_name", "dazao_name"},
              {"text_static_pinfen", "dazao_zbpingfen"},
              {"btn_sx", "dazao_shuaxin"},
              {"btn_dz", "dazao_dz"}});
    write("text_static_cishu", Language::getstr("dazao_mianfeicishu") + ":");
    write("text_static_need", Language::getstr("dazao_rongliansuoxu") + ":");
    onTap("btn_sx", [this] { askForAnother(); });
    onTap("btn_dz", [this] { make(); });

    addListener(UI_S_ZB_MAKEOK, [this] {
      // Cleared before the request, so that until the reply comes a second tap can't send the id
      // of a piece that is already made.
      offer_.reset();
      fetchOffer();
    });
    ui::hiddenUntil(*this, UI_S_ZB_MAKE, [this](const net::Reply& reply) { showOffer(reply); },
                    {.ask = fetchOffer, .givesUp = true});
  }

  static void fetchOffer() { ui_s_zb_make_net(0); }

  void showOffer(const net::Reply& reply) {
    // Must be read before the next line fills `offer_`. It tells a reply that replaces an offer on
    // show from the first one or one after a making.
    const bool askedForAnother = offer_ != nullptr;
    // A new object for each reply, not the old one filled again: the question in `askForAnother`
    // knows a new offer by its pointer.
    offer_ = std::make_shared<model::PackItemDataQV>();
    offer_->setData(core::Fields(reply.json("zb")));
    // Nobody pays for what he can't see, such as a piece that only a newer server knows.
    const bool known = offer_->spdata != nullptr;
    // `showPiece` reads through `spdata`, so it mustn't run for an unknown piece. The making
    // button is then disabled, but the other still lets him ask for a different piece.
    if (known) showPiece(offer_);
    for (const char* id : {"icon_bg", "text_typa", "panel_6"}) ui(id)->setVisible(known);
    ui<ui::BrelNewButton>("btn_dz")->enabledEx(known);
    const std::string piece = platform::writeJson(reply.json("zb"));
    ui<ui::BrelNewButton>("btn_dz")->actsOn(piece);
    auto& another = *ui<ui::BrelNewButton>("btn_sx");
    askedForAnother ? another.setSubject(piece) : another.actsOn(piece);

    // With `refnum` at 1 there is 2 - 1 = 1 left. A count beyond the free ones, such as 5, would
    // give -3 and is held at 0, from where on gold is asked for.
    freeRefreshes_ = std::max(FREE_REFRESHES - reply.integer("refnum"), 0);
    write("text_sxnum", std::to_string(freeRefreshes_));
    write("text_rlz", reply.text("needrlz") + "（" + Language::getstr("qv_ac_410") +
                          core::toText(actions::info().ronglian) + ")");
  }

  void showPiece(const model::PackItemLibQV::Row& piece) {
    ui::BrelPanel& place = *ui<ui::BrelPanel>("icon_bg");
    // Without this, each new offer would lay one more icon over the earlier ones in the same
    // panel.
    if (icon_) icon_->dispose();
    icon_ = &place.add<ui::IconQVpackitem>(ui::IconQVpackitem::GLOWING, place.area().width,
                                           place.area().height);
    icon_->setData(piece);

    write("text_typa", Language::getstr("pack_pos_" + std::to_string(piece->spdata->position)));
    write("text_name", "Lv." + std::to_string(piece->level) + piece->spdata->title);
    write("text_static_pinfen", Language::getstr("qvui_pingfen"));
    write("text_pingfen", std::to_string(piece->sxid > 0 ? piece->NewScore() : piece->score));
    showAttribute("text_info_1", piece->zd, piece->zdv);
    showAttribute("text_info_2", piece->zd1, piece->zdv1);
    showAttribute("text_info_3", piece->zd2, piece->zdv2);
    showAttribute("text_info_4", piece->zd3, piece->zdv3);
    showAttribute("text_info_5", piece->zd4, piece->zdv4);
  }

  void showAttribute(std::string_view line, std::int32_t attribute, std::int32_t value) {
    // Pieces differ in how many attributes they have. An unused line is hidden, since it may still
    // hold the text of the piece before.
    ui(line)->setVisible(attribute > 0);
    if (attribute > 0)
      write(line,
            Language::getstr("text_zd_" + std::to_string(attribute)) + "+" + std::to_string(value));
  }

  // Another offer takes the place of this one, which is lost. One that he hasn't seen stays.
  void askForAnother() {
    if (!offer_) return fetchOffer();
    if (freeRefreshes_ > 0) return ui_s_zb_make_net(1);
    // `seen` is a shared copy, which keeps the asked piece alive. A later offer therefore can't
    // get the same address and pass for it.
    const auto question = [this, seen = offer_] {
      return offer_ == seen ? Language::getstr("qv_ac_251") : "";
    };
    ui::confirm(*this, {.titleKey = "",
                        .text = question,
                        .needsAfterOk = [] { return std::vector{ui::gold(REFRESH_GOLD)}; },
                        .send = [] { ui_s_zb_make_net(1); }});
  }

  void make() const {
    if (!offer_) return fetchOffer();
    // Exactly 700 is enough. The command carries nothing but the piece's id.
    if (ui::met({ui::need(actions::info().ronglian >= MAKING_VALUE, "qv_ac_252")}))
      ui_s_zb_makeok_net(offer_->id);
  }

  model::PackItemLibQV::Row offer_;  // null from a making until the next one is shown
  std::int32_t freeRefreshes_ = 0;
  // Null until the first known piece is shown.
  ui::IconQVpackitem* icon_ = nullptr;
  ui::Backdrop scene_{*this, "scene", "smithy_niche", "jpg"};
};

using namespace frame::steps;
const frame::Windows makingRows{[](frame::WindowTable& table) {
  table.reuse<QVZhuangbeiDazaoWindow>("qvzbdazaowin").once(add).then(name);
}};

}  // namespace
}  // namespace smithy
