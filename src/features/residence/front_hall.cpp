/*
 * Runs the hall's window: plaques to read and doors to other features. The layout step hangs the
 * plaques, connects the taps and listens for events; `refresh` then draws them from two sources,
 * the player's level and the flags in `getArr_`. Reading a plaque may send a claim, but its flag
 * changes only when `PLAQUE_CLAIMED` comes back. `markClaimed` then redraws, updates the shared
 * hint that something waits, and tells the player.
 */
#include "features/residence/front_hall.h"

#include <algorithm>
#include <array>

#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/corps/commands.h"
#include "features/residence/commands.h"
#include "ui/blocks/backdrop.h"

namespace residence {
namespace {

struct Plaque {
  const char* nameKey;
  int level = 0;  // the level that the player needs
};
// The position ties a plaque to its flag in `getArr_` and, plus 1, to its ids, pictures and number
// in the command, so the order must stay.
constexpr std::array<Plaque, 8> PLAQUES{{{"qv_zz_fm_bfp"},
                                         {"qv_zz_fm_zbp"},
                                         {"qv_zz_fm_zzp"},
                                         {"qv_zz_fm_sjp"},
                                         {"qv_zz_fm_bwp"},
                                         {"qv_zz_fm_bzt"},
                                         {"qv_zz_fm_yjdq", 1000},
                                         {"qv_zz_fm_jsrh"}}};

std::string numberOf(std::size_t plaque) {
  return std::to_string(plaque + 1);
}

// A plaque without a level of its own needs 0; the seventh opens at 1000.
bool isOpen(std::size_t plaque) {
  return actions::info().level >= PLAQUES[plaque].level;
}

void toastKey(std::string_view key) {
  core::alertWindowQV(core::Language::getstr(key));
}

// Eight plaques, each with a guide and a reward for reading it, above the doors to four features.
class QVZZFumenWin final : public ui::GameNewWindow {
 public:
  QVZZFumenWin() : GameNewWindow(ATLAS) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"caption", "qv_ac_1297"}});
    for (std::size_t plaque = 0; plaque < PLAQUES.size(); ++plaque) hang(plaque);
    ui<ui::BrelNewButton>("btn_tournament")
        ->add<display::Image>(ui::picture(ATLAS, "qvzzbiaoqian"));
    onTap("btn_adventure", [] { core::openWindow("qvzzqiyuwin"); });
    onTap("btn_tournament", [this] { enterTournament(); });
    onTap("btn_formation", [] { core::openWindow("qvbaguazhenwin"); });
    onTap("btn_closed", [] { toastKey("qv_zz_fm_notopen"); });

    addListener(LOBBY_OPENED, [this](const Lobby& lobby) {
      getArr_ = core::splitToKeep(lobby.getstr, ',');
      cid_ = lobby.cid;
      refresh();
    });
    addListener(PLAQUE_CLAIMED, [this](int plaque) { markClaimed(plaque); });
    // Keeps the corps up to date while the window is open, so that the tournament door uses the
    // new one.
    addListener(corps::ON_SET_NEW_CID_DATA, [this](const std::string& cid) { cid_ = cid; });
    addListener(core::LEVEL_UP, [this] { refresh(); });
    // Draws the locks before any reply has come. No marks show yet, since `getArr_` is empty. The
    // plaques must be hung by now, because `refresh` uses their marks unchecked.
    refresh();
  }

  void hang(std::size_t plaque) {
    constexpr double MARK_SIZE = 146, MARK_REACH = 5;
    const std::string number = numberOf(plaque);
    auto& button = *ui<ui::BrelNewButton>("drag_btn_" + number);
    button.add<display::Image>(ui::picture(ATLAS, "qvzzbtn_sign" + number));
    onTap(button, [this, plaque] { read(plaque); });
    write("drag_text_" + number, core::Language::getstr(PLAQUES[plaque].nameKey));
    // Lets a tap on the picture reach the button; the mark below gives way for the same reason.
    ui("drag_img_" + number)->setTouchable(false);

    auto& mark = ui<ui::BrelPanel>("screen")->add<display::Image>(ui::picture("wujiang_select"));
    mark.setName("mark_" + number);
    mark.resize(MARK_SIZE, MARK_SIZE);
    mark.moveTo(button.x() - MARK_REACH, button.y() - MARK_REACH);
    mark.setTouchable(false);
    marks_[plaque] = &mark;
  }

  void reSetScalingWin() override {
    const double p = scalingProportion;
    // The room shrinks only in height, and so still fills the width.
    ui("room")->setScaleY(p);
    for (const char* id :
         {"screen", "btn_adventure", "btn_tournament", "btn_formation", "btn_closed"}) {
      DisplayObject& part = *ui(id);
      // Moves the part right by half the width it loses, which keeps its centre in place. With x =
      // 100, a width of 200 and p = 0.9 it goes to 110 and becomes 180 wide, still centred on 200.
      part.moveTo(part.x() + part.width() * (1 - p) / 2, part.y() * p);
      part.setScale(p);
    }
    // The names shrink less than their plates, so that they can be read on a low screen.
    constexpr double NAME_SIZE = 34, SMALLEST_SCALE = 0.85;
    // Enlarges the font against the scale once p falls below 0.85. At p = 0.5 the size is 57.8,
    // which scaled by half looks like 28.9, or 85 percent of 34. From 0.85 upwards the factor
    // stays 1.
    for (std::size_t plaque = 0; plaque < PLAQUES.size(); ++plaque)
      ui<ui::BrelNewText>("drag_text_" + numberOf(plaque))
          ->fSize(NAME_SIZE * std::max(1.0, SMALLEST_SCALE / p));
    DisplayObject& caption = *ui("caption");
    // Scales the place of the caption's centre but not its size: with y = 20, a height of 40 and p
    // = 0.5 the centre goes from 40 to 20, and y becomes 0.
    caption.setY((caption.y() + caption.height() / 2) * p - caption.height() / 2);
  }

  bool isUnclaimed(std::size_t plaque) const {
    // A plaque beyond the flags counts as claimed, so nothing can be claimed before the reply or
    // past the end of a short one.
    return plaque < getArr_.size() && getArr_[plaque] == "0";
  }

  void refresh() {
    for (std::size_t plaque = 0; plaque < PLAQUES.size(); ++plaque) {
      ui<ui::BrelNewButton>("drag_btn_" + numberOf(plaque))->enabledEx(isOpen(plaque));
      ui("drag_img_" + numberOf(plaque))->setGrey(isOpen(plaque) ? 0 : 1);
      marks_[plaque]->setVisible(isOpen(plaque) && isUnclaimed(plaque));
    }
  }

  void read(std::size_t plaque) const {
    // The guide below opens either way; only an unclaimed plaque also sends the claim.
    if (isUnclaimed(plaque)) getQianTingGetData(numberOf(plaque));
    core::openWindow("qvzzqiantinginfo",
                     core::Fields(platform::Json{{"uiname", numberOf(plaque)}}));
  }

  void markClaimed(std::size_t plaque) {
    // Ignores a claim that has no plaque or no flag. A negative number from the event has become a
    // huge one here and is caught too.
    if (plaque >= std::min(PLAQUES.size(), getArr_.size())) return;
    getArr_[plaque] = "1";
    refresh();
    // Reads the marks that `refresh` has just set, so it must come after it. A reward behind a
    // locked plaque doesn't count as waiting.
    const bool waiting = std::ranges::any_of(marks_, &DisplayObject::visible);
    core::PublicData::getInstance().isziZhai = waiting ? 1 : 0;
    core::send(core::CHANGE_ISZIZHAI);
    core::alertWindowQV(core::Language::getstr("qv_zz_fm_yd") +
                        core::Language::getstr(PLAQUES[plaque].nameKey) +
                        core::Language::getstr("qv_zz_fm_jl"));
  }

  void enterTournament() const {
    // Without a corps, two messages take the place of the page.
    if (!cid_.empty() && cid_ != "0") return core::openPage("qvzzbwdhwin", cid_);
    toastKey("qv_zz_bwdhrk1");
    toastKey("qv_zz_bwdhrk2");
  }

  ui::Backdrop title_{*this, "title", "qvzztilte", "png", "title"};
  // Filled by `hang`, one for each plaque, and null before that.
  std::array<DisplayObject*, PLAQUES.size()> marks_{};
  std::vector<std::string> getArr_;  // the plaques' flags; empty until the reply has come
  std::string cid_ = "0";
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> frontHall() {
  return std::make_unique<QVZZFumenWin>();
}

}  // namespace residence
