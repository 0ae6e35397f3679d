/*
 * Loads the pages of the exchange windows and keeps their lists as raw texts, which are split into
 * numbers anew each time a caller asks for them. Lists are counted from 0 inside and in the
 * arrays, but from 1 in the document's element names and for callers.
 */
#include "model/exchanges.h"

#include <algorithm>

#include "core/convert.h"

namespace model {
namespace {

std::vector<std::int32_t> exchangeNumbers(const std::optional<std::string>& text) {
  std::vector<std::int32_t> numbers;
  if (!text || text->empty()) return numbers;
  for (const std::string_view number : core::split(*text, ','))
    numbers.push_back(core::toInteger(number));
  return numbers;
}

// Index 2 reads "items3" or "num3". From there on an absent element gives nullopt, while the first
// two lists always get a text.
std::optional<std::string> exchangeList(platform::XmlElement row, const std::string& name,
                                        std::size_t index) {
  const std::string element = name + std::to_string(index + 1);
  if (index >= 2 && !row.first(element)) return std::nullopt;
  return std::string(row.textOf(element));
}

}  // namespace

std::vector<std::int32_t> DuihuanData::itemsOf(std::size_t list) const {
  // at() throws for a list outside 1 to 5; 0 wraps round to a huge index and is caught as well.
  return exchangeNumbers(items.at(list - 1));
}

std::vector<std::int32_t> DuihuanData::numsOf(std::size_t list) const {
  return exchangeNumbers(num.at(list - 1));
}

void DuihuanQVLib::setData(platform::XmlElement root) {
  for (const platform::XmlElement& element : root.all("duihuan")) {
    DuihuanData& row = list.emplace_back();
    row.id = core::toInteger(element.textOf("id"));
    for (std::size_t index = 0; index < row.items.size(); ++index) {
      row.items[index] = exchangeList(element, "items", index);
      row.num[index] = exchangeList(element, "num", index);
    }
  }
}

const DuihuanData* DuihuanQVLib::getTypeInfo(std::int32_t id) const {
  // The result points into the vector, so a later setData() may move the rows and leave it
  // dangling.
  const auto found = std::ranges::find(list, id, &DuihuanData::id);
  return found == list.end() ? nullptr : &*found;
}

void registerExchangeTables(Tables& tables) {
  DuihuanQVLib& exchanges = tables.add<DuihuanQVLib>();
  tables.document("Game_duihuanxml", [&](platform::XmlElement root) { exchanges.setData(root); });
}

}  // namespace model
