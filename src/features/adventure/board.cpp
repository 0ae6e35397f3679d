/*
 * Shows the state of the player's adventure: which of the fourteen cells is lit, the story, the
 * button to act and the time left. Everything visible follows from a STATE_CAME, which `refresh`
 * turns into one of three states; taps send commands or open another window and don't redraw
 * anything themselves. The luck in `fortune_` is kept up to date from STATE_CAME and LUCK_RAISED,
 * because the two luck windows are opened with it.
 */
#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "features/adventure/commands.h"
#include "features/guild_war/commands.h"
#include "frame/window_table.h"
#include "model/items.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/titled_dialog.h"

namespace adventure {
namespace {

using core::Language;

constexpr double CYCLE_SECONDS = 14'400;
constexpr std::int32_t EVENTS = 14;
enum State { NO_EVENT = 1, WAITING = 2, SETTLED = 3 };

// A reward, "kind,item,count", in words; empty for a kind that has none.
std::string outcomeOf(const std::string& reward) {
  std::vector<std::string> parts = core::splitToKeep(reward, ',');
  // A short or empty reward still gets three parts, so the kind and the count can be read below.
  // For "money,0,500" the count is "500"; an empty reward matches no kind and gives "".
  parts.resize(3);
  const std::string &kind = parts[0], &count = parts[2];
  if (kind == "money") return Language::getstr("qv_zz_qy_money") + count;
  if (kind == "coin") return Language::getstr("qv_zz_qy_coin") + count;
  if (kind == "pack" || kind == "gem" || kind == "wjzb" || kind == "zb")
    return model::ItemLib::getInstance().id2name(core::toReal(parts[1])) + "x" + count;
  return "";
}

// The ring of the fourteen adventures, around the story of the present one.
class QVZZQiyuWin final : public ui::TitledDialog {
 public:
  QVZZQiyuWin() : TitledDialog("Atitle_qiyu") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_rules", "qv_ac_895"},
              {"btn_raise", "qv_ac_1300"},
              {"btn_change", "qv_ac_1301"},
              {"text_note", "qv_ac_1299"}});
    write("label_time", Language::getstr("qv_ty_djs") + ":");
    ui<ui::BrelNewText>("text_time")->setBold(true);
    onTap("btn_rules",
          [] { core::openWindow("juntuanshuomingAlert", guild_war::adventureRules()); });
    onTap("btn_raise", [this] { core::openWindow("qvzztiyunwin", fortune_); });
    onTap("btn_change", [this] { core::openWindow("qvzzgaimingwin", fortune_); });
    // An adventure uses up the luck that the other two windows would show.
    onTap("btn_act", [this] {
      ui::restWhile(*this, {"btn_act", "btn_raise", "btn_change"}, getQiyu_ReceiveData);
    });

    // When the cycle has run out, a new state is asked for, and its arrival starts the countdown
    // again.
    left_.askAtEnd([this] { ui::restWhile(*this, {"btn_act"}, getQiYuData); });
    addListener(LUCK_RAISED, [this](const net::Reply& reply) { fortune_.raise(reply); });
    ui::hiddenUntil(*this, STATE_CAME, [this](const net::Reply& state) { refresh(state); },
                    {.ask = getQiYuData, .givesUp = true});
  }

  void refresh(const net::Reply& state) {
    fortune_.take(state);
    // The reply to the act command can hold a fight. That command calls `showFight` before it
    // sends STATE_CAME, so the ring only has to make way. The luck is taken first, so it is
    // current even then.
    if (state.has("warinfo")) return hide();

    // A cycle lasts four hours. If the server's time is 3,600 seconds past "qitime", 14,400 -
    // 3,600 = 10,800 seconds are left.
    left_.start(CYCLE_SECONDS - (core::snsdata::getInstance().ServerTime - state.real("qitime")),
                ui::Countdown::AtZero::Ends);
    const std::int32_t event = state.integer("event");
    const bool known = event >= 1 && event <= EVENTS;
    // An event outside 1 to 14 has no cell and no words, so it counts as no event, whatever
    // "state" says. `showEvent` relies on this when it builds ids such as "qy_img_14".
    const std::int32_t status = known ? state.integer("state") : NO_EVENT;
    const bool met = status == WAITING || status == SETTLED;
    ui("text_name")->setVisible(met);
    ui("highlight")->setVisible(met);
    ui("btn_act")->setVisible(status == WAITING);
    ui<ui::BrelNewButton>("btn_act")->actsOn(std::to_string(event));
    ui("text_note")->setVisible(status == SETTLED);
    write("text_status", Language::getstr(met ? "qv_zz_qy_lk" : "qv_zz_qy_cf"));
    if (met)
      showEvent(event, status == SETTLED, state.text("reward"));
    else
      showStory(ui::picture("qy_icon_wh"), Language::getstr("qv_zz_qy_sanwen"));
  }

  void showEvent(std::int32_t event, bool settled, const std::string& reward) {
    const auto words = [event](const char* which) {
      return Language::getstr("qy_" + std::to_string(event) + which);
    };
    // The cell in the ring gives both the place of the highlight and the picture beside the story,
    // so each adventure's art is named in the layout alone. The highlight starts 2 points further
    // left and higher than the cell.
    const auto& cell = *ui<display::Image>("qy_img_" + std::to_string(event));
    ui("highlight")->moveTo(cell.x() - 2, cell.y() - 2);
    write("text_name", words("_title"));
    write("btn_act", words("_button"));
    // A settled adventure tells how it ended and adds the reward in coloured words; a waiting one
    // tells how it begins.
    showStory(cell.texture(), settled
                                  ? words("_test2") + "\n" + ui::inked(outcomeOf(reward), 0xFE3F0A)
                                  : words("_test1"));
  }

  void showStory(const display::Texture& picture, const std::string& markup) {
    ui<display::Image>("qy_img_cur")->setTexture(picture);
    ui<ui::BrelNewText>("text_story")->setMarkup(markup);
  }

  ui::Backdrop road_{*this, "board", "qiyu_board", "jpg"};
  ui::Countdown left_{*this, "text_time"};
  Fortune fortune_;
};

using namespace frame::steps;
const frame::Windows boardRows{[](frame::WindowTable& table) {
  table.reuse<QVZZQiyuWin>("qvzzqiyuwin").once(hidden, busy, add).then(name);
}};

}  // namespace
}  // namespace adventure
