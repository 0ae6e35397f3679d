/*
 * Builds the item catalogue from its XML table and answers lookups by id. Each element becomes a
 * shared definition, stored under its id as text. Numeric lookups convert to that same text first,
 * and the id2 helpers add a fallback for ids that the catalogue lacks.
 */
#include "model/items.h"

#include "core/convert.h"
#include "model/columns.h"
#include "model/records.h"

namespace model {
namespace {

using Item = ShopItemDataQV;

// The attribute "grade" is listed twice, once for `level` and once for `grade`.
constexpr Column<Item> ATTRIBUTES[] = {
    {"id", &Item::id},
    {"title", &Item::title},
    {"resname", &Item::resname},
    {"itemtype", &Item::itemtype},
    {"price", &Item::price},
    {"type", &Item::type},
    {"grade", &Item::level},
    {"position", &Item::position},
    {"hole", &Item::hole},
    {"description", &Item::fulltext},
    {"needmoney", &Item::needmoney},
    {"number1", &Item::number1},
    {"number2", &Item::number2},
    {"number3", &Item::number3},
    {"number4", &Item::number4},
    {"skillid", &Item::skillid},
    {"neednum", &Item::neednum},
    {"effect", &Item::effect},
    {"grade", &Item::grade},
    {"score", &Item::score},
};

}  // namespace

void ShopItemDataQV::setFromXml(platform::XmlElement item) {
  fill(*this, ATTRIBUTES, item);
  // Just the exact text "1" means yes; a missing attribute compares unequal and gives false.
  canuse = item.attribute("canuse") == "1";
  cansell = item.attribute("cansell") == "1";
  packdata.clear();
  const std::string_view contents = item.attribute("packdata").value_or("");
  if (contents.empty()) return;
  for (const std::string_view entry : core::split(contents, '|')) {
    const auto parts = core::split(entry, ',');
    // "21138,2|300" gives item 21138 with count "2", then item 300 with no count at all, which
    // stays distinct from a count of zero.
    Content& content = packdata.emplace_back(Content{std::string(parts[0]), {}});
    if (parts.size() > 1) content.count = parts[1];
  }
}

std::int32_t ShopItemDataQV::getpackdataItemid() const {
  // Looks at the first entry alone; 0 means that nothing comes out.
  return packdata.empty() ? 0 : core::toInteger(std::string_view(packdata[0].id));
}

void ItemLib::init(platform::XmlElement root) {
  for (const platform::XmlElement& element : root.all("items/item")) {
    auto item = std::make_shared<ShopItemDataQV>();
    item->setFromXml(element);
    // Made before the call, because the order in which arguments are evaluated isn't fixed and the
    // pointer might already be moved from.
    const std::string key = core::toText(item->id);
    setItem(key, std::move(item));
  }
}

void ItemLib::setItem(std::string key, Definition definition) {
  // try_emplace leaves an existing entry untouched, so a repeated id doesn't change a definition.
  definitions_.try_emplace(std::move(key), std::move(definition));
}

ItemLib::Definition ItemLib::getItem(std::string_view key) const {
  return recordAt(definitions_, key);
}

ItemLib::Definition ItemLib::getItem(double id) const {
  // Must use the same conversion as init, or numeric ids would miss their entries.
  return getItem(core::toText(id));
}

std::string ItemLib::id2name(double id) const {
  const Definition item = getItem(id);
  return item ? item->title : core::toText(id);
}

std::string ItemLib::id2res(double id) const {
  const Definition item = getItem(id);
  return item ? item->resname : "【由于XML表中缺少物品，无法得到美术资源具体信息】";
}

std::string ItemLib::id2fulltext(double id) const {
  const Definition item = getItem(id);
  return item ? item->fulltext : core::toText(id);
}

std::int32_t ItemLib::id2pinzhi(double id) const {
  const Definition item = getItem(id);
  return item ? core::toInteger(item->type) : 0;
}

std::int32_t ItemLib::getSellItemPrice(double id) const {
  const Definition item = getItem(id);
  return item ? core::toInteger(item->price) : 0;
}

void registerItemTables(Tables& tables) {
  ItemLib& items = tables.add<ItemLib>();
  tables.document("Game_itemdataxml", [&](platform::XmlElement root) { items.init(root); });
}

}  // namespace model
