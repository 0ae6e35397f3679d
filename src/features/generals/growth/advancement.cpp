/*
 * Lets the player raise a general's grade. The tab puts a Comparison above the price and the list
 * of what the next grade opens, and sends the command once stars and pills suffice. Replies change
 * the shared record in place, so their events only need refresh to read it again.
 */
#include "features/generals/growth/comparison.h"
#include "features/generals/shared/looks.h"
#include "features/generals/tabs.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/needs.h"

namespace generals {
namespace {

class QVWujiangJJWin final : public ui::GameNewWindow {
 public:
  // general_ is set before the layout is loaded, because onInitUIComplete reads it.
  explicit QVWujiangJJWin(const General& general) : general_(general) { loadUIXml(); }

 private:
  static constexpr double PILL = 20000;

  void onInitUIComplete() override {
    comparison_ = &ui<ui::BrelPanel>("scalingWin")->add<Comparison>(general_);
    setTexts({{"text_pill", "wj_jinjiedan"}, {"btn_jinjie", "wj_jinjie"}});
    for (const char* mark : {"opens_3", "opens_4", "opens_5", "opens_box1", "opens_box2"})
      setTexts({{mark, "wj_jiesuo"}});
    // If the item is unknown, the frame falls back to quality 1 and the picture is asked for with
    // null.
    const auto pill = model::ItemLib::getInstance().getItem(PILL);
    ui<ui::BrelPanel>("panel_pill")
        ->add<ui::FramedPicture>(130, 130)
        .show(ui::qualityFrame(pill ? pill->type : 1), ui::itemPicture(pill.get()));
    write("text_cost", "X" + std::to_string(pillsNeeded()));
    showSkills(*this, general_);
    showWhatOpens();

    onTap("btn_jinjie", [this] { attempt(); });
    addListener(UI_WJ_JJ, [this] { refresh(); });
    addListener(UI_WJ_SX, [this] { refresh(); });  // a star-up may still be under way
    refresh();
  }

  void reSetScalingWin() override { comparison_->fit(scalingHeight); }

  // Used for both the label and the check in attempt: 5 pills from the first grade, 10 from any
  // other.
  std::int32_t pillsNeeded() const { return general_->pinjie == 1 ? 5 : 10; }

  // The second grade opens two skills and a gear slot, the third one more of each.
  void showWhatOpens() {
    const bool first = general_->pinjie <= 1, vice = general_->typa == VICE_GENERAL;
    // At the first grade the second box shows a lock; later its text takes that place.
    for (const char* id : {"opens_3", "opens_4", "opens_box1", "lock_box2"})
      ui(id)->setVisible(first);
    for (const char* id : {"opens_5", "opens_box2", "text_box2"}) ui(id)->setVisible(!first);
    setTexts({{"text_box1", vice ? "qv_ac_650" : "qv_ac_651"},
              {"text_box2", vice ? "qv_ac_652" : "qv_ac_653"}});
  }

  void refresh() {
    const std::int32_t grade = general_->pinjie;
    // The next standing is one grade up with no stars.
    comparison_->show({grade + 1, 0}, [this, grade](const Quality& quality) -> std::string {
      if (grade >= TOP_GRADE) return "--";
      // The table's gain counts in full from grade 1 and is halved, rounding toward zero, from
      // later ones: 15 shows as +15, then as +7. The top grade has nothing to gain and shows
      // dashes.
      const std::int32_t gain = general_->GetJJData(std::string("def_") + quality.key);
      return "+" + std::to_string(grade == 1 ? gain : gain / 2);
    });
    // The bar's cap grows with the grade: 50 at grade 1, 100 at grade 2.
    comparison_->showLuck(general_->lucky2, grade * 50, false);
  }

  // Nothing is sent unless both needs are met: the full number of stars, and the pills for the
  // present grade.
  void attempt() {
    if (ui::met({ui::need(general_->xing >= MOST_STARS, "qv_ac_649"),
                 ui::items(PILL, pillsNeeded(), "qv_ac_93")}))
      ui_wj_jj_net(general_->severid);
  }

  const General general_;
  Comparison* comparison_ = nullptr;
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> advancementTab(const General& general) {
  return std::make_unique<QVWujiangJJWin>(general);
}

}  // namespace generals
