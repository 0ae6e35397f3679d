#pragma once

#include "features/battle/record.h"
#include "model/war_skills.h"
#include "ui/item_window.h"
#include "ui/widgets/movie.h"

namespace battle {

// Sent when a card has shown its fighter's death, with the fighter's side: "self" or "other".
inline constexpr core::ViewEvent<const std::string&> HAS_SOME_ONE_DEAD{"HasSomeOneDead"};

// One fighter on the field. The card is given the outcome of an action and times its own animation
// of numbers, bars and death; the replay doesn't wait for it.
class QVWarCharItemWinOld final : public ui::GameItemWindow {
 public:
  using Targets = std::vector<display::Watch<QVWarCharItemWinOld>>;
  static constexpr double WIDTH = 500, HEIGHT = 170;

  explicit QVWarCharItemWinOld(display::MotionClock& juggler);

  // Rows count from 1. Throws if the fighter has no portrait.
  void setData(const QVWarCharData& data, int selfRow, int otherRow);

  // To play an action, give the attacker its Strike and each target its Hit, then call `Atk`.
  void SetAtkData(const Strike& strike);
  void setBeAtkData(const Hit& hit);
  void Atk(const model::WarSkillDataQV* skill, Targets targets);  // null: a plain attack

  void OverAtkEnd();    // updates the bars and figures to `curHp` and `curFl`
  void reAddToStage();  // jumps to `trueHp` and `trueFl`, and updates the bars
  void RemoverStatus() { StatusArr.clear(); }
  void recover();  // makes the fighter alive and well after a fight

  QVWarCharData manData;
  std::string zhenying;                 // "self" or "other"
  std::int32_t curHp = 0, curFl = 0;    // hit points and mana as they are shown
  std::int32_t trueHp = 0, trueFl = 0;  // the record's latest values, ahead of the animation
  double Parentx = 0, Parenty = 0;      // where its slot lies

 private:
  using Text = ui::BrelNewText;

  void remove_stage_handler() override;
  Container& loadBody();  // loads the layout early, for the members that are made inside it
  Text& addFigures(Container& parent, double width, double size, const char* font);
  ui::brelMovie& addEffect(const char* frames);
  void turnToOther();
  void setStatusData(const std::string& status);
  void showBanner(const model::WarSkillDataQV& skill);
  void SkillEnd();
  void reachTargets();
  void beAtkFn();
  void AtkEnd();
  void showStrike();
  void showHit();
  void HpChangEnd();
  void cover(display::Tween& tween, const char* id, std::int32_t value, std::int32_t most);
  void rise(display::Tween& tween, DisplayObject& figures, double from, ui::Duration time);
  display::Tween& run(display::Tween& tween, ui::Duration time,
                      display::Curve curve = display::curves::linear);
  double forward() const { return Hatrun ? -1 : 1; }

  display::MotionClock& juggler_;
  display::Tween move_, banner_, hpCover_, flCover_, damageFloat_, gainFloat_, elementFloat_,
      death_;
  Container& body_ = loadBody();
  Container& StatusArr = body_.add<Container>();
  Container& SkillSprit = add<Container>();
  display::Image &portrait_, &deadImg;
  display::Image* skillImg = nullptr;
  ui::brelMovie &warEffect, &warEffectB;
  Text &Skilltext, &atkHp, &addHpText;
  Container& HpSprit;
  Text &SXhptext, &hpFontText;

  Strike strike_;
  Hit hit_;
  Targets AtkMubiao;
  std::int32_t nextHp = 0, nextFl = 0;  // hit points and mana after the action
  std::int32_t oldHp = -1, oldFl = -1;  // hit points and mana as last drawn
  bool usesSkill_ = false, hasMoved_ = false;
  bool beAtak = false;                   // the current movement is a flinch, not an attack
  bool Hatrun = false, HasDead = false;  // the card is mirrored; it has shown its death
};

}  // namespace battle
