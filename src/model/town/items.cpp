/*
 * Builds the item definitions of the older town from XML and writes the texts shown for them.
 * OlderItemLib::init lets each ShopItemData read itself, then files it by id as a shared record.
 * Plain values come through a column table, while lists such as `need`, `skills` and `packdata`
 * are split into pairs of texts. The description methods join lines that are empty where a value
 * has nothing to show.
 */
#include "model/town/items.h"

#include <algorithm>
#include <cmath>

#include "core/formatting.h"
#include "core/language.h"
#include "model/columns.h"
#include "model/jdata.h"
#include "model/records.h"
#include "model/town/bag.h"

namespace model {
namespace {

using core::Language;

// Column and member names can differ: "endtime" fills lefttime and "buildres" fills moneybuild.
constexpr Column<ShopItemData> OLDER_ITEM[] = {
    {"id", &ShopItemData::id},
    {"title", &ShopItemData::title},
    {"resname", &ShopItemData::resname},
    {"fulltext", &ShopItemData::fulltext},
    {"price", &ShopItemData::price},
    {"oldprice", &ShopItemData::oldprice},
    {"coin", &ShopItemData::coin},
    {"pricetype", &ShopItemData::pricetype},
    {"type", &ShopItemData::type},
    {"sellprice", &ShopItemData::sellprice},
    {"level", &ShopItemData::level},
    {"power", &ShopItemData::power},
    {"fangyu", &ShopItemData::fangyu},
    {"powerX", &ShopItemData::powerX},
    {"fangyuX", &ShopItemData::fangyuX},
    {"duration", &ShopItemData::duration},
    {"hp", &ShopItemData::hp},
    {"hpX", &ShopItemData::hpX},
    {"needcount", &ShopItemData::needcount},
    {"workcount", &ShopItemData::workcount},
    {"endtime", &ShopItemData::lefttime},
    {"count417", &ShopItemData::count417},
    {"buildres", &ShopItemData::moneybuild},
    {"pos", &ShopItemData::pos},
    {"rand", &ShopItemData::rand},
    {"selltype", &ShopItemData::selltype},
    {"shanbi", &ShopItemData::shanbi},
    {"baoji", &ShopItemData::baoji},
    {"missonid", &ShopItemData::missonid},
};

// The order is that of the numbers in the "kangxing" attribute.
constexpr Member<ShopItemData> RESISTANCES[] = {
    &ShopItemData::kangxing_1, &ShopItemData::kangxing_2, &ShopItemData::kangxing_3,
    &ShopItemData::kangxing_4};

using Entries = std::vector<ShopItemData::Entry>;

// "id,value|id,value"
Entries entriesOf(std::string_view text) {
  Entries entries;
  if (text.empty()) return entries;
  for (const std::string_view entry : core::split(text, '|')) {
    auto parts = core::split(entry, ',');
    // Every entry ends up with exactly two parts: "skill2,5|skill19" gives skill2 with 5 and
    // skill19 with an empty value, and a third part is dropped.
    parts.resize(2);
    entries.push_back({std::string(parts[0]), std::string(parts[1])});
  }
  return entries;
}

// "id,value,id,value"
Entries runOf(std::string_view text) {
  Entries entries;
  if (text.empty()) return entries;
  std::vector<std::string_view> parts = core::split(text, ',');
  // Rounds an odd count up, so the loop can read in pairs: "405,10,2" becomes four parts, and 2
  // gets an empty value.
  parts.resize((parts.size() + 1) / 2 * 2);
  for (std::size_t n = 0; n < parts.size(); n += 2)
    entries.push_back({std::string(parts[n]), std::string(parts[n + 1])});
  return entries;
}

// A place beyond the end gives an empty entry, so the make methods return "" for items that need
// less.
ShopItemData::Entry entryAt(const Entries& entries, std::size_t place) {
  return place < entries.size() ? entries[place] : ShopItemData::Entry();
}

// Not-a-number is no key: it would be found at the first item.
double keyOf(double id) {
  return std::isnan(id) ? 0 : id;
}

std::string priceName(std::int32_t kind) {
  constexpr std::pair<std::int32_t, const char*> KINDS[] = {
      {1, "shiwu"}, {2, "money"}, {10, "kuang"}, {11, "point"}, {450, "mutou"}, {621, "xuzhang"}};
  for (const auto& [code, key] : KINDS)
    if (code == kind) return Language::getstr(key);
  return "";
}

// Depends on canuse and id being filled. An item that cannot be used has its colour whatever its
// id; after that the first band that fits decides, so the order of the tests matters. From 4000 up
// to 9000 it is white.
double clothingColour(const ShopItemData& item) {
  if (!item.canuse) return 0xC8C8FF;
  if (item.id < 1000) return 0xFF6699;
  if (item.id < 2000) return 0xFFFFFF;
  if (item.id < 3000) return 0x99FF00;
  if (item.id < 4000) return 0xFF6699;
  return item.id > 9000 ? 0x99FF00 : 0xFFFFFF;
}

std::string valueLine(const char* key, double value, bool varies) {
  // Written this way round, the test also drops a value that is not a number.
  if (!(value > 0)) return "";
  const std::string remark =
      varies ? "(" + Language::getstr("text_vadodidescriptEx") + ")" : std::string();
  return Language::getstr(key) + ":+" + core::toText(value) + remark + "\n";
}

std::string shareLine(const char* key, double share) {
  if (!(share > 0)) return "";
  // Shares are fractions, shown as whole percent with halves rounded up: 0.125 gives 12.5 and so
  // 13%.
  return Language::getstr(key) + ":+" + core::toText(std::floor(share * 100 + 0.5)) + "%\n";
}

std::string skillLine(const ShopItemData::Entry& skill) {
  const auto isOneOf = [&](std::initializer_list<std::string_view> ids) {
    return std::ranges::find(ids, skill.id) != ids.end();
  };
  // A function, so that the text is looked up only for the skills that get a line.
  const auto name = [&] { return Language::getstr("item_" + skill.id); };
  if (isOneOf({"skill19", "skill20"})) return "+" + name() + "\n";
  if (isOneOf({"skill2", "skill3", "skill4", "skill5", "skill6"}))
    return name() + ":" + skill.value + "%\n";
  if (isOneOf({"skill12", "skill13"}))
    return name() + ":+" + core::toText(core::toReal(skill.value) / 10) + "%\n";
  return "";
}

std::string skillLines(const ShopItemData& item) {
  std::string lines;
  for (const ShopItemData::Entry& skill : item.skills) lines += skillLine(skill);
  return lines;
}

}  // namespace

void ShopItemData::setFromXml(platform::XmlElement item) {
  const auto attribute = [&](std::string_view name) { return item.attribute(name).value_or(""); };
  // Comes first, since the steps below read the price, pricetype, type and id that it fills.
  fill(*this, OLDER_ITEM, item);
  // Without an old price the present one stands in for it.
  if (oldprice == 0) oldprice = price;
  pricetypeTitle = priceName(pricetype);
  canuse = core::toInteger(attribute("canuse")) == 1;
  cansell = core::toInteger(attribute("cansell")) == 1;
  // A missing attribute leaves the member's value alone, instead of setting it to 0.
  if (const auto count = item.attribute("count621")) count621 = core::toReal(*count);
  need = runOf(attribute("need"));
  skills = entriesOf(attribute("skills"));
  packdata = entriesOf(attribute("packdata"));
  if (type == "tianfu") updateid = attribute("updateid");
  if (type == "zhaoshi1") fill(*this, RESISTANCES, core::split(attribute("kangxing"), ','));
  color = core::toReal(item.attribute("color").value_or("16777215"));
  // An explicit 0 asks for a colour by rule; a missing attribute has already become white,
  // 16777215. This has to follow the reading of canuse, which clothingColour uses.
  if (color == 0) color = type == "wear" ? clothingColour(*this) : 0xFFFFFF;
}

bool ShopItemData::isGear() const {
  constexpr std::string_view GEAR[] = {"wear", "equip", "shipin", "zhaoshi1", "zhaoshi2", "tianfu"};
  return std::ranges::find(GEAR, type) != std::end(GEAR);
}

std::int32_t ShopItemData::getpackdataItemid() const {
  return core::toInteger(entryAt(packdata, 0).id);
}

bool ShopItemData::haveskill(std::string_view skill) const {
  return std::ranges::find(skills, skill, &Entry::id) != skills.end();
}

// An absent skill and one with the value "0" look alike here; haveskill tells them apart.
std::string ShopItemData::getskill(std::string_view skill) const {
  const auto found = std::ranges::find(skills, skill, &Entry::id);
  return found == skills.end() ? "0" : found->value;
}

std::string ShopItemData::getMakeDescript() const {
  return isGear() ? getVadOdiDescript() : fulltext;
}

std::string ShopItemData::getVadOdiDescript() const {
  const bool varies = rand == 1;
  return valueLine("text_power", power, varies) + shareLine("text_power", powerX) +
         valueLine("text_fangyu", fangyu, varies) + shareLine("text_fangyu", fangyuX) +
         shareLine("text_hp", hpX) + valueLine("text_hp", hp, varies) + skillLines(*this) +
         fulltext;
}

// The skills come from the definition, but the enhancement from the player's own piece.
std::string ShopItemData::getOpenItemDescript(const PackItemData& row, bool withText) const {
  std::string text = skillLines(*this);
  if (const std::int32_t enhancement = row.getskill(8); enhancement > 0)
    text += Language::getstr("item_skill8") + ":" + std::to_string(enhancement) + "\n";
  return withText ? text + fulltext : text;
}

// The four make methods read fixed places of `need`: for "405,10,11,5" makePrice gives "10",
// makePoint "5" and makeOther1 "405". makeOther2 wants a fourth pair and gives "".
std::string ShopItemData::makePrice() const {
  return entryAt(need, 0).value;
}

std::string ShopItemData::makePoint() const {
  return entryAt(need, 1).value;
}

std::string ShopItemData::makeOther1() const {
  return entryAt(need, 0).id;
}

std::string ShopItemData::makeOther2() const {
  return entryAt(need, 3).id;
}

// "3/10|405": how many the player has, how many it takes, and of which item
std::string ShopItemData::getNeedItemText() const {
  // front() below must not be called on an empty list.
  if (need.empty()) return "";
  const std::int32_t owned =
      JData::getInstance().getMe().getPackCount(core::toReal(need.front().id));
  return std::to_string(owned) + "/" + need.front().value + "|" + need.front().id;
}

void OlderItemLib::init(platform::XmlElement root) {
  // Nothing is cleared first: items join those already filed, and one with a known id takes the
  // old one's place.
  for (const platform::XmlElement item : root.all("items/item")) {
    auto definition = std::make_shared<ShopItemData>();
    definition->setFromXml(item);
    setItem(std::move(definition));
  }
}

void OlderItemLib::setItem(Definition definition) {
  // The key is read before the move, which leaves `definition` null.
  const double key = keyOf(definition->id);
  definitions_[key] = std::move(definition);
}

OlderItemLib::Definition OlderItemLib::getItem(double id) const {
  // Uses the same key rule as setItem, so an id that is not a number is looked up under 0 as well.
  return recordAt(definitions_, keyOf(id));
}

}  // namespace model
