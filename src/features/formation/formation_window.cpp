/*
 * Shows the stage the player has reached and lets him fight it, sweep it or reset the formation.
 * The server's replies drive the window: the opening, a sweep and a reset each bring one, and
 * refresh stores its four values and redraws from the stage table. The buttons check those stored
 * values before a fight or a reset goes ahead. No button changes the values itself; that waits for
 * the next reply.
 */
#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "features/formation/commands.h"
#include "frame/window_table.h"
#include "model/formations.h"
#include "model/items.h"
#include "model/stages.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/monster_head.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace formation {
namespace {

using core::Language;

constexpr std::int32_t STARS = 8;

std::string rewardsOf(const model::BaguazhenData& stage) {
  std::string line;
  // Entries are separated by "|" and their values by commas; the second is the item's id and the
  // third the count. "0,12,5|0,30,1" becomes the name of item 12 with "*5", then "、", then the
  // name of item 30 with "*1". An entry of fewer than three values is left out.
  for (const std::string_view entry : core::split(stage.winitems, '|')) {
    const auto values = core::split(entry, ',');
    if (values.size() < 3) continue;
    if (!line.empty()) line += "、";
    line += model::ItemLib::getInstance().id2name(core::toReal(values[1])) + "*" +
            std::to_string(core::toInteger(values[2]));
  }
  return line;
}

// The stage at which the player stands, with its fight, its sweep and the reset of all stages.
class QVBaguazhenWin final : public ui::TitledDialog {
 public:
  QVBaguazhenWin() : TitledDialog("Atitle_bazhentu") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_notice", "qv_ac_1306"},
              {"label_name", "qv_ac_1307"},
              {"label_level", "qv_ac_1308"},
              {"label_reward", "qv_ac_1309"},
              {"label_info", "qv_ac_1310"},
              {"btn_sweep", "qv_ac_1311"},
              {"btn_reset", "qv_ac_1312"},
              {"btn_fight", "qv_ac_1313"},
              {"btn_rules", "qv_ac_895"}});
    onTap("btn_sweep", [] { ui_z_bgz_war_net(SWEEP); });
    onTap("btn_reset", [this] { offerReset(); });
    onTap("btn_fight", [this] { fight(); });
    // The request keeps its data under the exact type, so a std::string is made here; a bare
    // literal would be held as a const char pointer.
    onTap("btn_rules", [] { core::openWindow("qvmjinfowin", std::string("bzt")); });
    // Blanks the texts and stars of the layout until a reply names the stage.
    showStage(nullptr);

    const auto takeReply = [this](const net::Reply& reply) { refresh(reply); };
    addListener(BAGUAZHEN_WAR_UPDATE, takeReply);
    addListener(BAGUAZHEN_RESET_UPDATE, takeReply);
    // The listeners above are in place before the first question is sent, and its answer takes the
    // same path as theirs.
    ui::hiddenUntil(*this, UI_Z_BGZ_DAKAI, takeReply, {.ask = ui_z_bgz_dakai_net});
  }

  void refresh(const net::Reply& reply) {
    actions::take(reply, "id", id_);
    actions::take(reply, "lastwin", lastwin_);
    actions::take(reply, "renum", renum_);
    actions::take(reply, "maxStage", maxStage_);
    showStage(model::BaugazhenLib::getInstance().getData(id_));
    // With a maxStage_ of 12, stage 12 can be swept and stage 13 can't.
    ui<ui::BrelNewButton>("btn_sweep")->enabledEx(id_ <= maxStage_);
  }

  // The lines stay empty for a stage or a boss that the tables lack.
  void showStage(const model::BaguazhenData* known) {
    // A default record stands in for an unknown stage, so the lines below can read its fields
    // without testing for null.
    const model::BaguazhenData stage = known ? *known : model::BaguazhenData{};
    for (const char* label : {"label_name", "label_level", "label_reward", "label_info"})
      ui(label)->setVisible(known != nullptr);
    write("text_no_stage", known ? "" : Language::getstr("formation_no_stage"));
    write("text_heading", stage.zhenming);
    write("text_name", stage.zhenming);
    write("text_level",
          known ? Language::getstr("qv_ac_329", {{"num", core::getDx(stage.chongshu)}}) : "");
    write("text_reward", rewardsOf(stage));
    write("text_info", stage.describe);
    // A stage whose chongshu is 3 shows "star_1" to "star_3" and hides the other five.
    for (std::int32_t star = 1; star <= STARS; ++star)
      ui("star_" + std::to_string(star))->setVisible(star <= stage.chongshu);

    // The first id in the list is the boss: "301,302" gives "301". Without a comma, find returns
    // npos and substr takes the whole text.
    const model::MonsterData* boss = model::FubenLib::getInstance().getMonster(
        stage.monsters.substr(0, stage.monsters.find(',')));
    boss_.show(boss ? boss->headstr : "");
    write("text_boss", boss ? boss->name : "");
  }

  void offerReset() const {
    // One reset a day: a renum_ of 0 passes and 1 is refused. The price is checked here too, but
    // nothing is spent until the purchase window is confirmed.
    if (ui::met({ui::need(renum_ < 1, "qv_ac_327"), ui::gold(RESET_PRICE)}))
      core::openWindow("qvjiangshanruhuabuywin", std::int32_t{FORMATION_RESET});
  }

  void fight() {
    // A stage that is won already can't be fought again, so a lastwin_ of 1 stops here, before
    // anything is sent and with the window still open.
    if (!ui::met({ui::need(lastwin_ != 1, "qv_ac_328")})) return;
    ui_z_bgz_war_net(FIGHT);
    hide();
  }

  ui::MonsterHead boss_{*this, "boss_head"};
  ui::Backdrop gates_{*this, "gates", "bazhentu_bg", "png", ""};
  std::int32_t id_ = 0;
  std::int32_t lastwin_ = 0;   // 1: this stage is won already
  std::int32_t renum_ = 0;     // resets used today
  std::int32_t maxStage_ = 0;  // the highest stage that may be swept
};

using namespace frame::steps;
const frame::Windows formationRows{[](frame::WindowTable& table) {
  // There is no show step here, unlike in the purchase window's row: hiddenUntil governs when this
  // window appears.
  table.reuse<QVBaguazhenWin>("qvbaguazhenwin").once(add).then(name);
}};

}  // namespace
}  // namespace formation
