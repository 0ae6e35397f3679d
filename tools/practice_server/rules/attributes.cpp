/*
 * Computes a hero's attributes afresh on each request. `Shares::run` collects what the features
 * add, `unpinned` joins that with the values his level gives, and `attributesOf` rounds the result
 * and adds the constants that `pinAttributes` left in `kept["pinned"]`. The tables ABT and SQABT
 * fix both the order of the texts and the place of each constant, so a changed order would attach
 * stored constants to other attributes.
 */
#include "practice_server/rules/attributes.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "practice_server/lists.h"

namespace practice {
namespace {

// An attribute's own value is `first` at level 1 and grows as (level + 7) to the power `growth`.
// Each point that a share adds is worth `weight` points of power.
struct Column {
  Attribute which;
  double first = 0, growth = 0, weight = 0;
};
constexpr Attribute OFFICE_NAME{0};  // the one place of `abt` that holds no number

// In the order of `abt`. The campaign's recipe measures the bosses by the growth of power.
constexpr Column ABT[] = {
    {Attribute::OfficeExperience},       {OFFICE_NAME},
    {Attribute::Life, 420, 2.2, 0.5},    {Attribute::LifeRegained, 12, 1.8, 2},
    {Attribute::Mana, 160, 0, 1},        {Attribute::ManaRegained, 6, 0, 10},
    {Attribute::Leadership, 32, 1.8, 3}, {Attribute::Might, 36, 1.8, 3},
    {Attribute::Wits, 30, 1.8, 3},       {Attribute::Charm, 30, 1.1, 1},
    {Attribute::Politics, 28, 1.8, 3},   {Attribute::Hit, 24, 1.7, 4},
    {Attribute::Toughness, 10, 1.7, 4},  {Attribute::Speed, 26, 1.7, 4},
    {Attribute::Dodge, 8, 1.7, 4},       {Attribute::Critical, 6, 1.7, 4},
    {Attribute::Insight, 10, 0, 20},     {Attribute::Chance, 10, 0, 20},
    {Attribute::Will, 10, 0, 20},        {Attribute::Fortune, 10, 0, 20},
    {Attribute::Attack, 58, 2.2, 3},     {Attribute::Defence, 34, 2.2, 3},
    {Attribute::WitsAttack, 46, 2.2, 3}, {Attribute::WitsDefence, 30, 2.2, 3},
    {Attribute::Power, 412, 2.84, 1}};
// These columns have a `first` of 0, so their own value is 0 at any level and they consist of
// shares and pins alone.
constexpr Column SQABT[] = {{Attribute{18}}, {Attribute{19}},          {Attribute{20}},
                            {Attribute{21}}, {Attribute::LifePercent}, {Attribute::ManaPercent},
                            {Attribute{22}}, {Attribute{23}},          {Attribute::AttackPercent}};
constexpr double WEIGHT_OUTSIDE_ABT = 10;

constexpr struct AttributeList {
  const char* key;
  std::span<const Column> columns;
} LISTS[] = {{"abt", ABT}, {"sqabt", SQABT}};

// Dividing by 8 makes the base 1 at level 1. At level 9 it is 16 / 8 = 2, so Might is 36 * 2^1.8,
// about 125. A growth of 0 keeps `first` at every level.
double ownValue(const Player& player, const Column& column) {
  return column.first * std::pow((player.role.at("level").get<int>() + 7) / 8.0, column.growth);
}

// Own values and shares together, without what `pinAttributes` adds.
std::map<Attribute, double> unpinned(const Player& player) {
  Share share;
  Shares::run(player, share);
  // The percentages of life, mana and attack arrive as amounts, because gear names them by id like
  // any other attribute. They stay in `values` for `sqabt` and are also moved to `percents`, where
  // the loop below applies them.
  std::map<Attribute, double> values = share.amounts;
  share.addPercent(Attribute::Life, values[Attribute::LifePercent]);
  share.addPercent(Attribute::Mana, values[Attribute::ManaPercent]);
  share.addPercent(Attribute::Attack, values[Attribute::AttackPercent]);

  // Amounts that have no column in ABT, such as LifePercent, bring power at a flat rate: 5 points
  // give 50. The rise in life that they cause is counted separately below.
  double gainedPower = 0;
  for (const auto& [which, amount] : share.amounts)
    if (std::ranges::count(ABT, which, &Column::which) == 0)
      gainedPower += WEIGHT_OUTSIDE_ABT * amount;
  for (const Column& column : ABT) {  // power comes last, when all gains are known
    const double own = ownValue(player, column);
    double& value = values[column.which];
    if (column.which == Attribute::Power) value += gainedPower;
    // Percentages raise the own value and the shares alike. With 125 own Might, a share of 20 and
    // 10 percent, the value is 159.5, and the gain of 34.5 at weight 3 brings 103.5 power.
    value = (own + value) * (1 + share.percents[column.which] / 100);
    gainedPower += column.weight * (value - own);
  }
  return values;
}

std::string textOf(const std::map<Attribute, int>& values, std::span<const Column> columns) {
  std::vector<std::string> fields;
  for (const Column& column : columns)
    fields.push_back(column.which == OFFICE_NAME ? "" : std::to_string(values.at(column.which)));
  return core::join(fields, ",");
}

}  // namespace

// The id 0 has to be dropped here, since Attribute 0 is OFFICE_NAME and must not collect amounts.
void Share::add(int id, double amount) {
  if (id != 0) add(Attribute{id}, amount);
}

// A last number without a partner is ignored.
void Share::addPairs(const std::string& idsAndAmounts) {
  const std::vector<int> numbers = numbersOf(idsAndAmounts);
  for (std::size_t n = 0; n + 1 < numbers.size(); n += 2) add(numbers[n], numbers[n + 1]);
}

std::map<Attribute, int> attributesOf(const Player& player) {
  std::map<Attribute, int> values;
  // Rounds before the pins are added, just as `pinAttributes` does, so that the sum meets the
  // stated number exactly.
  for (const auto& [which, value] : unpinned(player)) values[which] = std::lround(value);
  for (const auto& [key, columns] : LISTS) {
    const Json& pinned = player.kept.at("pinned").at(key);
    for (std::size_t n = 0; n < columns.size(); ++n) {
      // Creates the entry if no share has touched it, which `textOf` relies on when it reads with
      // `at`.
      int& value = values[columns[n].which];
      if (n < pinned.size()) value += pinned[n].get<int>();
      // A pinned hero who gives up all his shares could fall below zero.
      value = std::max(value, static_cast<int>(ownValue(player, columns[n]) / 10));
    }
  }
  return values;
}

int attribute(const Player& player, Attribute which) {
  return attributesOf(player)[which];
}

int power(const Player& player) {
  return attribute(player, Attribute::Power);
}

std::string abt(const Player& player) {
  return textOf(attributesOf(player), ABT);
}

void storeAttributes(Player& player) {
  const std::map<Attribute, int> values = attributesOf(player);
  for (const auto& [key, columns] : LISTS) player.role[key] = textOf(values, columns);
}

// Measures against the unpinned values, so a new pin replaces the old one instead of adding to it.
// If Might computes to 125 and 150 is stated, 25 is kept, and a later share that adds 10 leads to
// 160. A list that `stated` lacks keeps its former pins.
void pinAttributes(Player& player, const Json& stated) {
  std::map<Attribute, double> values = unpinned(player);
  for (const auto& [key, columns] : LISTS) {
    if (!stated.contains(key)) continue;
    const std::vector<int> wanted = numbersOf(stated.at(key));
    Json differences = Json::array();
    for (std::size_t n = 0; n < std::min(columns.size(), wanted.size()); ++n)
      differences.push_back(wanted[n] - std::lround(values[columns[n].which]));
    player.kept["pinned"][key] = differences;
  }
}

}  // namespace practice
