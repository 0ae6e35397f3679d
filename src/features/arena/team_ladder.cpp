/*
 * Shows the player's team with its score and its previous result, the leading team, and the button
 * that asks for a fight. The window first puts up what it knows locally and requests the rest,
 * which refresh() fills in from a single reply. That reply also sets the attempts counter, on
 * which match() relies later.
 */
#include "actions/fights.h"
#include "actions/steps.h"
#include "core/language.h"
#include "features/arena/attempts.h"
#include "features/arena/opponents.h"
#include "features/arena/shared/rivals.h"
#include "features/arena/tabs.h"
#include "features/friends/commands.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/hidden_until.h"

namespace arena {
namespace {

// A team is named after its captain, whose name is put into a translated phrase.
std::string teamOf(const std::string& captain) {
  return core::Language::getstr("qv_ac_437", {{"name", captain}});
}

// The weekly ladder of teams of three. The server picks the other team.
class QVZuduiBiwuWin final : public LadderTab {
 public:
  QVZuduiBiwuWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"title", "Atitle_tianxiadiyidui"},
              {"label_score", "jingji_dangqiantianti"},
              {"label_last_score", "jingji_shangzhoutianti"},
              {"label_last_rank", "jingji_shangzhoupaiming"},
              {"label_reward", "jingji_jiesuanjiangli"},
              {"label_first_reward", "jingji_jiesuanjiangli"},
              {"text_last_score", "jingji_weibiwu"},
              {"text_last_rank", "jingji_weibiwu"},
              {"text_note", "jingji_lingchenshuaxin"},
              {"text_matching", "jingji_zidongpipei"},
              {"button_jiangli", "jingji_jianglishuoming"},
              {"button_pipei", "jingji_pipeizhandou"},
              {"button_buy", "jingji_goumaicishu"}});
    ui::addFace(*this, "own_face").show({.face = core::toInteger(actions::info().headUrl)});
    write("text_team", teamOf(actions::info().myName));
    firstFace_ = &ui::addFace(*this, "first_face",
                              [](const std::string& sid) { friends::friend_playerinfo(sid); });

    onTap("button_jiangli", [] { core::openWindow("biwujiangliAlert"); });
    onTap("button_pipei", [this] { match(); });
    onTap("button_buy", [this] { attempts_.offerOneMore(); });
    addListener(attempts_.purchased(), [this] { showAttempts(); });
    ui::hiddenUntil(*this, UI_S_RODEO_ZUDUI_OPEN,
                    [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = ui_s_rodeo_zudui_open_net, .givesUp = true});
  }

  void refresh(const net::Reply& reply) {
    // An empty first_name means that no team leads. Just one of the two panels is visible, so the
    // texts written into first_team below do not show in that case.
    const std::string captain = reply.text("first_name");
    ui("no_first_team")->setVisible(captain.empty());
    ui("first_team")->setVisible(!captain.empty());
    write("text_first_team", teamOf(captain));
    write("text_first_reward", std::to_string(rewardsOf(1).coin1));
    // The leading team may come without a picture; its face is then hidden while its name remains.
    firstFace_->setVisible(!reply.text("pic").empty());
    firstFace_->show({.sid = reply.text("first_sid"), .face = reply.integer("pic")});

    // A befrank of 0 stands for no previous place, and both texts then say so in words. With 12
    // the place reads "12" and befscore is shown as it came.
    const std::int32_t lastRank = reply.integer("befrank");
    const std::string unranked = core::Language::getstr("qv_ac_722");
    write("text_score", reply.text("currscore"));
    write("text_last_score", lastRank == 0 ? unranked : reply.text("befscore"));
    write("text_last_rank", lastRank == 0 ? unranked : std::to_string(lastRank));
    write("text_reward", times(rewardsOf(lastRank).coin1));

    // This reply has its own names for the two counters, so they are passed along.
    attempts_.take(reply, "currbuy", "currtz");
    showAttempts();
  }

  void showAttempts() { write("text_attempts", attempts_.line()); }

  // The request goes out only if no fight runs, an attempt is left and zuduicount is at least 3.
  // These are checks on values already held here, and the attempts are not reduced at this point.
  void match() const {
    constexpr std::int32_t FULL_TEAM = 3;
    if (ui::met({actions::noFightRuns(), ui::need(attempts_.left() > 0, "qv_ac_83"),
                 ui::need(actions::info().zuduicount >= FULL_TEAM, "qv_ac_42")}))
      rodeo_zudui_pipei();
  }

  const Attempts attempts_{TEAM};
  ui::Backdrop camps_{*this, "scene", "biwubg", "jpg"};
  ui::FaceButton* firstFace_ = nullptr;
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> teamLadder() {
  return std::make_unique<QVZuduiBiwuWin>();
}

}  // namespace arena
