/*
 * Lays out a character's card from top to bottom: portrait with name and life, a row of six slots,
 * and two columns of totals. Everything is read from the character in the constructor and turned
 * into pictures and text; the card keeps no reference, so the character may go afterwards, and
 * later changes to it don't show. The slots look up their pictures in OlderItemLib, which has to
 * be filled before a card is made.
 */
#include "features/gallery/town/character_card.h"

#include "core/language.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/single_line.h"
#include "ui/widgets/pictures.h"

namespace gallery {
namespace {

using core::Language;
using display::HAlign;
using model::CharData;

constexpr double MARGIN = 50;

// Zero and negative values give an empty text, so a slot without a gain shows nothing there.
std::string plus(double value, const char* unit = "") {
  return value > 0 ? "+" + core::toText(value) + unit : "";
}

// The first thing that a slot's piece adds: points, or else a share.
struct Gain {
  const char* name;
  double points, share;
};
// Takes the first gain that has anything above zero, and prefers its points to its share: 180
// points with a share of 0.05 show the 180 alone, while no points and a share of 0.1 show 10%. If
// nothing is above zero, the text is empty.
std::string gainOf(std::initializer_list<Gain> gains) {
  for (const auto& [name, points, share] : gains)
    if (points > 0 || share > 0)
      return Language::getstr(name) + (points > 0 ? plus(points) : plus(share * 100, "%"));
  return "";
}

}  // namespace

CharacterCard::CharacterCard(const CharData& character) : BrelPanel("AframeBox10", WIDTH, HEIGHT) {
  addPerson(character);
  addSlots(character);
  addTotals(character);
}

void CharacterCard::addPerson(const CharData& character) {
  // The text begins at 50 + 170 + 40 = 260 and has 980 - 50 - 260 = 670 left up to the right
  // margin.
  constexpr double FACE = 170, LEFT = MARGIN + FACE + 40, REST = WIDTH - MARGIN - LEFT;
  auto& face = add<ui::FaceButton>(FACE);
  face.show({.face = core::toInteger(character.face)});
  face.moveTo(MARGIN, 44);
  ui::addSingleLine(*this, {LEFT, 50, REST, 70}, 54, ui::INK, character.name, HAlign::Left)
      .setFont("title");
  const std::string life = Language::getstr("town_life", {{"sex", character.getSexStr()},
                                                          {"age", character.age()},
                                                          {"work", character.getActionStr()},
                                                          {"stars", character.xingji}});
  ui::addSingleLine(*this, {LEFT, 130, REST, 54}, 38, ui::PALE_INK, life, HAlign::Left);
}

void CharacterCard::addSlots(const CharData& character) {
  // STEP is (980 - 100 - 124) / 5 = 151.2, so the sixth frame begins at 806 and ends at 930, right
  // at the margin. The 5 is the number of gaps between six slots and changes with their number.
  constexpr double TOP = 246, SIZE = 124, STEP = (WIDTH - 2 * MARGIN - SIZE) / 5;
  // The factor 1.0 makes the points a double, because braces refuse to narrow an integer that
  // isn't a constant.
  const struct {
    const char* name;
    double item;
    std::string gain;
  } slots[] = {
      {"town_equip", character.equipid,
       gainOf({{"text_power", character.getEquipPower() * 1.0, character.getEquipPowerX()}})},
      {"town_wear", character.wear,
       gainOf({{"text_fangyu", character.getWearFangyu() * 1.0, character.getWearFangyuX()}})},
      {"town_shipin", character.shipin1,
       gainOf({{"text_hp", character.getShipin1Hp() * 1.0, character.getShipinHp1X()}})},
      {"town_tianfu", character.tianfu, gainOf({{"text_power", 0, character.getTianfuPower()}})},
      {"town_zhaoshi1", character.zhaoshi1,
       gainOf({{"text_power", character.getZhaoshi1Power() * 1.0, 0}})},
      {"town_zhaoshi2", character.zhaoshi2,
       gainOf({{"text_power", character.getZhaoshi2Power() * 1.0, 0}})},
  };
  double x = MARGIN;
  for (const auto& [name, item, gain] : slots) {
    auto& frame = add<ui::FramedPicture>(SIZE, SIZE);
    frame.moveTo(x, TOP);
    // An item that the library doesn't know leaves its frame without a picture; the name and the
    // gain are still written below it.
    const auto definition = model::OlderItemLib::getInstance().getItem(item);
    if (definition) frame.show("AframeBox03", ui::picture("item", definition->resname));
    // A line is 12 wider than the frame on either side, 148 in all, which still fits into a step
    // of 151.2, so neighbours don't run into each other. The lower line ends at 246 + 124 + 42 +
    // 44 = 456, above the totals at 490.
    const auto line = [&](double y, display::Rgb ink, const std::string& text) {
      ui::addSingleLine(*this, {x - 12, TOP + SIZE + y, SIZE + 24, 44}, 30, ink, text);
    };
    line(2, ui::PALE_INK, Language::getstr(name));
    line(42, ui::INK, gain);
    x += STEP;
  }
}

void CharacterCard::addTotals(const CharData& character) {
  // COLUMN is (880 - 60) / 2 = 410, so the second column reaches from 520 to 930.
  constexpr double TOP = 490, LINE = 58, COLUMN = (WIDTH - 2 * MARGIN - 60) / 2;
  const std::pair<const char*, std::int32_t> totals[] = {
      {"text_power", character.getAllPower()},
      {"text_fangyu", character.getAllFangyu()},
      {"text_hp", character.getAllHp()},
      {"text_zd_14", character.getAllshanbi()},
      {"text_zd_15", character.getAllbaoji()},
      {"town_base_power", character.getBaseAllPower()},
      {"town_kangxing_1", character.getAllShuxing(1)},
      {"town_kangxing_2", character.getAllShuxing(2)},
      {"town_kangxing_3", character.getAllShuxing(3)},
      {"town_kangxing_4", character.getAllShuxing(4)},
      {"town_skill_power", character.getAllPowerDJ()},
      {"town_skill_fangyu", character.getAllFangyuDJ()},
  };
  // The number of totals must stay even: with 13 of them LINES would still be 6, and the last
  // would fall into a third column that begins at 990, beyond the card.
  constexpr std::size_t LINES = std::size(totals) / 2;
  for (std::size_t n = 0; n < std::size(totals); ++n) {
    const display::Rect box{MARGIN + n / LINES * (COLUMN + 60), TOP + n % LINES * LINE, COLUMN,
                            LINE};
    ui::addSingleLine(*this, box, 38, ui::PALE_INK, Language::getstr(totals[n].first),
                      HAlign::Left);
    ui::addSingleLine(*this, box, 38, ui::INK, std::to_string(totals[n].second), HAlign::Right)
        .setFont("figures");
  }
}

}  // namespace gallery
