/*
 * Builds the layers of the battlefield and animates what lies over the fighters. `bind` makes the
 * overlays once, when the page has been built, and later calls only show, move or fade them; the
 * boss map alone is made anew for each challenge. The tweens run on `juggler`, which the frames
 * drive while the page is watched and `catchUp` drives otherwise. A challenge goes through
 * `beginChallenge`, `showDigit` and `liftCover`, and the end of that last fade calls `dropCover`.
 */
#include "features/battle/war_field.h"

#include "actions/steps.h"
#include "core/language.h"
#include "display/toolkit.h"
#include "model/stages.h"

namespace battle {
namespace {

using namespace std::chrono_literals;

constexpr double WIDTH = 1080, HEIGHT = 600;
constexpr double BELOW_TITLE = 10;  // more than the gap between the title's bar and the log

display::Texture overlay(const std::string& name) {
  return ui::picture("cn_newui1", name);
}

}  // namespace

// The elements that `bind` looks up exist only after the page is built. Until then the overlay
// pointers are null, so calls that touch them have to wait.
WarField::WarField(ui::Window& page) : Block(page) {
  page.whenBuilt([this] { bind(); });
}

void WarField::bind() {
  display::Container& field = ground();
  giveUp(0);
  maps_ = &field.add<display::Container>();
  loadMapBg2();
  loadMapBg();

  search_ = &field.add<display::Container>();
  search_->setY(260);
  search_->add<display::Quad>(WIDTH, 80, 0x140804).setAlpha(0.6);  // a dark band behind the text
  souzuoText = &search_->add<ui::BrelNewText>(WIDTH, 80, 0xFFFF00, 0x000000, 50);
  souzuoText->setName("souzuoText");
  hideSearch();
  StartImg = &addOverlay("fighting", 294, 184);
  WinImg = &addOverlay("warwin", 347, 198);
  LoseImg = &addOverlay("warlose", 347, 198);
  BlackQu = &field.add<display::Quad>(WIDTH + 2, HEIGHT, 0x00000F);
  BlackQu->setName("BlackQu");
  tiaozhanImg = &addOverlay("tiaozhanlefttexet", 240, 0);
  tiaozhanNum = &addOverlay("tiaozhanleft3", 496, 250);
  dropCover();
  owner_.addListener(BlackQuTween.finished, [this] { dropCover(); });
  caughtUp_ = display::Toolkit::get().clock.now();
}

display::Image& WarField::addOverlay(const char* picture, double x, double y) {
  auto& image = ground().add<display::Image>(overlay(picture));
  image.setName(picture);
  image.moveTo(x, y);
  image.setVisible(false);
  return image;
}

// If the map can't be loaded, fights go on without a backdrop.
void WarField::loadMapBg() {
  bg_loader.load("qvwarbg", "jpg", [this](const display::Texture& map) {
    if (!map || owner_.disposed()) return;
    // Goes to place 0, beneath the tiles of `loadMapBg2`, however late the picture arrives.
    auto& war_bg = maps_->add(std::make_unique<display::Image>(map), 0);
    war_bg.setName("war_bg");
    war_bg.resize(WIDTH, HEIGHT);
  });
}

void WarField::loadMapBg2() {
  background2 = &maps_->add<display::Image>(overlay("warTile"));
  background2->setWidth(WIDTH);
}

void WarField::loadBossMapBg() {
  removeBossMapBg();
  auto map = std::make_unique<ui::BrelNewImage>("qvtiaozhanbg", WIDTH, HEIGHT, "", "jpg");
  map->setName("war_Bossbg");
  // Taking the place of `background2` pushes that one up, so the boss map lies beneath the tiles
  // but above `war_bg`.
  war_Bossbg =
      display::Watch<display::Image>(maps_->add(std::move(map), maps_->indexOf(*background2)));
}

void WarField::removeBossMapBg() {
  if (war_Bossbg) war_Bossbg->removeFromParent();
}

void WarField::setWatched(bool watched) {
  catchUp();
  display::MotionClock& frames = display::Toolkit::get().motion;
  watched ? frames.attach(juggler) : frames.detach(juggler);
}

// Advances in small steps, because the end of one tween starts the next.
void WarField::catchUp() {
  constexpr ui::Duration STEP = 50ms, LONGEST = 1s;
  const ui::Duration now = display::Toolkit::get().clock.now();
  // `caughtUp_` moves on even while the frames drive the clock, so that watched time isn't played
  // again after a detach. A gap beyond a second is cut to one; 120 ms becomes steps of 50, 50 and
  // 20.
  ui::Duration behind = std::min(now - std::exchange(caughtUp_, now), LONGEST);
  for (; !juggler.clock() && juggler.moving() && behind > 0ms; behind -= STEP)
    juggler.advance(std::min(behind, STEP));
}

void WarField::stageName(const std::string& name) {
  owner_.ui<display::Text>("text_stagename")->setText(name);
}

void WarField::showCurrentStage() {
  const auto* stage = model::FubenLib::getInstance().getStageById(actions::info().curfbid);
  stageName(stage ? stage->stagename : "");
}

// Clipped even at its full height: a fourth row of fighters would lie over the log. Where it is cut
// it ends behind the title, or a stripe of it would look out below.
void WarField::giveUp(double foot) {
  // With a foot of 100 the clip is 600 - 110 = 490 high and the title moves up by 100; a foot of 0
  // gives back the full 600.
  ground().setClip(display::Rect{0, 0, WIDTH, HEIGHT - (foot > 0 ? foot + BELOW_TITLE : 0)});
  owner_.ui("panel_title")->setY(-foot);
}

void WarField::showSearch(int left) {
  souzuoText->setText(core::Language::getstr("qv_ac_579") + "....." + std::to_string(left));
  search_->setVisible(true);
}

// `WinTween` serves both pictures, so the other one is hidden first; it could stand there half
// faded once the tween is restarted for this one.
void WarField::showResult(bool won) {
  (won ? LoseImg : WinImg)->setVisible(false);
  fade(WinTween, won ? *WinImg : *LoseImg, 1s);
}

void WarField::fade(display::Tween& tween, display::DisplayObject& picture, ui::Duration hold) {
  raise(picture);
  juggler.attach(tween.restart(1s).fadeTo(picture, 0).delay(hold));
}

void WarField::raise(display::DisplayObject& object) {
  object.setAlpha(1);
  object.setVisible(true);
  ground().put(object);
}

void WarField::beginChallenge() {
  dropCover();
  raise(*BlackQu);
  raise(*tiaozhanImg);
  // `raise` has made the picture opaque. These are the start values of the tween, in which it
  // slides from 0 to 100 and fades in.
  tiaozhanImg->setY(0);
  tiaozhanImg->setAlpha(0);
  juggler.attach(
      tiaozhanImgTween.restart(1s).moveTo(*tiaozhanImg, 240, 100).fadeTo(*tiaozhanImg, 1));
  loadBossMapBg();
}

void WarField::showDigit(int digit) {
  tiaozhanNum->setName("tiaozhanleft" + std::to_string(digit));
  tiaozhanNum->setTexture(overlay(tiaozhanNum->name()));
  raise(*tiaozhanNum);
}

void WarField::liftCover() {
  juggler.attach(BlackQuTween.restart(500ms).fadeTo(*BlackQu, 0));
}

void WarField::dropCover() {
  // A cover that is still fading must lose its tween here, or the end of that tween would hide the
  // cover of a challenge begun meanwhile.
  juggler.detach(BlackQuTween);
  juggler.detach(tiaozhanImgTween);
  BlackQu->setVisible(false);
  tiaozhanImg->setVisible(false);
  tiaozhanNum->setVisible(false);
}

}  // namespace battle
