/*
 * A dialog in which the player picks a soul stone from the bag and puts it into the token that the
 * dialog was opened with. A choice runs from a tile of the list through choose() to inject(),
 * which checks the conditions here and then sends the command. The reply's event closes the
 * circle: it clears the used choice and redraws the ring, the price, the chances and the list.
 */
#include <algorithm>

#include "core/language.h"
#include "features/market/commands.h"
#include "features/token/parts.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/stack_tile.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/game_area.h"

namespace token {
namespace {

constexpr std::int32_t SOUL_STONE = 9;  // the `effect` of its definition

// The terms depend on the number of stones that the token holds.
struct InjectionTerms {
  int newPlace;  // the chance in percent; otherwise the stone takes another's place
  int price;     // in silver
};
// The index is the number of stones already held. With 3, a further stone costs 50,000 and has a
// chance of 25 percent to get a new place. The eighth entry, index 7, is for a full ring, where
// another stone is bound to be replaced.
constexpr InjectionTerms INJECTION_TERMS[] = {{100, 30'000}, {100, 30'000}, {33, 30'000},
                                              {25, 50'000},  {20, 80'000},  {15, 150'000},
                                              {10, 200'000}, {0, 250'000}};

// The first four digits of a stone's id are its kind, in which the higher id is the better stone.
bool matchesOrBeats(std::int32_t held, std::int32_t stone) {
  // With a held 210305 and a stone 210302, both kinds read "2103" and 305 beats 302, so the result
  // is true. An equal id counts as well, which rules out a duplicate.
  return std::to_string(held).substr(0, 4) == std::to_string(stone).substr(0, 4) && held >= stone;
}

struct StoneTile final : ui::StackTile {
  StoneTile() : StackTile(ui::IconQVpackitem::TITLED, 220, 0x000000) {}
};

// Puts a soul stone of the bag into a token.
class Qvzhurulonghun final : public ui::TitledDialog {
 public:
  Qvzhurulonghun() : TitledDialog("Atitle_zhurulonghun") { loadUIXml(); }

  void setData(const TokenView& view) {
    token_ = view.data;
    showToken();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_30", "qv_xiaohao"},
              {"btn_zhuru", "longhun_zhurubtn"},
              {"button_shuoming", "qv_ac_895"},
              {"button_longhun", "longhun_shangdian"}});
    constexpr std::size_t ABOVE_THE_BACKGROUND = 1;
    ui<ui::BrelPanel>("panel_bg")
        ->add(std::make_unique<display::Image>(ui::picture("AframeBoxduanzao", "AframeBoxduanzao")),
              ABOVE_THE_BACKGROUND);
    ring_.addDragon(489, 461);
    onTap("btn_zhuru", [this] { inject(); });
    onTap("button_shuoming", [] { core::openWindow("longhunzhurushuoming"); });
    onTap("button_longhun", [this] {
      market::getshichangjiaoyiData1();
      // The token's panel closes too, as it would otherwise stay open over the market.
      core::send(CLOSE_LONGHUN_ZB);
      hide();
    });
    list_.onRows<StoneTile::Picked>(&StoneTile::picked,
                                    [this](const Row& stone) { choose(stone); });
    addListener(UI_S_TOKEN_INJ, [this](const net::Reply&, std::int32_t stone) {
      // Another stone picked while the command was under way stays chosen.
      if (chosen_ && chosen_->itemid == stone) choose(nullptr);
      showToken();
      showStones();
    });
    choose(nullptr);
    showStones();
    growList();
  }

  // The stones get one more row where the screen has room for it.
  void growList() {
    constexpr double ROW = 250, MARGINS = 180;
    // For a game area of 1900 and a window of 1600, the spare height is 1900 - 1600 - 180 = 120,
    // so the window grows by 120 and the foot moves down by as much. A negative value is clamped
    // to 0, and a large one to a single row of 250.
    const double spare =
        ui::gameArea().height - ui<ui::BrelPanel>("rootWin")->area().height - MARGINS;
    const double more = std::clamp(spare, 0.0, ROW);
    for (const char* id : {"rootWin", "context_bg"}) ui<ui::BrelPanel>(id)->lengthen(more);
    ui("foot")->setY(ui("foot")->y() + more);
  }

  const InjectionTerms& terms() const {
    // The ring has seven places, so seven stones reach the last entry. The limit keeps a longer
    // list on that entry instead of reading past the table.
    return INJECTION_TERMS[std::min(stonesOf(*token_).size(), std::size(INJECTION_TERMS) - 1)];
  }

  void showToken() {
    // There may be no token yet: setToken calls setData() only when the request holds a valid one.
    if (!token_) return;
    const auto chance = [](std::string_view key, int percent) {
      return core::Language::getstr(key, {{"num", std::to_string(percent) + "%"}});
    };
    ring_.show(*token_);
    write("text_money", "x" + std::to_string(terms().price));
    write("text_shengcheng", chance("qv_ac_718", terms().newPlace));
    // The two chances make up 100: 33 for a new place leaves 67 for replacing a stone.
    write("text_fugai", chance("qv_ac_719", 100 - terms().newPlace));
  }

  void showStones() { list_.show(ui::stacksOfKind(SOUL_STONE)); }

  void choose(const Row& stone) {
    chosen_ = stone;
    // Place 0 is "button_0", which lies outside the ring, whose places start at 1. A null stone
    // clears its picture and hides its nameplate.
    showStone(*this, 0, stone ? stone->spdata.get() : nullptr, 180);
  }

  void inject() {
    // The missing stone has to be refused on its own and first, because the next lines read from
    // chosen_.
    if (!token_ || !ui::met({ui::need(chosen_ != nullptr, "qv_ac_720")})) return;
    const std::int32_t stone = chosen_->itemid;
    ui::Need price = ui::silver(terms().price, "qv_ac_230");
    // The sum depends on the number of stones held, so it is added to the refusal here.
    price.refusal += std::to_string(terms().price);
    // One held stone of the same kind that is as good or better is enough to refuse the new one.
    // Stones of other kinds have no say.
    const bool improves = std::ranges::none_of(
        stonesOf(*token_), [stone](std::int32_t held) { return matchesOrBeats(held, stone); });
    if (ui::met({price, ui::need(improves, "qv_ac_721")})) ui_s_token_inj_net(stone, token_->id);
  }

  StoneRing ring_{*this, "zhurulonghun"};
  ui::RowList<StoneTile, Row> list_{*this, "context_bg", "longhun_no_stones", {.gap = 0}};
  Row token_, chosen_;
};

class QvlonghunzhurushuomingAlert final : public ui::TitledDialog {
 public:
  QvlonghunzhurushuomingAlert() : TitledDialog("Atitle_shuoming") { loadUIXml(); }
};

using namespace frame::steps;
const frame::Windows injectionRows{[](frame::WindowTable& table) {
  table.reuse<Qvzhurulonghun>("zhurulonghun").once(add).then(name, setToken, show);
  table.reuse<QvlonghunzhurushuomingAlert>("longhunzhurushuoming").once(add).then(name, show);
}};

}  // namespace
}  // namespace token
