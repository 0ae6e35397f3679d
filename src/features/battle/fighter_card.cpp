/*
 * Shows a fighter as a card and animates the blows it deals and takes. `SetAtkData` or
 * `setBeAtkData` stores an outcome first; `Atk` then starts the attacker's lunge, and the attacker
 * calls `beAtkFn` on its targets when the lunge or the skill's banner ends. Lunge and recoil share
 * the tween `move_`, so `beAtak` tells `AtkEnd` which outcome to show. Of the values, `trueHp` is
 * the known outcome, `nextHp` what the running action leads to, and `curHp` what is drawn.
 * `OverAtkEnd` draws them, and the end of the health bar's tween decides whether the fighter is
 * dead.
 */
#include "features/battle/fighter_card.h"

#include <algorithm>

#include "actions/steps.h"
#include "display/fonts.h"
#include "display/toolkit.h"
#include "features/battle/portraits.h"
#include "resources/res_lib.h"
#include "ui/blocks/face_button.h"

namespace battle {
namespace {

using namespace std::chrono_literals;
using display::DisplayObject;
using display::HAlign;

constexpr double FIELD = 1080;  // the field's width, beyond which nobody sees a card's signs
constexpr double BAR = 219, PORTRAIT = 110;
constexpr double LUNGE = 50, SHAKE = 25, BANNER_WAY = 400;
constexpr display::Rgb RED_TINT = 0xFF0000, YELLOW_TINT = 0xFFE400, GREEN_TINT = 0x00FF00;

struct Element {
  std::int32_t Hit::*part;
  const char* word;
  display::Rgb colour;
};
// The order is the precedence: `showHit` picks the first element that isn't zero.
constexpr Element ELEMENTS[] = {
    {&Hit::poison, "毒", 0x24E615}, {&Hit::fire, "火", 0xF50C0C}, {&Hit::water, "水", 0x00BAFF}};

void registerFonts() {
  display::Fonts& fonts = *display::Toolkit::get().fonts;
  // The three fonts are registered together, so knowing one stands for knowing them all. "misFont"
  // has just the letters that "Miss" needs.
  if (fonts.knows("myFont")) return;
  const auto add = [&](const std::string& font, std::map<char32_t, std::string> names) {
    std::map<char32_t, display::Texture> letters;
    for (const auto& [letter, name] : names)
      letters[letter] = ui::picture("effect", font + "_" + name);
    fonts.addPictures(font, 100, std::move(letters));
  };
  std::map<char32_t, std::string> figures{{U'+', "plus"}, {U'-', "minus"}};
  for (int digit = 0; digit < 10; ++digit) figures[U'0' + digit] = std::to_string(digit);
  add("myFont", figures);
  add("misFont", {{U'M', "M"}, {U'i', "i"}, {U's', "s"}});
  add("sxFont", {{U'毒', "du"}, {U'火', "huo"}, {U'水', "shui"}});
}

display::Texture portraitOf(const QVWarCharData& data) {
  // The player's own portrait never throws: that card also shows between fights, when there is no
  // fight to abort.
  if (data.id == actions::info().sid)
    return ui::picture(ui::faceName(core::toInteger(data.userFace)));
  if (data.own == "self" || data.own == "other") {
    const std::string name = "user_face_" + data.userFace;
    if (auto face = resources::ResLib::getInstance().getTexture("cn_newui1", name)) return face;
    throw std::runtime_error("there is no " + name);
  }
  // Drops a suffix that starts with 'g': "305g2" looks up monster "305". Without a 'g', `find`
  // returns `npos` and the whole id is used.
  const std::string id = data.id.substr(0, data.id.find('g'));
  if (const auto* monster = model::FubenLib::getInstance().getMonster(id))
    return monsterHead(monster->headstr);
  throw std::runtime_error("there is no monster " + id);
}

display::Image& addCentred(display::Container& parent, const std::string& picture,
                           std::size_t index = display::Container::TOP) {
  auto& image = parent.add(std::make_unique<display::Image>(ui::picture(picture)), index);
  image.setPivot(image.width() / 2, image.height() / 2);
  return image;
}

// Flipping turns the object over its left edge, so it is moved right by its width to cover the
// same place. At x 30 with a width of 100 it is then drawn from 130 back to 30.
void mirrorInPlace(DisplayObject& object) {
  object.setScaleX(-object.scaleX());
  object.setX(object.x() + object.width());
}

void showFigures(display::Text& figures, const std::string& text, display::Rgb colour) {
  figures.setText(text);
  figures.setColour(colour);
}

// The banner has arrived after 0.6 of its time, and stands for the rest.
double myTransition(double part) {
  // Of the banner's 900 ms, the first 540 move it and the last 360 hold it; at part 0.3 it is half
  // way.
  return std::min(part / 0.6, 1.0);
}

}  // namespace

QVWarCharItemWinOld::QVWarCharItemWinOld(display::MotionClock& juggler)
    : GameItemWindow("cn_newui"),
      juggler_(juggler),
      portrait_(ui<Container>("user_bg")->add<display::Image>()),
      deadImg(addCentred(body_, "dead")),
      warEffect(addEffect("wareffect_")),
      warEffectB(addEffect("wareffectb_")),
      Skilltext(SkillSprit.add<Text>(350, 70, 0xFFFC00, 0x5B1818, 45)),
      atkHp(addFigures(body_, WIDTH, 100, "myFont")),
      addHpText(addFigures(body_, WIDTH, 100, "myFont")),
      HpSprit(body_.add<Container>()),
      SXhptext(addFigures(HpSprit, 200, 80, "sxFont")),
      hpFontText(addFigures(HpSprit, 300, 100, "myFont")) {
  registerFonts();
  for (const char* id : {"panel_144", "user_bg"}) ui<ui::BrelPanel>(id)->hideBackground();
  for (const char* id : {"hpz_img", "flz_img"}) {  // the lost parts grow from the bar's right end
    DisplayObject& lost = *ui(id);
    // Must happen while the part still has its full width, because the extent gives the pivot; the
    // width goes to 0 only afterwards.
    lost.setPivot(lost.extent().width, 0);
    lost.setX(lost.x() + BAR);
    lost.setWidth(0);
  }
  deadImg.moveTo(70, 100);
  Skilltext.setBold(true);
  Skilltext.setAutoShrink(true);
  SkillSprit.moveTo(100, 160);
  SkillSprit.setVisible(false);
  SXhptext.setAlign(HAlign::Right);
  hpFontText.setAlign(HAlign::Left);
  hpFontText.setX(200);
  const std::pair<DisplayObject*, const char*> UNSEEN[] = {
      {&deadImg, "deadImg"}, {&atkHp, "atkHp"}, {&addHpText, "addHpText"}, {&HpSprit, "HpSprit"}};
  for (const auto& [part, name] : UNSEEN) {
    part->setAlpha(0);
    part->setName(name);
  }
  SkillSprit.setName("SkillSprit");
  StatusArr.setName("StatusArr");

  // Connected once, as the tweens themselves are restarted for one action after another.
  addListener(move_.finished, [this] { AtkEnd(); });
  addListener(banner_.finished, [this] { SkillEnd(); });
  addListener(hpCover_.finished, [this] { HpChangEnd(); });
  // So the health bar moves only when the number has risen: `showHit` and `showStrike` change
  // `curHp`, and this draws it.
  for (display::Tween* rising : {&damageFloat_, &gainFloat_})
    addListener(rising->finished, [this] { OverAtkEnd(); });
}

display::Container& QVWarCharItemWinOld::loadBody() {
  // Must come first, since the panel is looked up in what it loads.
  loadUIXml();
  return *ui<Container>("panel_144");
}

ui::BrelNewText& QVWarCharItemWinOld::addFigures(Container& parent, double width, double size,
                                                 const char* font) {
  Text& figures = parent.add<Text>(width, 100, RED_TINT, ui::NO_OUTLINE, size);
  figures.setFont(font);
  figures.setWrap(false);
  return figures;
}

ui::brelMovie& QVWarCharItemWinOld::addEffect(const char* frames) {
  auto& effect = body_.add<ui::brelMovie>(80);
  effect.setName(frames);
  effect.images(resources::ResLib::getInstance().getTextures("effect", frames));
  effect.setScaleX(-1);
  effect.setX(180);
  effect.setVisible(false);
  addListener(effect.BrelMovieComplete, [&effect] {
    effect.setVisible(false);
    effect.stop();
  });
  return effect;
}

void QVWarCharItemWinOld::remove_stage_handler() {
  // A tween added to the card belongs in this list too, or its clock would go on moving the parts
  // of a card that has left the stage.
  for (display::Tween* tween : {&move_, &banner_, &hpCover_, &flCover_, &damageFloat_, &gainFloat_,
                                &elementFloat_, &death_})
    if (tween->clock()) tween->clock()->detach(*tween);
  warEffect.stop();
  warEffectB.stop();
  AtkMubiao.clear();
}

void QVWarCharItemWinOld::setData(const QVWarCharData& data, int selfRow, int otherRow) {
  // Comes first because `portraitOf` may throw; the card then still holds the previous fighter's
  // data as a whole.
  portrait_.setTexture(portraitOf(data));
  portrait_.resize(PORTRAIT, PORTRAIT);
  manData = data;
  curHp = trueHp = data.curHp;
  curFl = trueFl = data.curFl;
  ui<Text>("text_name")->setText(data.name);
  ui<Text>("text_lev")->setText(data.leve);
  const bool own = data.onOwnSide();
  zhenying = own ? "self" : "other";
  Parentx = own ? 0 : 1080 - WIDTH;
  // Rows count from 1: row 1 lies at 0 and row 3 at twice HEIGHT.
  Parenty = ((own ? selfRow : otherRow) - 1) * HEIGHT;
  // Turned only once. The body's scale is set outright, but `mirrorInPlace` negates the scale of
  // the texts, so a second turn would leave them unreadable.
  if (!own && !Hatrun) turnToOther();
  OverAtkEnd();
}

// Mirrors the card for the enemy's side. Its texts are mirrored a second time, to stay readable.
void QVWarCharItemWinOld::turnToOther() {
  Hatrun = true;
  body_.setScaleX(-1);
  body_.setX(WIDTH);
  deadImg.setScaleX(-1);
  SkillSprit.setX(20);
  for (Text* figures : {&SXhptext, &hpFontText, &atkHp, &addHpText}) mirrorInPlace(*figures);
  SXhptext.setAlign(HAlign::Left);
  hpFontText.setAlign(HAlign::Right);
  for (const char* id : {"hp_text", "fl_text", "text_name", "text_lev", "hptext_img", "fltext_img"})
    mirrorInPlace(*ui(id));
  for (const char* id : {"hp_text", "fl_text", "text_name"}) ui<Text>(id)->setAlign(HAlign::Right);
  ui("text_name")->setX(ui("text_name")->width() + 20);
}

void QVWarCharItemWinOld::SetAtkData(const Strike& strike) {
  strike_ = strike;
  nextHp = trueHp = strike.hpAfter;
  trueFl = strike.flAfter;
  // Added as doubles, so the sum can't overflow before it is capped. With 90 left, 20 restored and
  // a maximum of 100, the bar goes to 100.
  nextFl = std::min(core::toInteger(double(strike.flAfter) + strike.restoreFl), manData.maxFl);
  // The attacker's signs change at once, while those of a target wait for `showHit`.
  setStatusData(strike.status);
}

void QVWarCharItemWinOld::setBeAtkData(const Hit& hit) {
  hit_ = hit;
  nextHp = trueHp = hit.hpAfter;
  nextFl = trueFl = hit.flAfter;
}

void QVWarCharItemWinOld::Atk(const model::WarSkillDataQV* skill, Targets targets) {
  usesSkill_ = skill;
  if (skill) showBanner(*skill);
  // What is restored at the start of the turn is shown before the blow lands; `showStrike` sets
  // the final value later.
  curHp = std::min(core::toInteger(double(curHp) + strike_.restoreHp), manData.maxHp);
  if (skill && !manData.isMonster())
    curFl = std::min(core::toInteger(curFl - skill->consumption), manData.maxFl);
  AtkMubiao = std::move(targets);
  OverAtkEnd();

  // A card in motion must not start again: the way is measured from where the body is now, so the
  // displaced position would become its new place of rest. The same holds for the recoil.
  if (move_.clock()) return;
  run(move_, 200ms)
      .moveTo(body_, body_.x() + forward() * LUNGE, 0)
      .delay(200ms)
      .repeat(2)
      .reverse();
  hasMoved_ = true;
  beAtak = false;
}

void QVWarCharItemWinOld::showBanner(const model::WarSkillDataQV& skill) {
  // The first two digits less 9 choose the picture: an id starting with 12 gives 3. One starting
  // with 15 gives 6, which is outside 1 to 4, so picture 1 is used.
  const std::int32_t kind = core::toInteger(core::toText(skill.id).substr(0, 2)) - 9;
  if (skillImg) skillImg->removeFromParent();
  skillImg =
      &addCentred(SkillSprit, "skillltypa_" + std::to_string(kind >= 1 && kind <= 4 ? kind : 1), 0);
  skillImg->moveTo(175, 35);
  const double scale = manData.id == actions::info().sid ? 1.4 * 0.9 : 1.4;
  skillImg->setScaleX(forward() * scale);
  skillImg->setScaleY(scale);
  Skilltext.setText(skill.name);
  // Put back at its start, because the way below is measured from here and an interrupted banner
  // would begin where it was left.
  SkillSprit.setX(Hatrun ? 20 : 100);
  SkillSprit.setVisible(true);
  // Has to outlast the lunge. `SkillEnd` clears `usesSkill_`, and if `showStrike` came after that,
  // it would strike the targets a second time. With its delay the banner takes 1100 ms, the lunge
  // at most 800.
  run(banner_, 900ms, myTransition)
      .moveTo(SkillSprit, SkillSprit.x() + forward() * BANNER_WAY, SkillSprit.y())
      .delay(200ms);
}

void QVWarCharItemWinOld::SkillEnd() {
  SkillSprit.setVisible(false);
  SkillSprit.setX(Hatrun ? 20 : 100);
  if (std::exchange(usesSkill_, false)) reachTargets();
}

void QVWarCharItemWinOld::reachTargets() {
  for (const auto& target : AtkMubiao)
    if (target && !target->disposed()) target->beAtkFn();
}

void QVWarCharItemWinOld::beAtkFn() {
  if (move_.clock() || (HasDead && !hasMoved_)) return;
  run(move_, 150ms).moveTo(body_, body_.x() - forward() * SHAKE, 0).repeat(2).reverse();
  hasMoved_ = beAtak = true;
  if (!isShown()) return;  // a movie would wake the client for every frame
  ui::brelMovie& effect = hit_.critical != 1 ? warEffectB : warEffect;
  effect.startreset();
  effect.gotoAndStop(1);
  effect.setVisible(true);
  effect.start();
}

void QVWarCharItemWinOld::AtkEnd() {
  beAtak ? showHit() : showStrike();
}

void QVWarCharItemWinOld::showStrike() {
  // With a skill, the blow lands when the banner ends, in `SkillEnd`.
  if (!usesSkill_) reachTargets();
  if (strike_.reflected > 0) {
    // Set anew, since a miss may have left the other font on these figures.
    atkHp.setFont("myFont");
    showFigures(atkHp, "-" + std::to_string(strike_.reflected), RED_TINT);
    rise(damageFloat_, atkHp, 109, 350ms);
  }
  // Only one green number rises, and life steal goes first: 12 stolen and 30 gained show "+12",
  // while 0 stolen and 30 gained show "+30".
  if (const std::int32_t gain = strike_.lifeSteal > 0 ? strike_.lifeSteal : strike_.gain;
      gain > 0) {
    showFigures(addHpText, "+" + std::to_string(gain), GREEN_TINT);
    rise(gainFloat_, addHpText, 108, 350ms);
  }
  if (curFl != nextFl) {
    // `oldFl` follows at once, so that `OverAtkEnd` doesn't start the same bar again.
    oldFl = curFl = nextFl;
    cover(flCover_, "flz_img", curFl, manData.maxFl);
    ui<Text>("fl_text")->setText(std::to_string(curFl) + "/" + std::to_string(manData.maxFl));
  }
  curHp = nextHp;
}

// Of a blow's elemental damage (poison, fire, water), only the first gets a number of its own.
void QVWarCharItemWinOld::showHit() {
  const auto element =
      std::ranges::find_if(ELEMENTS, [&](const Element& each) { return hit_.*each.part != 0; });
  const std::int64_t part = element == std::end(ELEMENTS) ? 0 : hit_.*element->part;
  // With damage 100, poison 30 and fire 20, the main number is 70 and poison gets 30; the fire
  // stays within the 70. If poison makes up the whole damage, the main number reads "Miss" beside
  // it.
  const std::int64_t damage = hit_.damage - part;
  atkHp.setFont(damage > 0 ? "myFont" : "misFont");
  if (damage > 0)
    showFigures(atkHp, "-" + std::to_string(damage), hit_.critical != 1 ? YELLOW_TINT : RED_TINT);
  else
    showFigures(atkHp, "Miss", display::WHITE);
  rise(damageFloat_, atkHp, 109, 350ms);
  if (part != 0) {
    showFigures(SXhptext, element->word, element->colour);
    showFigures(hpFontText, "-" + std::to_string(part), element->colour);
    rise(elementFloat_, HpSprit, 149, 450ms);
  }
  curHp = nextHp;
  curFl = nextFl;
  setStatusData(hit_.status);
}

void QVWarCharItemWinOld::OverAtkEnd() {
  if (disposed()) return;
  // An outcome below zero is drawn as 0.
  curHp = std::max(curHp, 0);
  // The bar runs only if the value has changed. That also keeps a fighter who stays at 0 from
  // dying again, as `HpChangEnd` follows the end of this tween.
  if (std::exchange(oldHp, curHp) != curHp) cover(hpCover_, "hpz_img", curHp, manData.maxHp);
  if (std::exchange(oldFl, curFl) != curFl) cover(flCover_, "flz_img", curFl, manData.maxFl);
  ui<Text>("hp_text")->setText(std::to_string(curHp) + "/" + std::to_string(manData.maxHp));
  ui<Text>("fl_text")->setText(std::to_string(curFl) + "/" + std::to_string(manData.maxFl));
}

void QVWarCharItemWinOld::HpChangEnd() {
  // Reached after each run of the health bar, so a living fighter leaves here.
  if (curHp > 0) return;
  deadImg.setAlpha(0);
  run(death_, 1s, display::curves::easeOut).fadeTo(deadImg, 1).turnTo(deadImg, Hatrun ? 13 : 12);
  HasDead = true;
  core::send(HAS_SOME_ONE_DEAD, zhenying);
}

void QVWarCharItemWinOld::reAddToStage() {
  // Jumps to the known outcome without waiting for the action that leads to it.
  curHp = trueHp;
  curFl = trueFl;
  OverAtkEnd();
}

// Also resets the pending outcome of the last action: an animation that is still running would
// otherwise apply the old fight's damage again.
void QVWarCharItemWinOld::recover() {
  strike_ = {};
  // A recoil that is still running will show its old number, but it then takes its health from
  // `nextHp`, which is full again.
  hit_.status.clear();
  nextHp = trueHp = manData.maxHp;
  nextFl = trueFl = manData.maxFl;
  reAddToStage();
  RemoverStatus();
  // Stopped before the picture is hidden, or the running fade would bring it back.
  if (death_.clock()) juggler_.detach(death_);
  deadImg.setAlpha(0);
}

// A status without a picture leaves a gap and is no fault: the server may know more than we do.
void QVWarCharItemWinOld::setStatusData(const std::string& status) {
  RemoverStatus();
  // Starts one step early, because the loop adds 59 before it places a sign: the first stands at
  // 132, the second at 191. The 17th stands at 1076; an 18th would be at 1135, beyond the field,
  // and ends the loop.
  double x = 132 - 59;
  for (const std::string& id : core::splitToKeep(status, '_')) {
    x += 59;
    if (x > FIELD) return;
    const auto sign = resources::ResLib::getInstance().getTexture("cn_newui1", "warstatus_" + id);
    if (!sign) continue;
    auto& icon = StatusArr.add<display::Image>(sign);
    icon.setName("warstatus_" + id);
    icon.setPivot(29, 27);
    icon.setScaleX(forward());
    icon.moveTo(x, 50);
  }
}

void QVWarCharItemWinOld::cover(display::Tween& tween, const char* id, std::int32_t value,
                                std::int32_t most) {
  // The width of the lost part: 150 of 200 gives 219 × 0.25 = 54.75, cut to 54. A maximum of 0
  // counts as nothing lost and avoids the division. The clamp below catches values under zero or
  // above the maximum.
  const double lost = most == 0 ? 0 : std::trunc(BAR * (1 - double(value) / most));
  run(tween, 200ms)
      .change(*ui(id), &DisplayObject::width, &DisplayObject::setWidth, std::clamp(lost, 0.0, BAR));
}

void QVWarCharItemWinOld::rise(display::Tween& tween, DisplayObject& figures, double from,
                               ui::Duration time) {
  // Position and opacity are reset first, since the last flight left the figures at the top and
  // invisible.
  figures.setY(from);
  figures.setAlpha(1);
  run(tween, time, display::curves::easeInBack).moveTo(figures, figures.x(), 0).fadeTo(figures, 0);
}

display::Tween& QVWarCharItemWinOld::run(display::Tween& tween, ui::Duration time,
                                         display::Curve curve) {
  // Attached for each run, so that the tween has a clock while it plays; `Atk`, `beAtkFn` and
  // `recover` read `clock()` as the sign that it is still running.
  juggler_.attach(tween);
  return tween.restart(time, std::move(curve));
}

}  // namespace battle
