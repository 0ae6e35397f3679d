/*
 * Holds the two windows in which a player prepares the next adventure: one changes fate for gold,
 * the other raises the two luck values with pills or gold. Both start from the `Fortune` they are
 * opened with and then follow STATE_CAME and LUCK_RAISED, so they stay right while open. A tap
 * checks the means first and then sends a command; the figures change only when the reply comes
 * back as an event.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/adventure/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/item_slot.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"

namespace adventure {
namespace {

using core::Language;
using namespace std::chrono_literals;

// Offers another adventure for gold.
class QVZZGaimingWin final : public ui::TitledDialog {
 public:
  QVZZGaimingWin() : TitledDialog("Atitle_gaiming") { loadUIXml(); }

  void setData(const Fortune& fortune) {
    fortune_ = fortune;
    showTerms();
  }

 private:
  void onInitUIComplete() override {
    onTap("btn_ok", [this] { change(); });
    addListener(STATE_CAME, [this](const net::Reply& state) {
      fortune_.take(state);
      showTerms();
    });
    addListener(LUCK_RAISED, [this](const net::Reply& reply) {
      fortune_.raise(reply);
      showTerms();
    });
  }

  std::int32_t price() const {
    constexpr std::int32_t PRICE_STEP = 100, DEAREST_CHANGE = 7;
    // Each change makes the next one dearer by 100: the first costs 100, the fourth 400, and from
    // the eighth on the price stays at 800. This is the price that is shown and checked; what is
    // taken from the player's gold comes from "needmoney" in the reply.
    return PRICE_STEP * (1 + std::clamp(fortune_.byn, 0, DEAREST_CHANGE));
  }

  void showTerms() {
    const std::int32_t jiyuan = std::min(fortune_.njy, Fortune::FULL);
    const std::int32_t qiyun = std::min(fortune_.nqy, Fortune::FULL);
    writeFigure("text_price", "qv_zz_qy_gmstart", price(), "qv_zz_qy_gmend");
    writeFigure("text_jiyuan", "qv_zz_qy_gmnextjy", jiyuan, "qv_zz_qy_gmyxjl");
    writeFigure("text_qiyun", "qv_zz_qy_gmnextqy", qiyun, "qv_zz_qy_gmyxfb");
    // Price and both values are handed over together, so a change in any of them changes what the
    // button acts on.
    ui<ui::BrelNewButton>("btn_ok")->actsOn(std::to_string(price()) + " " + std::to_string(jiyuan) +
                                            " " + std::to_string(qiyun));
  }

  void writeFigure(const char* id, const char* before, std::int32_t figure, const char* after) {
    write(id, Language::getstr(before) + std::to_string(figure) + Language::getstr(after));
  }

  void change() {
    // Nothing is sent when the gold doesn't suffice, and the window stays open. Otherwise it
    // closes at once, without waiting for the reply.
    if (!ui::met({ui::gold(price(), "qv_zz_qy_gmmoneyless")})) return;
    getQiyu_resetData();
    hide();
  }

  ui::Backdrop stars_{*this, "stars", "qiyu_stars", "jpg"};
  Fortune fortune_;
};

// Raises the two luck values, each with its pill or with gold.
class QVZZTiyunWin final : public ui::TitledDialog {
 public:
  QVZZTiyunWin() : TitledDialog("Atitle_tiyun") { loadUIXml(); }

  void setData(const Fortune& fortune) {
    fortune_ = fortune;
    showLuck();
  }

 private:
  // Only checked here before sending. The command carries the luck and the kind of payment but no
  // price, and the amount spent is read from the reply.
  static constexpr std::int32_t PRICE = 200;
  static constexpr auto FULL_GLIDE = 1000ms;

  // What one luck value needs on the screen. Having both as the same type lets each method below
  // work on either without asking which it is.
  struct Section {
    Luck luck;
    std::int32_t pill;
    const char *pillKey, *pillText, *button;
    ui::FillBar bar;
    ui::ItemSlot slot;
    ui::TickBox payGold;
  };

  void onInitUIComplete() override {
    ui<ui::BrelNewText>("text_head")
        ->setMarkup(Language::getstr("qv_ac_728", {{"name", ui::inked("下一次", 0xFF0000, 40)}}));
    for (const char* id : {"text_gold1", "text_gold2"})
      write(id, Language::getstr("qv_ac_729", {{"temp", std::string("\n")}}));
    // The handlers keep a pointer to the section, which is a member of this window and not a local
    // of the loop.
    for (Section* section : {&jiyuan_, &qiyun_}) {
      section->slot.show(section->pill);
      onTap(section->button, [this, section] { raise(*section); });
    }
    onTap("btn_back", [this] { hide(); });
    addListener(STATE_CAME, [this](const net::Reply& state) {
      fortune_.take(state);
      showLuck();
    });
    addListener(LUCK_RAISED, [this](const net::Reply& reply) { showRaise(reply); });
  }

  void showLuck() {
    for (Section* section : {&jiyuan_, &qiyun_}) {
      // A full bar takes one second, and the pace stays the same for shorter ways.
      section->bar.glideAtPace(fortune_.of(section->luck), Fortune::FULL, FULL_GLIDE);
      showPills(*section);
    }
  }

  void showPills(const Section& section) {
    const std::int32_t owned = actions::getMe().getPackCount(section.pill);
    write(section.pillText,
          Language::getstr(section.pillKey) + ":\n" + std::to_string(owned) + "/1");
  }

  void showRaise(const net::Reply& reply) {
    Section& section = fortune_.raise(reply) == JIYUAN ? jiyuan_ : qiyun_;
    // Keeps the time of the glide between zero and one second, whatever the reply says.
    const std::int32_t added = std::clamp(reply.integer("addrand"), 0, Fortune::FULL);
    // The time goes by the points added: 20 points take 1000 ms * 20 / 100 = 200 ms.
    // `fortune_.raise` has already run, so the bar glides to the new, capped value. The other
    // section isn't touched.
    section.bar.glide(fortune_.of(section.luck), Fortune::FULL, false,
                      FULL_GLIDE * added / Fortune::FULL);
    showPills(section);
  }

  void raise(const Section& section) const {
    const bool gold = section.payGold.ticked();
    // Two conditions hold before anything is sent: the value is still below 100, and there are 200
    // gold or one pill, depending on the tick box.
    if (ui::met({ui::need(fortune_.of(section.luck) < Fortune::FULL, "qv_ac_396"),
                 gold ? ui::gold(PRICE) : ui::items(section.pill, 1, "qv_ac_93")}))
      TSQiYuQJFN(section.luck, gold ? GOLD : PILL);
  }

  // The order follows the fields of `Section`: luck, pill, language key, text id, button id, bar,
  // slot and tick box. The last three are built in place on this window.
  Section jiyuan_{JIYUAN,           20012,
                  "qv_ac_730",      "text_pills1",
                  "btn_tsjy",       {*this, "img_exp1", "text_exp1"},
                  {*this, "pill1"}, {*this, "btn_jym"}};
  Section qiyun_{QIYUN,
                 20013,
                 "qv_ac_731",
                 "text_pills2",
                 "btn_tsqy",
                 {*this, "img_exp2", "text_exp2"},
                 {*this, "pill2"},
                 {*this, "btn_qym"}};
  Fortune fortune_;
};

using namespace frame::steps;
const frame::Windows luckRows{[](frame::WindowTable& table) {
  table.reuse<QVZZGaimingWin>("qvzzgaimingwin").once(add).then(name, setData, show);
  table.reuse<QVZZTiyunWin>("qvzztiyunwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace adventure
