/*
 * Shows the player's own place on the ladder with its rewards, the holder of the first place and a
 * batch of opponents. The window asks for its data once its layout is ready, and refresh() spreads
 * the reply over the attempts counter, the two faces and the opponent pool. Later taps work on
 * that stored state: another batch is drawn from the pool until the pool wants a new list, and a
 * purchase rewrites only the line of attempts.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/arena/attempts.h"
#include "features/arena/opponents.h"
#include "features/arena/shared/rivals.h"
#include "features/arena/tabs.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/hidden_until.h"

namespace arena {
namespace {

// The champion on his stage, the player's own place, and three opponents.
class QVGerenBiwuWin final : public LadderTab {
 public:
  QVGerenBiwuWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"title", "Atitle_junlintianxia"},
              {"textarea_93", "jingji_paiming"},
              {"textarea_94", "jingji_jiesuanjiangli"},
              {"textarea_96", "jingji_zhanli"},
              {"label_other_zl", "jingji_zhanli"},
              {"textarea_72", "jingji_meirijiesuan"},
              {"textarea_110", "jingji_jiesuanjiangli"},
              {"textarea_113", "info_rongyu"},
              {"text_firstone", "jingji_gerendiyi"},
              {"button_rizhi", "jingji_tiaozhanrizhi"},
              {"button_huan", "jingji_huanyipi"},
              {"button_buy", "jingji_goumaicishu"}});
    ownFace_ = &ui::addFace(*this, "own_face");
    // The callback reads championType_ at the tap, not now, because the type arrives with a reply.
    // showChampion() must therefore keep that field in step with the face it shows.
    championFace_ = &ui::addFace(*this, "champion_face", [this](const std::string& sid) {
      lookAtRival(sid, championType_);
    });
    championFace_->setVisible(false);
    ui("ladder")->setVisible(false);  // after a refusal the arena opens on the empty ground

    onTap("button_rizhi", [] { rodeo_log(PERSONAL); });
    onTap("button_huan", [this] { showAnotherBatch(); });
    onTap("button_buy", [this] { attempts_.offerOneMore(); });
    addListener(attempts_.purchased(), [this] { showAttempts(); });
    ui::hiddenUntil(*this, UI_RODEO_OPEN, [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = [] { ui_s_rodeo_open_net(1); }});
  }

  // The pool takes the reply before a batch is drawn from it, and the ladder becomes visible last,
  // when its texts and rows are filled.
  void refresh(const net::Reply& reply) {
    attempts_.take(reply);
    showAttempts();
    // With isfrist 1 the place is 1 whatever myrank holds; otherwise a myrank of 57 gives place
    // 57.
    showOwnPlace(reply.integer("isfrist") == 1 ? 1 : reply.integer("myrank"));
    // A reply without rank1 leaves this part as it was, so on a first reply the champion's face
    // stays hidden.
    if (reply.has("rank1")) showChampion(Holder::read(reply.text("rank1"), PERSONAL));
    pool_.take(reply);
    scrolls_.show(pool_.draw());
    ui("text_firstone")->setVisible(!reply.has("list"));
    ui("ladder")->setVisible(true);
  }

  void showAttempts() { write("text_geren_tiaozhan", attempts_.line()); }

  // Only the place comes from the reply. The rest is read from the local player record or looked
  // up through rewardsOf(rank).
  void showOwnPlace(std::int32_t rank) {
    const model::UserInfo& info = actions::info();
    const model::LeaderPvpData rewards = rewardsOf(rank);
    ownFace_->show({.face = core::toInteger(info.headUrl)});
    write("text_info_lv", "Lv" + std::to_string(info.level));
    write("text_info_name", info.myName);
    write("text_info_ch", info.chenghao1);
    write("text_info_zl", std::to_string(info.zhanli));
    write("text_info_pm", std::to_string(rank));
    write("text_info_mony", times(rewards.coin));
    write("text_info_pack", times(rewards.moneyNum));
    write("text_info_rongyu", core::Language::getstr("qv_ac_164") + times(rewards.rongyu));
  }

  void showChampion(const Holder& champion) {
    const model::LeaderPvpData rewards = rewardsOf(champion.rank);
    championType_ = champion.type;
    championFace_->show({.sid = std::to_string(champion.sid), .face = champion.face});
    championFace_->setVisible(true);
    write("text_other_name", champion.name);
    write("text_other_zl", std::to_string(champion.power));
    write("text_other_mony", times(rewards.coin));
    write("text_other_pack", times(rewards.moneyNum));
    write("text_other_rongyu", times(rewards.rongyu));
  }

  void showAnotherBatch() {
    if (pool_.wantsNewList())
      ui_s_rodeo_open_net(2);
    else
      scrolls_.show(pool_.draw());
  }

  const Attempts attempts_{PERSONAL};
  OpponentPool pool_{PERSONAL};
  ui::Backdrop ground_{*this, "scene", "arena_stage", "jpg"};
  ui::RowList<IconQVgerenjingjiitemNew, Holder> scrolls_{*this, "panel_context"};
  // Both are null until onInitUIComplete() has added the faces, and refresh() uses them without a
  // test.
  ui::FaceButton *ownFace_ = nullptr, *championFace_ = nullptr;
  std::int32_t championType_ = 0;
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> personalLadder() {
  return std::make_unique<QVGerenBiwuWin>();
}

}  // namespace arena
