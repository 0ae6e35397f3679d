/*
 * Lets the player pick a difficulty for one dungeon and start the fight. setData keeps the dungeon
 * and chooses difficulty 1. A tap on a row sends an event with its number, which the dialog
 * answers with choose, so rows and dialog know nothing of each other. choose rebuilds the rows and
 * the reward text together, and challenge sends off whatever was chosen last.
 */
#include "actions/fights.h"
#include "actions/steps.h"
#include "frame/window_table.h"
#include "model/team_dungeons.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace team_dungeon {
namespace {

constexpr const char* PASSES_ATLAS = "fubenicon";
constexpr core::ViewEvent<std::int32_t> ZUDUI_CLICK_INFO{"zudui_click_info"};  // a difficulty

struct Difficulty {
  std::int32_t number = 1;
  bool chosen = false;
};

class IconQvzuduifubenguanqiaitem final : public ui::GameItemWindow {
 public:
  IconQvzuduifubenguanqiaitem() : GameItemWindow(PASSES_ATLAS) { loadUIXml(); }

  void setData(const Difficulty& difficulty) {
    index_ = difficulty.number;
    ui<ui::BrelNewButton>("btn_pass")
        ->upState(ui::picture(PASSES_ATLAS, "zuduifuben_" + std::to_string(index_)));
    ui("highlight")->setVisible(difficulty.chosen);
  }

 private:
  void onInitUIComplete() override {
    // The highlight must let taps through to the button.
    ui("highlight")->setTouchable(false);
    onTap("btn_pass", [this] { core::send(ZUDUI_CLICK_INFO, index_); });
  }

  std::int32_t index_ = 1;
};

// Each round finds the first percent sign left, since the earlier ones have already become line
// breaks. After three the rest stay: "a%b%c%d%e" keeps its last sign.
std::string withLineBreaks(std::string rewards) {
  constexpr int MOST_BREAKS = 3;
  for (int breaks = 0; breaks < MOST_BREAKS; ++breaks)
    if (const std::size_t at = rewards.find('%'); at != rewards.npos) rewards[at] = '\n';
  return rewards;
}

// Chooses a dungeon's difficulty, and hands the run to the battle page.
class Qvzuduifubenguanqia final : public ui::TitledDialog {
 public:
  Qvzuduifubenguanqia() : TitledDialog("Atitle_xuanzenandu") { loadUIXml(); }

  void setData(const model::ZuduiFbDataQV& dungeon) {
    dungeon_ = dungeon;
    choose(1);
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_222", "zd_tongguanjiangli"},
              {"btn_tiaozhan", "qv_ac_593"},
              {"btn_quxiao", "qv_quxiao"}});
    onTap("btn_tiaozhan", [this] { challenge(); });
    onTap("btn_quxiao", [this] { hide(); });
    addListener(ZUDUI_CLICK_INFO, [this](std::int32_t difficulty) { choose(difficulty); });
  }

  void choose(std::int32_t difficulty) {
    difficulty_ = difficulty;
    // Difficulties count from 1 and the descriptions from 0. With at(), a dungeon that has too few
    // descriptions throws instead of reading past the end.
    write("text_shuoming1", withLineBreaks(dungeon_.desc.at(difficulty - 1)));
    std::vector<Difficulty> all;
    // Exactly one row is marked, because the whole list is made anew for each choice.
    for (std::int32_t number = 1; number <= model::ZuduiFbDataQV::DIFFICULTIES; ++number)
      all.push_back({number, number == difficulty});
    passes_.show(std::move(all));
  }

  void challenge() {
    constexpr std::int32_t FULL_TEAM = 3;
    // Nothing is sent and the dialog stays open unless the team has three members and no other
    // fight is running.
    if (!ui::met(
            {ui::need(actions::info().szcount >= FULL_TEAM, "qv_ac_575"), actions::noFightRuns()}))
      return;
    const platform::Json run{
        {"fbid", dungeon_.id}, {"nandu", difficulty_}, {"curName", dungeon_.shortName()}};
    // The dungeon list listens for this same event and hides itself on it.
    actions::showFight(core::STAR_ZUDUI_FB_WAR, core::Fields(run));
    hide();
  }

  // Empty until setData, which therefore has to run before anything is chosen.
  model::ZuduiFbDataQV dungeon_;
  std::int32_t difficulty_ = 1;
  ui::RowList<IconQvzuduifubenguanqiaitem, Difficulty> passes_{*this, "rootWin1", "", {.gap = 8}};
};

using namespace frame::steps;
const frame::Windows difficultyRows{[](frame::WindowTable& table) {
  table.recreate<Qvzuduifubenguanqia>("zuduifubenguanqia")
      .atlas(PASSES_ATLAS)
      .then(add, setData, name, show);
}};

}  // namespace
}  // namespace team_dungeon
