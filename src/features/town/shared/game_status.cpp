/*
 * Builds the older town's status bar and keeps its figures, guide arrows and gift countdown up to
 * date. The constructor only sets the scale and the listeners for hiding and showing; the parts
 * are made when the bar first comes onto the stage. `listen` runs last there, because its handlers
 * use the widgets without checking that they exist. From then on events drive everything: counts
 * redraw the figures, guide and level events place arrows under the mission button, and a gift
 * event starts the timer behind `tick`.
 */
#include "features/town/shared/game_status.h"

#include <algorithm>

#include "actions/game_data_center.h"
#include "actions/steps.h"
#include "core/formatting.h"
#include "core/game.h"
#include "core/language.h"
#include "features/town/shared/top_tool_bar.h"
#include "frame/town/scene_frame.h"
#include "model/guide_flags.h"
#include "resources/res_lib.h"
#include "ui/blocks/face_button.h"
#include "ui/item_window.h"

namespace town {
namespace {

using actions::getMe;
using actions::info;
namespace guides = model::JuqingLib;

constexpr double PANEL_Y = 30;
constexpr int WOOD = 450;  // the item that stands for wood
constexpr std::int32_t LEVEL_OF_DAILY = 18;
constexpr std::int32_t GUIDED_TASK = 10022;
constexpr display::Rgb YELLOW = 0xFFFF00;
constexpr int BLUE_RIM = 0x144060;

// Some share a bare medal; those have a sign laid over it.
struct Opener {
  const char* picture;
  const char* sign;
  // Serves as the button's name too. `addButtons` finds three buttons again by it, so
  // "gamemisson", "meiriyindao" and "gifttimewin" must stay in the table.
  const char* window;
  double x, y;
};
// Places count from 0 along the row: the one at 5 has x = 8 + 5 * 133 = 673. The lower row fills
// places 0 to 7, and the upper row has only 5 to 7, to the right of the player's figures.
constexpr double LEFT = 8, PITCH = 133, LOWER_ROW = 176;
constexpr Opener OPENERS[] = {
    {"Aniu_bt_mubiao", nullptr, "gamemisson", LEFT, LOWER_ROW},
    {"Aniu_bt_richang", "town_sign_daily", "meiriyindao", LEFT + PITCH, LOWER_ROW},
    {"Aniu_bt_richang", "town_sign_mail", "youxiang", LEFT + 2 * PITCH, LOWER_ROW},
    {"Aniu_bt_shangdian", nullptr, "friendQV", LEFT + 3 * PITCH, LOWER_ROW},
    {"AbuttonFriend", "town_sign_shop", "shop", LEFT + 4 * PITCH, LOWER_ROW},
    {"AbuttonFriend", "town_sign_training", "xiulian", LEFT + 5 * PITCH, LOWER_ROW},
    {"AbuttonFriend", "town_sign_ranking", "paihangwin", LEFT + 6 * PITCH, LOWER_ROW},
    {"Aniu_bt_richang", "town_sign_tasks", "Task", LEFT + 7 * PITCH, LOWER_ROW},
    {"Aniu_bt_vip", nullptr, "vipwin", LEFT + 5 * PITCH, 0},
    {"bt_notic", nullptr, "noticewin", LEFT + 6 * PITCH, 0},
    {"h_gift_icon", nullptr, "gifttimewin", LEFT + 7 * PITCH, 0},
};

ui::BrelNewText& addText(display::Container& panel, const display::Rect& place, double size,
                         const char* text, display::Rgb colour = display::WHITE,
                         int outline = ui::NO_OUTLINE) {
  auto& made = panel.add<ui::BrelNewText>(place.width, place.height, colour, outline, size, text);
  made.fSize(size);
  made.setAutoShrink(true);
  made.moveTo(place.x, place.y);
  return made;
}

}  // namespace

GameStatus::GameStatus() {
  const double scale = core::Game::getInstance().offsetScale;
  setScale(scale);
  addListener(core::HIDE_GAME_STATUS, [this] { setVisible(false); });
  addListener(ui::DECORATION_OFF, [this] { setVisible(false); });
  addListener(ui::DECORATION_ON, [this] { setVisible(true); });
}

void GameStatus::onAdded() {
  // Coming onto the stage a second time must not build the parts again; a set `panel_` shows that
  // they are there.
  if (panel_ || disposed()) return;
  moveTo(0, 0);
  auto& overlay = add<frame::SceneBgTopFrame>();
  overlay.setScale(1);  // this bar is scaled already
  overlay.setTouchable(false);
  panel_ = &add<display::Container>();
  panel_->setY(PANEL_Y);
  loadInfoBar();
  // The buttons come before the gift, whose glow and time are placed by the gift button's
  // position.
  addButtons();
  addGift();
  addTexts();
  addExperience();
  // Added to the bar itself and not to `panel_`, so it stays in view when the panel is hidden.
  add<TopToolBar>();
  listen();
}

void GameStatus::loadInfoBar() {
  loader_.emplace(
      resources::LibData(resources::ResLib::getInstance().getCurResPath("char_info_bar.png")));
  // Subscribed before `load`, so that the end of loading can't be missed.
  keep(loader_->completed.subscribe([this] {
    auto bar = std::make_unique<display::Image>(loader_->getBitmap());
    // Face and bar may arrive in either order. With a face at index 0 the bar goes in at 1;
    // without one it takes 0, and `showFace` later slips the face in beneath it. Both ways the bar
    // lies over the face and under the buttons.
    panel_->add(std::move(bar), face_ ? 1 : 0);
    setVisible(true);
  }));
  loader_->load();
}

void GameStatus::addButtons() {
  for (const Opener& opener : OPENERS) {
    auto& button = panel_->add<ui::BrelNewButton>(opener.picture);
    if (opener.sign) button.TopPic(opener.sign);
    button.setName(opener.window);
    button.moveTo(opener.x, opener.y);
    // Holding `opener` by reference is sound because the table lives as long as the program.
    // `mission_` is still null while the loop runs, but is set before a tap can come.
    onTap(button, [this, &opener] {
      if (mission_->name() == opener.window) {
        hideHint();
        level_hideHint();
      }
      core::openWindow(opener.window);
    });
  }
  const auto named = [this](std::string_view window) {
    return static_cast<ui::BrelNewButton*>(panel_->find(window));
  };
  mission_ = named("gamemisson");
  daily_ = named("meiriyindao");
  gift_ = named("gifttimewin");
  // Hidden until the player is known to have reached level 18; `onCountChange` and `onLevelHint`
  // bring it out.
  daily_->setVisible(false);
}

void GameStatus::addGift() {
  glow_ = &panel_->add<ui::brelMovie>();
  glow_->images(
      resources::ResLib::getInstance().getTextures(ui::atlasOf(nullptr), "h_gift_icon000"));
  glow_->setName("gift_glow");
  glow_->moveTo(gift_->x(), gift_->y());
  // The glow lies over the gift button, so it must let taps through to it.
  glow_->setTouchable(false);
  glow_->setVisible(false);
  glow_->start();
  left_ = &addText(*panel_, {gift_->x(), gift_->y() + 144, gift_->width(), 28}, 20, "00:00:00",
                   YELLOW, BLUE_RIM);
  left_->setName("gift_time");
  timer_ = &every(std::chrono::seconds{1}, [this] { tick(); });
  // At rest until `offerGift` has a time to count.
  timer_->stop();
}

void GameStatus::addTexts() {
  // These values stand only until the first `onCountChange`.
  money_ = &addText(*panel_, {204, 98, 116, 26}, 18, "-1");
  coin_ = &addText(*panel_, {384, 98, 116, 26}, 18, "-1");
  name_ = &addText(*panel_, {154, 18, 210, 28}, 18, "");
  name_->setAlign(display::HAlign::Left);
  level_ = &addText(*panel_, {470, 54, 110, 28}, 20, "0", YELLOW, BLUE_RIM);
  level_->setAlign(display::HAlign::Right);
  pickup_ = &addText(*panel_, {350, 55, 110, 26}, 16, "0");
  pickup_->setAlign(display::HAlign::Left);
  vip_ = &panel_->add<display::Image>(ui::picture("AiconVIP0"));
  vip_->moveTo(440, 14);
}

void GameStatus::addExperience() {
  exp_ = &panel_->add<PercentBar>(107, 22, 2, 1, 105, 20, "");
  exp_->moveTo(194, 58);
  exp_->bgSkin(ui::picture("menu_exp_bg"));
  exp_->numSkin(ui::picture("menu_blue"));
  const display::Image& ground = *exp_->bgSkin();
  // The fill is 4 smaller than its ground and set in by 2, which leaves an even rim: a ground of
  // 100 by 20 takes a fill of 96 by 16.
  exp_->numSkin()->resize(ground.width() - 4, ground.height() - 4);
  exp_->numSkin()->moveTo(ground.x() + 2, ground.y() + 2);
  exp_->resetValue(1, 1000);
  exp_->tooltib = core::Language::getstr("exp");
}

void GameStatus::listen() {
  addListener(core::HEADCOUNT_CHANGED, [this] { onCountChange(); });
  addListener(core::GOTO_FRIEND, [this] { showWhole(false); });
  addListener(core::GOTO_BACK, [this] { showWhole(true); });
  addListener(actions::UPDATE_LEFT_UP_FACE_IMAGE, [this] { showFace(); });
  addListener(core::ACTIVITY_SHOW_HEAVEN, [this] { panel_->setVisible(false); });
  addListener(core::ACTIVITY_HIDE_HEAVEN, [this] { panel_->setVisible(true); });
  addListener(model::COMPLETE_ONE_TESK, [this](const model::Task& task) { onTaskCompleted(task); });
  addListener(core::CHANGE_JIAOCHENG, [this] { onGuideChanged(); });
  // The gift window listens for the same event, and the two count down separately.
  addListener(core::UPDATE_GIFT_TIME_ITEMS,
              [this](const core::GiftTime& gift) { offerGift(gift); });
  addListener(core::DAILY_GUIDE, [] { core::openWindow("meiriyindao"); });
  addListener(core::HINT_LEVEL_UP, [this] { onLevelHint(); });
}

void GameStatus::onCountChange() {
  model::UserInfo& player = info();
  // The button is only ever shown here, never hidden again.
  if (player.level >= LEVEL_OF_DAILY) daily_->setVisible(true);
  player.mutou = getMe().getPackCount(WOOD);
  money_->setText(core::toText(player.money));
  coin_->setText(core::toText(player.coin));
  // The experience bar holds the level last drawn, so the label is rewritten only when the level
  // changes.
  if (player.level != exp_->level()) {
    exp_->level(player.level);
    level_->setText("LV:" + std::to_string(player.level));
  }
  exp_->resetValue(player.exp, player.expMax);
  pickup_->setText(std::to_string(core::toInteger(player.pickupcount)) + "/" +
                   std::to_string(core::toInteger(player.pickupmax)));
  name_->setText(player.myName);
  ui::showVipBadge(*vip_, player.vip);
}

// The picture of the bar lies over the face, which shows through its ring.
void GameStatus::showFace() {
  if (face_) face_->removeFromParent();
  const int face = std::max(1, core::toInteger(info().headUrl));  // a new role has none
  face_ = &panel_->add(
      std::make_unique<display::Image>(ui::picture("user_face_" + std::to_string(face))), 0);
  face_->resize(128, 128);
  face_->moveTo(10, 10);
  name_->setText(info().myName);
}

void GameStatus::showWhole(bool shown) {
  if (face_) face_->setVisible(shown);
  panel_->setVisible(shown);
}

// The hints

void GameStatus::showHint(const std::string& direction) {
  hintBelowMission(guideHint_, direction, 80);
}

void GameStatus::hideHint() {
  if (guideHint_) guideHint_->dispose();
}

void GameStatus::level_hideHint() {
  if (levelHint_) levelHint_->dispose();
}

void GameStatus::hintBelowMission(display::Watch<ui::HintEffect>& hint,
                                  const std::string& direction, double distance) {
  // One arrow for each watch: the former goes before the new one is made. The guide's arrow and
  // the level's have their own watches and can be up together.
  if (hint) hint->dispose();
  auto& added = add<ui::HintEffect>(direction);
  // The arrow belongs to the bar and not to the panel, so the panel's own y is added. With a
  // button 100 high and a distance of 80, y is 30 + 176 + 100 + 80 = 386.
  added.moveTo(mission_->x() + mission_->width() / 2,
               panel_->y() + mission_->y() + mission_->height() + distance);
  hint = display::Watch(added);
}

void GameStatus::onTaskCompleted(const model::Task& task) {
  if (task->taskid != GUIDED_TASK) return;
  showHint("up");
  getMe().cur_task_data = task;
}

void GameStatus::onGuideChanged() {
  // Goes on only when the eighth step is no longer open and the ninth still is. The ninth is saved
  // before the arrow shows.
  if (guides::canJuqing("buzhen_zhiyin8") || !guides::canJuqing("buzhen_zhiyin9")) return;
  guides::saveClientData("buzhen_zhiyin9");
  showHint("up");
}

void GameStatus::onLevelHint() {
  const std::int32_t level = info().level;
  if (level == LEVEL_OF_DAILY) daily_->setVisible(true);
  // Level 18 brings out the daily button and stops here; only 10 and 19 have an arrow. The old
  // level arrow is taken down even if the new level's flag turns out to be closed.
  if (level != 10 && level != 19) return;
  level_hideHint();
  const char* flag = level == 10 ? "shengjijiangli_1" : "shengjijiangli_19level";
  if (!guides::canJuqing(flag)) return;
  guides::saveClientData(flag);
  hintBelowMission(levelHint_, "up", 40);
}

// The gift for the time online

void GameStatus::offerGift(const core::GiftTime& gift) {
  const bool offered = !gift.items.empty();
  left_->setVisible(offered);
  gift_->setVisible(offered);
  if (!offered) {
    glow_->setVisible(false);
    return timer_->stop();
  }
  count_ = gift.lasttime - core::snsdata::getInstance().ServerTime;
  // With `lasttime` 1000 and the server at 940, 60 seconds remain and the glow goes out. At 1010
  // the result is -10: a glow already lit stays lit, and the count becomes 0.
  if (count_ >= 0) glow_->setVisible(false);
  count_ = std::max(count_, 0.0);
  left_->setText(core::timeStr(count_));
  timer_->start();
}

void GameStatus::tick() {
  // The glow lights on the tick after the count has reached 0. The timer runs on, so a gift that
  // was due from the start is lit by its first tick.
  if (count_ > 0)
    --count_;
  else
    glow_->setVisible(true);
  left_->setText(core::timeStr(count_));
}

}  // namespace town
