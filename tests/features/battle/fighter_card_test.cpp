/*
 * Tests a single fighter's card by moving the clock in small steps and reading its texts, bars,
 * icons and movement. Cards are built from comma-separated rows; strike() gives one card its
 * strike and another its hit, then lets the first attack, and the effects follow over about two
 * seconds. Deaths are heard on the bus, because a card reports its side there when it falls.
 */
#include "features/battle/fighter_card.h"

#include "support/screen_fixture.h"

namespace {

using namespace std::chrono_literals;
using Card = battle::QVWarCharItemWinOld;

struct FighterCardTest : ScreenFixture {
  std::string deaths;
  // Declared after deaths, which its callback writes to: members are destroyed in reverse order,
  // so the string outlives the subscription.
  const platform::Subscription dying = bus.addEventListener(
      battle::HAS_SOME_ONE_DEAD, [this](const std::string& side) { deaths += side + " "; });
  // The last four fields are the present hp and fl, then the highest hp and fl, so the hero starts
  // with 200/200 and 100/100.
  Card& hero = made("77,阿云,1,9,self,200,100,200,100");
  Card& enemy = made("301g1,程远志,,2,boss,600,50,600,50");

  Card& made(std::string_view row) {
    battle::QVWarCharData data;
    data.setData(row);
    Card& card = stage.add<Card>(toolkit.motion);
    card.setData(data, 1, 1);
    pass(300ms);
    return card;
  }
  // Both cards must hold their data before Atk, which plays what they were given.
  void strike(Card& from, Card& to, const battle::Strike& strike, const battle::Hit& hit,
              int skill = 0) {
    from.SetAtkData(strike);
    to.setBeAtkData(hit);
    from.Atk(model::WarSkillLibQV::getInstance().getById(skill).get(), {display::Watch(to)});
  }
  static std::string text(Card& card, const char* id) {
    return named<display::Text>(card, id).text();
  }
  static bool floats(Card& card, const char* part = "atkHp") {
    return named(card, part).alpha() > 0;
  }
  static std::string statuses(Card& card) {
    std::string all;
    // The icon's name has a prefix of ten characters before the sign; the result reads like "3@132
    // ", sign 3 at x 132.
    for (const auto* icon : named<display::Container>(card, "StatusArr").children())
      all += icon->name().substr(10) + "@" + core::toText(icon->x()) + " ";
    return all;
  }
};

TEST_F(FighterCardTest, ABlowShowsInItsOrder) {
  struct Course {
    int skill, shake, number, bar, death;
  };
  // Times are in milliseconds from the strike. A skill puts 500 in front of each moment and leaves
  // the distances between them alone: 600 becomes 1100 and 1450 becomes 1950.
  for (const Course& due :
       {Course{0, 600, 900, 1250, 1450}, Course{101101, 1100, 1400, 1750, 1950}}) {
    Card& target = made("1g1,黄巾兵,,1,monster,60,0,60,0");
    deaths.clear();
    strike(hero, target, {200, 100}, {0, 0, 60, 1, "3"}, due.skill);
    EXPECT_EQ(bool(shownAs(hero, "SkillSprit")), due.skill != 0);
    Course seen{due.skill, 0, 0, 0, 0};
    for (int time = 10; time <= 3000; time += 10) {
      pass(10ms);
      // Keeps the first moment only; 0 stands for not yet seen, which is why the clock starts at
      // 10.
      const auto note = [time](int& moment, bool now) { moment = !moment && now ? time : moment; };
      note(seen.shake, shownAs(target, "wareffect_"));
      note(seen.number, floats(target) && statuses(target) == "3@132 ");
      note(seen.bar, text(target, "hp_text") == "0/60");
      note(seen.death, deaths == "other ");
    }
    EXPECT_EQ(std::tie(seen.shake, seen.number, seen.bar, seen.death),
              std::tie(due.shake, due.number, due.bar, due.death));
    // hpz_img covers the part of the bar that is gone, so at no hp it has its full width of 219.
    EXPECT_EQ(target.ui("hpz_img")->width(), 219);
    EXPECT_EQ(named(target, "deadImg").alpha(), 1);
    EXPECT_FALSE(shownAs(hero, "SkillSprit") || shownAs(target, "wareffect_") || floats(target));
    EXPECT_EQ(deaths, "other ");
  }
}

TEST_F(FighterCardTest, TheNumberTellsWhatKindOfHitItWas) {
  // After hp and fl a hit holds the damage, a factor, the signs, poison and fire. The element has
  // a number of its own and is taken off the main one: 500 with 120 fire shows -380 and 火-120.
  // With 30 poison and 40 fire only the poison counts, and 100 shows as -70.
  const struct {
    battle::Hit hit;
    const char* number;
    display::Rgb colour;
    const char *element, *effect;
  } CASES[] = {{{500, 50, 0}, "Miss", 0xFFFFFF, "", "wareffect_"},
               {{480, 50, 120}, "-120", 0xFF0000, "", "wareffect_"},
               {{470, 50, 120, 1.5}, "-120", 0xFFE400, "", "wareffectb_"},
               {{100, 50, 500, 1, "", 0, 120}, "-380", 0xFF0000, "火-120", "wareffect_"},
               {{90, 50, 100, 1, "", 30, 40}, "-70", 0xFF0000, "毒-30", "wareffect_"}};
  for (const auto& each : CASES) {
    strike(hero, enemy, {200, 100}, each.hit);
    // The number appears at 900 ms. Together with the wait at the end of the loop this makes two
    // seconds, so the next blow meets a card at rest.
    pass(950ms);
    EXPECT_EQ(text(enemy, "atkHp"), each.number);
    EXPECT_EQ(named<display::Text>(enemy, "atkHp").style().colour, each.colour) << each.number;
    EXPECT_TRUE(shownAs(enemy, each.effect)) << each.number;
    std::string element;
    for (auto* part : named<display::Container>(enemy, "HpSprit").children())
      if (floats(enemy, "HpSprit")) element += dynamic_cast<display::Text&>(*part).text();
    EXPECT_EQ(element, each.element);
    pass(1050ms);
  }
}

TEST_F(FighterCardTest, TheAttackerPaysForHisSkillAndShowsWhatHeGotBack) {
  strike(hero, enemy,
         {.hpAfter = 190,
          .flAfter = 84,
          .restoreFl = 5,
          .reflected = 17,
          .lifeSteal = 7,
          .gain = 3,
          .status = "_5_99_7"},
         {500, 50, 100}, 101101);
  EXPECT_EQ(text(hero, "fl_text"), "84/100");
  // Each part of the list holds its place, 59 apart from 132 on. In "_5_99_7" the empty part and
  // 99 leave gaps, so 5 stands at 191 and 7 at 309.
  EXPECT_EQ(statuses(hero), "5@191 7@309 ");
  pass(650ms);
  // Three texts in a row: -17 reflected, +7 stolen, and 84 + 5 = 89 fl. The 84 was shown the
  // moment the strike was set.
  EXPECT_EQ(text(hero, "atkHp") + text(hero, "addHpText") + text(hero, "fl_text"), "-17+789/100");
  pass(1350ms);
  EXPECT_EQ(text(hero, "hp_text"), "190/200");

  strike(enemy, hero, {500, 34}, {150, 89, 40}, 101101);
  EXPECT_EQ(text(enemy, "fl_text"), "50/50") << "a monster pays only what the record says";
}

TEST_F(FighterCardTest, OnlySignsWithinTheFieldAreMade) {
  std::string status;
  for (int sign = 0; sign < 1000; ++sign) status += "3_";
  hero.SetAtkData({.status = status});
  // The seventeenth sign stands at 132 + 16 * 59 = 1076; of the thousand none is made beyond it.
  EXPECT_EQ(named<display::Container>(hero, "StatusArr").children().size(), 17u);
}

TEST_F(FighterCardTest, AnEnemyFacesLeftOnceAndCanBeRead) {
  const display::Rect name = placeOf(*enemy.ui("text_name")), face = placeOf(*enemy.ui("user_bg"));
  EXPECT_GT(face.x, 250);
  // Setting the data again must not mirror the card a second time, which would turn the enemy back
  // to the right.
  enemy.setData(enemy.manData, 0, 2);
  EXPECT_EQ(placeOf(*enemy.ui("text_name")), name);
  EXPECT_EQ(std::pair(enemy.Parentx, enemy.Parenty), std::pair(580.0, 170.0));
  // A positive horizontal scale on the stage means that the text isn't mirrored along with the
  // card.
  for (const char* id : {"text_name", "text_lev", "hp_text", "fltext_img", "atkHp", "addHpText"})
    EXPECT_GT(named(enemy, id).stageMatrix().a, 0) << id;
}

TEST_F(FighterCardTest, BarsKeepWithinTheirFrames) {
  // More hp than the highest and a highest fl of 0: the first must not give a negative width, nor
  // the second a division by zero.
  Card& odd = made("5,甲,2,1,other,300,0,200,0");
  EXPECT_EQ(odd.ui("hpz_img")->width() + odd.ui("flz_img")->width(), 0);
  EXPECT_EQ(text(odd, "fl_text"), "0/0");
  odd.setBeAtkData({-40, 0});
  odd.reAddToStage();
  pass(300ms);
  EXPECT_EQ(text(odd, "hp_text"), "0/200");
  EXPECT_EQ(odd.ui("hpz_img")->width(), 219);
}

TEST_F(FighterCardTest, OneThatIsDisposedInMidAirEndsItsMovementEvenOffTheStage) {
  display::Container unseen;
  // This container isn't on the stage, so the card can't rely on leaving the stage to stop its
  // movement.
  unseen.put(enemy);
  strike(hero, enemy, {200, 100}, {0, 0, 600});
  pass(700ms);
  enemy.dispose();
  EXPECT_FALSE(toolkit.motion.moving());
  // An attack on a card already disposed runs to its end, and the fall due from the broken-off hit
  // is never reported.
  hero.Atk(nullptr, {display::Watch(enemy)});
  pass(3s);
  EXPECT_EQ(deaths, "");
}

}  // namespace
