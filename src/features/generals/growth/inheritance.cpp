/*
 * Lets an heir gain experience by using up another general. setData fixes the heir and drops the
 * old choice; refresh writes his figures and ends in choose, which rebuilds the candidates from
 * the roster and settles who is chosen. A tapped tile comes back as an event that leads to choose
 * again. The button asks for confirmation before the command goes out, and the reply starts
 * another refresh.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/generals/rules.h"
#include "features/generals/shared/head_tile.h"
#include "features/generals/shared/looks.h"
#include "frame/window_table.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"

namespace generals {
namespace {

// The cap depends on the class: 6 for class 1 up to 15 for class 5. A class outside that range
// gets the lowest cap.
std::int32_t inheritanceCap(const Record& heir) {
  constexpr std::int32_t CAPS[] = {6, 8, 10, 12, 15};
  const std::int32_t rank = classOf(heir.id);
  return rank >= 1 && rank <= std::ssize(CAPS) ? CAPS[rank - 1] : CAPS[0];
}

// Grade 2 with 3 stars and class 4 gives 2 * 4 * 5 + 4 * 5 = 60. Here the figure only goes into
// the question; the command carries just the two ids.
std::int32_t experienceFrom(const Record& candidate) {
  return candidate.pinjie * (candidate.xing + 1) * 5 + classOf(candidate.id) * 5;
}

struct Candidate {
  General general;
  bool chosen;
};

// Fits the shared head tile to the row list, which passes one value and an index from 0, while the
// tile is numbered from 1.
class CandidateTile final : public display::Container {
 public:
  void setData(const Candidate& candidate, std::size_t index) {
    tile_.setData(static_cast<std::int32_t>(index) + 1, candidate.general, TileMode::chuancheng);
    tile_.setChoise(candidate.chosen);
  }
  display::Rect extent() const override { return tile_.extent(); }

 private:
  QVWJHeadItemWin& tile_ = add<QVWJHeadItemWin>();
};

// A general who isn't deployed is used up, and the heir gains from him.
class QVWujiangChuanChengWin final : public ui::TitledDialog {
 public:
  QVWujiangChuanChengWin() : TitledDialog("Atitle_wujiangchuancheng") { loadUIXml(); }

  void setData(const General& heir) {
    heir_ = heir;
    ui<display::Image>("image_head")->setTexture(headOf(*heir));
    write("text_name", nameOf(*heir));
    // With no choice left over from another heir, choose takes the first candidate and scrolls to
    // the start.
    chosen_ = nullptr;
    refresh(false);
  }

 private:
  void onInitUIComplete() override {
    onTap("btn_chuancheng", [this] { ask(); });
    addListener(CHANG_SELCET_CHUANCHENG_WJ, [this](const General& general) { choose(general); });
    // Every inheritance reply refreshes, as the roster may have changed. Only one that carries a
    // level and names this heir plays the bar's overflow.
    addListener(UI_WJ_CHUANCHENG, [this](const net::Reply& reply) {
      refresh(reply.has("smr_lv") && reply.integer("id") == heir_->severid);
    });
  }

  void refresh(bool levelGained) {
    const std::int32_t cap = inheritanceCap(*heir_);
    write("text_level", core::Language::getstr("wj_heir_level") + core::toText(heir_->smr_lv));
    write("text_cap", core::Language::getstr("wj_heir_cap") + std::to_string(cap));
    showExperience(levelGained);
    // Has to follow showExperience, because the bar owns the same text field.
    if (heir_->smr_lv == cap) write("text_exp", "0/100");
    showValue("ts", "qv_ac_441", heir_->tongs);
    showValue("wl", "qv_ac_443", heir_->wuLi);
    showValue("zl", "qv_ac_445", heir_->zhiLi);
    showValue("zz", "qv_ac_447", heir_->pol);
    choose(chosen_);
  }

  // The bar always moves at one pace.
  void showExperience(bool levelGained) {
    // A full bar takes 500 ms, so 40 of 100 glides for 200 ms. The clamp keeps the time between 0
    // and 500 ms even if the experience is out of range.
    constexpr ui::Duration FULL_BAR = std::chrono::milliseconds{500};
    const std::int32_t experience = core::toInteger(heir_->smr_exp);
    if (levelGained)
      bar_.overflow(experience, 100, FULL_BAR);
    else
      bar_.glide(experience, 100, false, FULL_BAR * std::clamp(experience, 0, 100) / 100);
  }

  void showValue(const std::string& mark, std::string_view labelKey, std::int32_t value) {
    const std::string line = core::Language::getstr(labelKey) + ":" + std::to_string(value);
    write("now_" + mark, line);
    write("next_" + mark, line);
  }

  // The first candidate takes the place of one who isn't there any more.
  void choose(const General& general) {
    // Built anew from the roster on every call, so a general who was used up or deployed drops
    // out. A null argument matches nobody and so selects the first.
    std::vector<Candidate> candidates;
    for (const General& each : actions::getMe().QVWujiangLis)
      if (each->status == 0 && each->severid != heir_->severid)
        candidates.push_back({each, each == general});
    const bool there = std::ranges::count(candidates, true, &Candidate::chosen) > 0;
    if (!there && !candidates.empty()) candidates.front().chosen = true;
    // Has to be read before the next line moves the candidates away. It stays null if there are
    // none, which ask checks for.
    chosen_ = there ? general : candidates.empty() ? nullptr : candidates.front().general;
    candidates_.show(std::move(candidates));
    // A choice that still stands leaves the list where the player scrolled it.
    if (!there) candidates_.scrollTo(0);
  }

  void ask() {
    if (!ui::met({ui::need(chosen_ != nullptr, "wj_no_candidate")})) return;
    // The ids are copied when the question opens, so the command concerns the two generals it
    // named even if the choice changes meanwhile.
    ui::confirm(
        {.text = core::Language::getstr(
             "wj_chuanchengtishi",
             {{"name", nameOf(*chosen_)}, {"count", experienceFrom(*chosen_)}}),
         .send = [heir = heir_->severid, used = chosen_->severid] { ui_wj_smriti(heir, used); }});
  }

  ui::FillBar bar_{*this, "image_exp", "text_exp"};
  ui::RowList<CandidateTile, Candidate> candidates_{
      *this,
      "list",
      "wj_no_candidate",
      {.way = display::Scroller::Way::Horizontal, .gap = 5, .onWood = true}};
  General heir_, chosen_;
};

using namespace frame::steps;
const frame::Windows inheritanceRows{[](frame::WindowTable& table) {
  table.reuse<QVWujiangChuanChengWin>("wujiangchuanchengwin")
      .once(add)
      .then(name, setGeneral, show);
}};

}  // namespace
}  // namespace generals
