/*
 * Shows the bonus that gems in all worn gear give at the present level, beside that of the next
 * one. setData() takes the level from the player records and doesn't work it out from the gear.
 * Only for the player's own resonance, and only below the top level, does showLacks() walk the
 * worn pieces to name the first three that hold the next level back; otherwise the rule is shown
 * instead.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/gems/rules.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/pack_icon.h"
#include "ui/blocks/titled_dialog.h"

namespace gems {
namespace {

using core::Language;

constexpr std::int32_t FIRST_RESONANCE = 4, POSITIONS = 9;

struct Bonus {
  int points;   // points of force and of leadership
  int percent;  // percent of hit points
};
// The index is the level, from 0 to TOP_LEVEL, so a higher TOP_LEVEL needs more entries here.
// Level 3 gives nothing; level 4 gives 15 points and 4 percent.
constexpr Bonus BONUSES[TOP_LEVEL + 1] = {
    {0, 0},    {0, 0},    {0, 0},    {0, 0},    {15, 4},   {25, 5},   {50, 6},
    {80, 8},   {115, 10}, {155, 12}, {200, 14}, {250, 17}, {305, 20}, {365, 23},
    {430, 26}, {500, 30}, {575, 34}, {655, 38}, {740, 42}, {830, 46}, {925, 50}};

// The bag's list holds worn gear too, with a status of 1 or more. Null means that nothing is worn
// there.
Row wornAt(std::int32_t position) {
  for (const Row& row : actions::getMe().packlib_new.list)
    if (row->isHeroGear() && row->status >= 1 && row->spdata->position == position) return row;
  return nullptr;
}

bool resonates(const model::PackItemDataQV& piece, std::int32_t level) {
  // All four entries count, those of sealed sockets too, and an id without a definition fails the
  // piece. For level 5, gems of the grades 5, 6, 5 and 7 pass, but a single 4 spoils it.
  return std::ranges::all_of(socketsOf(piece), [level](std::int32_t gem) {
    const auto item = model::ItemLib::getInstance().getItem(gem);
    return item && item->grade >= level;
  });
}

// The bonus for full sockets in all worn gear, and the first pieces that hold back its next level.
class QvbaoshigongmingAlert final : public ui::TitledDialog {
 public:
  QvbaoshigongmingAlert() : TitledDialog("Atitle_baoshigongming") { loadUIXml(); }

  void setData(int who) {
    const bool own = who == OWN_RESONANCE;
    const model::JData& root = model::JData::getInstance();
    // Clamped because it becomes an index into BONUSES.
    const std::int32_t level =
        std::clamp((own ? root.getMe() : root.getMyData()).info.gemres, 0, TOP_LEVEL);
    // The first levels give nothing, so 0 leads straight to 4. Level 7 leads to 8, and 20 to 21,
    // which lies past the table and is shown with question marks.
    const std::int32_t next = std::max(level + 1, FIRST_RESONANCE);
    showBonus("_text", level);
    write("jihuo_text", conditionOf(level));
    showBonus("1_text", next);
    write("tiaojian_text", conditionOf(next));

    const bool listsLacks = own && next <= TOP_LEVEL;
    ui("bmz_text")->setVisible(listsLacks);
    ui("rule")->setVisible(!listsLacks);
    // Clears what the last opening left. It has to come before showLacks(), which only adds.
    for (int box = 1; box <= BOXES; ++box) empty(std::to_string(box), listsLacks);
    if (listsLacks) showLacks(next);
  }

 private:
  static constexpr int BOXES = 3;

  void onInitUIComplete() override {
    setTexts({{"dangqian_text", "bs_dangqianshuxing"},
              {"xiajishuxing_text", "bs_xiajishuxing"},
              {"tiaojian_text", "bs_jihuotiaojian"},
              {"bmz_text", "bs_bumanzu"}});
  }

  static std::string conditionOf(std::int32_t level) {
    if (level < FIRST_RESONANCE || level > TOP_LEVEL) return Language::getstr("ui_jihuo_no");
    return Language::getstr("ui_baoshi_gongming", {{"num", level}});
  }

  // The ids of a column's three lines end alike.
  void showBonus(const std::string& idEnd, std::int32_t level) {
    const bool known = level <= TOP_LEVEL;
    const std::string points = known ? std::to_string(BONUSES[level].points) : "?";
    const std::string percent = known ? std::to_string(BONUSES[level].percent) + "%" : "?";
    write("wuli" + idEnd, Language::getstr("text_zd_2") + "+" + points);
    write("tongshuai" + idEnd, Language::getstr("text_zd_1") + "+" + points);
    write("qixue" + idEnd, Language::getstr("text_zd_5") + "+" + percent);
  }

  void empty(const std::string& box, bool visible) {
    ui::BrelPanel& panel = *ui<ui::BrelPanel>("item_bg" + box);
    if (DisplayObject* piece = panel.find("piece")) piece->removeFromParent();
    panel.setVisible(visible);
    write("name_text" + box, "");
    write("zb_name" + box, "");
  }

  void showLacks(std::int32_t level) {
    int filled = 0;
    // Takes the positions in order and stops once the boxes are full: if 2, 5, 6 and 9 fall short,
    // the boxes show 2, 5 and 6.
    for (std::int32_t position = 1; position <= POSITIONS && filled < BOXES; ++position) {
      const Row piece = wornAt(position);
      if (piece && resonates(*piece, level)) continue;
      const std::string box = std::to_string(++filled);
      if (piece) {
        ui::BrelPanel& panel = *ui<ui::BrelPanel>("item_bg" + box);
        auto& icon = panel.add<ui::IconQVpackitem>(ui::IconQVpackitem::PLAIN, panel.area().width,
                                                   panel.area().height);
        // empty() finds the icon by this name at the next opening.
        icon.setName("piece");
        icon.setData(piece);
      } else {
        // With no piece to draw, the box names the position instead.
        write("name_text" + box, Language::getstr("pack_pos_" + std::to_string(position)));
      }
      write("zb_name" + box, piece ? piece->spdata->title : Language::getstr("qv_ac_876"));
    }
  }

  ui::Backdrop banner_{*this, "banner", "gem_resonance", "png"};
};

using namespace frame::steps;
const frame::Windows resonanceRows{[](frame::WindowTable& table) {
  table.reuse<QvbaoshigongmingAlert>("baoshigongmingAlert").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace gems
