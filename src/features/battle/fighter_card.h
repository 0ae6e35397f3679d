#pragma once

#include "features/battle/record.h"
#include "model/war_skills.h"
#include "ui/item_window.h"
#include "ui/widgets/movie.h"

namespace battle {

// A card has shown its fighter's death; with it goes the side, "self" or "other".
inline constexpr core::ViewEvent<const std::string&> HAS_SOME_ONE_DEAD{"HasSomeOneDead"};

// One fighter on the field. It is told what an action does, and decides alone when a number, a bar
// or a death shows: nobody waits for it.
class QVWarCharItemWinOld final : public ui::GameItemWindow {
 public:
  using Targets = std::vector<display::Watch<QVWarCharItemWinOld>>;
  static constexpr double WIDTH = 500, HEIGHT = 170;

  explicit QVWarCharItemWinOld(display::MotionClock& juggler);

  // Rows count from 1. Throws where there is no portrait for him.
  void setData(const QVWarCharData& data, int selfRow, int otherRow);

  // First everybody learns his part of an action, then the attacker begins it.
  void SetAtkData(const Strike& strike);
  void setBeAtkData(const Hit& hit);
  void Atk(const model::WarSkillDataQV* skill, Targets targets);  // null: a plain attack

  void OverAtkEnd();    // bars and figures follow `curHp` and `curFl`
  void reAddToStage();  // and these the true ones
  void RemoverStatus() { StatusArr.clear(); }
  void recover();  // after a fight: alive and well

  QVWarCharData manData;
  std::string zhenying;                 // "self" or "other"
  std::int32_t curHp = 0, curFl = 0;    // what shows
  std::int32_t trueHp = 0, trueFl = 0;  // what the record has said last
  double Parentx = 0, Parenty = 0;      // its slot

 private:
  using Text = ui::BrelNewText;

  void remove_stage_handler() override;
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
  Container& body_ = (loadUIXml(), *ui<Container>("panel_144"));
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
  std::int32_t nextHp = 0, nextFl = 0;  // after the action
  std::int32_t oldHp = -1, oldFl = -1;  // as last drawn
  bool usesSkill_ = false, hasMoved_ = false;
  bool beAtak = false;                   // its move is that of being hit
  bool Hatrun = false, HasDead = false;  // it is mirrored; it has shown its death
};

}  // namespace battle
