// What a piece of the older bag adds to its wearer. As for the characters' strength, client and
// server must agree to the last point: the order and the rounding of each sum matter.

#include <cmath>

#include "model/town/bag.h"

namespace model {
namespace {

using core::toInteger;

// Enhancement and stars compound, while synthesis is linear: two stars give 1.3 * 1.3 = 1.69, two
// syntheses 1 + 2 * 0.1 = 1.2.
constexpr double ENHANCEMENT = 1.07, STAR = 1.3, SYNTHESIS = 0.1;
constexpr std::int32_t LEVEL_PRICES[] = {45, 75, 105, 150, 195, 300};  // by quality, from 1

// A quality outside 1 to 6 takes the nearest price, so the index stays inside the table: 0 gives
// 45 and 9 gives 300.
double priceOf(std::int32_t quality) {
  return LEVEL_PRICES[std::clamp<std::int32_t>(quality, 1, std::size(LEVEL_PRICES)) - 1];
}

// A factor of 0 means that there is none and leaves the value as it is, instead of wiping it out.
// With a factor of 3, 12.5 becomes 37.5 and is rounded up to 38.
std::int32_t multiplied(double value, std::int32_t factor) {
  return toInteger(factor == 0 ? value : std::ceil(value * factor));
}

// What enhancing to a level adds.
std::int32_t gained(std::int32_t value, std::int32_t level) {
  // The enhanced value is rounded up before the subtraction: 100 at level 2 is 114.49, so 115, and
  // the gain is 15. At level 0 the gain is 0.
  return toInteger(double(PackItemData::calcEquipWearVal(value, level)) - value);
}

// Stars count here for the first skill alone.
double starsOf(const PackItemData& row) {
  // Reads spdata unchecked, so callers test it first. Two stars give 0.69, the share that comes on
  // top of the value.
  return row.spdata->type == "zhaoshi1" ? std::pow(STAR, row.getskill(16)) - 1 : 0;
}

// Synthesis raises the bonus and the value alike, and only their sum is rounded up: a bonus of 15
// on 100 with three syntheses is 19.5 + 130 = 149.5, so 150.
std::int32_t withSynthesis(const PackItemData& row, std::int32_t bonus, double value) {
  const double factor = 1 + row.hecheng() * SYNTHESIS;
  return toInteger(std::ceil(bonus * factor + value * factor));
}

std::int32_t withStars(const PackItemData& row, std::int32_t value, bool next) {
  std::int32_t stars = row.getskill(16);
  // The preview of one more star stops at the quality: a piece of quality 2 with two stars shows
  // the same figure for now and next.
  if (next && stars < row.pinzhi()) ++stars;
  return toInteger(std::ceil(value + value * (std::pow(STAR, stars) - 1)));
}

}  // namespace

std::int32_t PackItemData::calcEquipWearVal(double value, std::int32_t level) {
  return toInteger(std::ceil(value * std::pow(ENHANCEMENT, level)));
}

// Three steps of 1.07 for each level, about 1.225 in all. It serves the prices: 45 at level 1 is
// 55.13, so 56.
std::int32_t PackItemData::calcEquipVal(double value, std::int32_t level) {
  return toInteger(std::ceil(value * std::pow(ENHANCEMENT, 3.0 * level)));
}

// Level 1 alone gives 100; level 0 falls into the next band and gives 90, as do 2 to 9.
std::int32_t PackItemData::calcEquipRate(std::int32_t level) {
  if (level == 1) return 100;
  return level < 10 ? 90 : level < 15 ? 80 : level < 18 ? 70 : 65;
}

std::int32_t PackItemData::getItemLevelupItem(std::string_view type, std::int32_t quality) {
  if (type == "wear") return quality < 4 ? 421 : quality < 6 ? 422 : 423;
  // Here a quality of 0 also ends at 423, while for "wear" it counts as low and gives 421.
  return quality == 1 ? 421 : quality == 2 ? 422 : 423;
}

std::int32_t PackItemData::uppower() const {
  return spdata ? multiplied(spdata->power, getskill(9)) : 0;
}

std::int32_t PackItemData::upfangyu() const {
  return spdata ? multiplied(spdata->fangyu, getskill(10)) : 0;
}

std::int32_t PackItemData::hpEx2() const {
  return spdata ? multiplied(spdata->hp, getskill(11)) : 0;
}

// Attack rounds its synthesis up by itself, and defence the whole sum: with three syntheses, 100
// becomes 131 in attack and 130 in defence.
std::int32_t PackItemData::power() const {
  if (!spdata) return 0;
  // In floating point 3 * 0.1 lies a hair above 0.3, so 100 times it is a hair above 30 and rounds
  // up to 31. Moving this rounding out to the whole sum would lose that point.
  return toInteger(spdata->power + gained(uppower(), getskill(8)) + spdata->power * starsOf(*this) +
                   std::ceil(spdata->power * (hecheng() * SYNTHESIS)));
}

std::int32_t PackItemData::fangyu() const {
  if (!spdata) return 0;
  // Added to 100 first, the same tiny excess vanishes in the sum, and 130 stays 130.
  return toInteger(std::ceil(spdata->fangyu + gained(upfangyu(), getskill(8)) +
                             spdata->fangyu * starsOf(*this) +
                             spdata->fangyu * (hecheng() * SYNTHESIS)));
}

std::int32_t PackItemData::power_zhaoshi1_base() const {
  // Unlike in power(), synthesis also multiplies the gain from enhancing, and stars are left out.
  return spdata ? withSynthesis(*this, gained(uppower(), getskill(8)), spdata->power) : 0;
}

std::int32_t PackItemData::fangyu_zhaoshi1_next() const {
  return spdata ? withSynthesis(*this, gained(upfangyu(), getskill(8)), spdata->fangyu) : 0;
}

std::int32_t PackItemData::hpEx() const {
  if (!spdata) return 0;
  // The gain is taken on the definition's own hp, without the factor that hpEx2 applies.
  const double bonus = calcEquipWearVal(spdata->hp, getskill(8)) - spdata->hp;
  return withSynthesis(*this, toInteger(bonus), spdata->hp);
}

std::int32_t PackItemData::allshanbi(bool next) const {
  return withStars(*this, shanbi_base(), next);
}

std::int32_t PackItemData::allbaoji(bool next) const {
  return withStars(*this, baoji_base(), next);
}

std::int32_t PackItemData::kangxing1(bool next) const {
  return withStars(*this, kangxing1_base(), next);
}

std::int32_t PackItemData::kangxing2(bool next) const {
  return withStars(*this, kangxing2_base(), next);
}

std::int32_t PackItemData::kangxing3(bool next) const {
  return withStars(*this, kangxing3_base(), next);
}

std::int32_t PackItemData::kangxing4(bool next) const {
  return withStars(*this, kangxing4_base(), next);
}

double PackItemData::getTianfuLevel() const {
  constexpr std::pair<std::int32_t, double> SHARES[] = {
      {1960, 0.35}, {1260, 0.27}, {750, 0.2}, {400, 0.14}, {180, 0.09}, {60, 0.05}, {10, 0.02}};
  // The thresholds fall, and the first one reached decides, so their order matters: 800 points
  // pass over 1960 and 1260 and give 0.2. Fewer than 10 give 0.
  for (const auto& [points, share] : SHARES)
    if (getskill(20) >= points) return share;
  return 0;
}

std::optional<PackItemData::Levelup> PackItemData::calcItemLevelup() const {
  if (!spdata) return std::nullopt;
  const std::int32_t level = getskill(8), next = level + 1;
  // Both gains are measured from the unenhanced value, so what the next level brings is their
  // difference. The price is that of the next level: quality 2 at level 0 costs 75 * 1.225 =
  // 91.88, so 92.
  return Levelup{.curaddval_power = gained(uppower(), level),
                 .curaddval_fangyu = gained(upfangyu(), level),
                 .curaddval_hp = gained(hpEx2(), level),
                 .nextaddval_power = gained(uppower(), next),
                 .nextaddval_fangyu = gained(upfangyu(), next),
                 .nextaddval_hp = gained(hpEx2(), next),
                 .currentlevel = level,
                 .nextlevel = next,
                 .needcoin = calcEquipVal(priceOf(pinzhi()), next),
                 .needitemid = 0,
                 .needitemcount = 0,
                 .rate = 100};
}

double PackItemData::getSellCoin() const {
  // The same curve as needcoin, read at the present level: a piece sells for what the step to this
  // level costs, and at level 0 for the plain price of its quality.
  return calcEquipVal(priceOf(pinzhi()), getskill(8));
}

}  // namespace model
