/*
 * Shows the same-nation ladder: the podium, the player's rank and attempts, and three opponents to
 * challenge. Banner and titles come from the player's nation in his record, so they are drawn at
 * once and again when that changes. The rest waits for the ladder's reply, which refresh() spreads
 * over podium, attempts and opponent pool. Another batch is usually drawn from the pool, and only
 * now and then asked of the server, whose reply again passes through refresh().
 */
#include <array>

#include "actions/steps.h"
#include "core/language.h"
#include "features/arena/attempts.h"
#include "features/arena/opponents.h"
#include "features/arena/tabs.h"
#include "features/friends/commands.h"
#include "features/role/commands.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/picture_file.h"

namespace arena {
namespace {

constexpr std::int32_t PODIUM_PLACES = 3;

struct NationHonours {
  const char* banner;
  const char* titleKeys[PODIUM_PLACES];
};
// Rows stand in the order of the nation numbers, from 1: nation 2 takes the second row, with
// banner "jingji_shu" and titles "qv_ac_478" to "qv_ac_480". Within a row the titles go from first
// to third place.
constexpr NationHonours NATION_HONOURS[] = {{"jingji_wei", {"qv_ac_475", "qv_ac_476", "qv_ac_477"}},
                                            {"jingji_shu", {"qv_ac_478", "qv_ac_479", "qv_ac_480"}},
                                            {"jingji_wu", {"qv_ac_481", "qv_ac_482", "qv_ac_483"}}};

// The nation's first three on their podium, the player's place among his own, and three opponents.
class QVMenpaiBiwuWin final : public LadderTab {
 public:
  QVMenpaiBiwuWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_name_1", "pvp_tg_mingci1"},
              {"text_name_2", "pvp_tg_mingci2"},
              {"text_name_3", "pvp_tg_mingci3"},
              {"text_note", "pvp_tg_meirijiesuan"},
              {"text_firstone", "pvp_tg_diyi"},
              {"button_buy", "pvp_tg_goumaicishu"},
              {"button_rizhi", "pvp_tg_tiaozhanrizhi"},
              {"button_huan", "pvp_tg_huanyipi"}});
    for (std::int32_t place = 1; place <= PODIUM_PLACES; ++place) {
      faces_[place - 1] =
          &ui::addFace(*this, "face_" + std::to_string(place),
                       [](const std::string& sid) { friends::friend_playerinfo(sid); });
      // Hidden until showPodium has a holder for the place, so an unclaimed place shows no face.
      faces_[place - 1]->setVisible(false);
    }
    showNation();

    onTap("button_rizhi", [] { rodeo_log(SAME_NATION); });
    onTap("button_huan", [this] { showAnotherBatch(); });
    onTap("button_buy", [this] { attempts_.offerOneMore(); });
    // The event carries no data; the new count is already in the record when it is sent.
    addListener(attempts_.purchased(), [this] { showAttempts(); });
    addListener(role::UPDATE_ZHENYING_INFO, [this] { showNation(); });
    ui::hiddenUntil(*this, UI_RODEO_TGOPEN, [this](const net::Reply& reply) { refresh(reply); },
                    {.ask = [] { ui_s_rodeo_tgopen_net(1); }, .givesUp = true});
  }

  // The load's callback uses this page, so it must not arrive once the page has been cleared.
  void otherClear() override { bannerFile_.cancel(); }

  // A player without a nation sees the podium without banner and titles.
  void showNation() {
    const std::int32_t nation = actions::info().zhenying;
    // Other numbers, such as 0, give null instead of an index outside the table.
    const NationHonours* honours =
        nation >= 1 && nation <= 3 ? &NATION_HONOURS[nation - 1] : nullptr;
    for (std::int32_t place = 1; place <= PODIUM_PLACES; ++place)
      write("text_title_" + std::to_string(place),
            honours ? "<" + core::Language::getstr(honours->titleKeys[place - 1]) + ">" : "");

    // The old banner goes before the new one is loaded, so it never stands beside another nation's
    // titles. Clearing the pointer in the same step keeps it from naming a removed image.
    if (banner_) std::exchange(banner_, nullptr)->removeFromParent();
    // Also stops a load still under way, which would otherwise put up the banner of the former
    // nation.
    if (!honours) return bannerFile_.cancel();
    bannerFile_.load("title", honours->banner, "png", [this](const display::Texture& banner) {
      // If no texture came, banner_ stays null and the next showNation() has nothing to remove.
      if (banner) banner_ = &ui<ui::BrelPanel>("banner")->add<display::Image>(banner);
    });
  }

  void refresh(const net::Reply& reply) {
    // A flag of 1 puts the player first, whatever "myrank" says.
    const std::int32_t rank = reply.integer("isfrist") == 1 ? 1 : reply.integer("myrank");
    write("text_rank", core::Language::getstr("qv_ac_484") + "：" + std::to_string(rank));
    showAttempts();
    showPodium(core::splitToKeep(reply.text("rank3"), ','));
    // The pool must take the reply before it draws, or the scrolls would show the previous
    // opponents.
    pool_.take(reply);
    scrolls_.show(pool_.draw());
    // Tests for the key itself: an empty "list" still hides this text, while a reply without one
    // shows it above no scrolls.
    ui("text_firstone")->setVisible(!reply.has("list"));
  }

  // Four fields for each holder: place, id, name and face.
  void showPodium(const std::vector<std::string>& fields) {
    // "1,501,A,3,2,640,B,7" puts A with face 3 on place 1 and B with face 7 on place 2. An
    // incomplete group at the end is ignored.
    for (std::size_t at = 0; at + 4 <= fields.size(); at += 4) {
      const std::int32_t place = core::toInteger(fields[at]);
      // The place comes from the reply and indexes faces_, so it must lie between 1 and 3.
      if (place < 1 || place > PODIUM_PLACES) continue;
      faces_[place - 1]->show({.sid = fields[at + 1], .face = core::toInteger(fields[at + 3])});
      faces_[place - 1]->setVisible(true);
      write("text_name_" + std::to_string(place), fields[at + 2]);
    }
  }

  void showAttempts() { write("text_attempts", attempts_.line()); }

  void showAnotherBatch() {
    // Asking also counts the tap, so this must be called exactly once for each.
    if (pool_.wantsNewList())
      ui_s_rodeo_tgopen_net(2);
    else
      scrolls_.show(pool_.draw());
  }

  const Attempts attempts_{SAME_NATION};
  OpponentPool pool_{SAME_NATION};
  ui::Backdrop court_{*this, "scene", "arena_podium", "jpg"};
  ui::RowList<IconQVgerenjingjiitem, Holder> scrolls_{*this, "panel_context"};
  ui::PictureFile bannerFile_;
  // The image belongs to the "banner" panel; this pointer serves to remove it.
  display::Image* banner_ = nullptr;
  std::array<ui::FaceButton*, PODIUM_PLACES> faces_{};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> nationLadder() {
  return std::make_unique<QVMenpaiBiwuWin>();
}

}  // namespace arena
