/*
 * Keeps the blocked keys as one list in the device's client data. Nothing stays in memory between
 * calls: each one loads the whole list, and a change writes all of it back.
 */
#include "model/block_list.h"

#include <algorithm>
#include <vector>

#include "core/client_data.h"
#include "core/fields.h"

namespace model::SiliaoLib {
namespace {

constexpr const char* NAME = "siliaodata";

std::vector<std::string> loadClientData() {
  const core::Fields kept(core::ClientData::getInstance().getObject(NAME));
  std::vector<std::string> list;
  if (kept.json("list").is_array())
    for (const platform::Json& key : kept.json("list")) list.push_back(core::toText(key));
  return list;
}

void store(const std::vector<std::string>& list) {
  core::ClientData::getInstance().setObject(NAME, {{"list", list}});
}

}  // namespace

bool isHave(std::string_view key) {
  return std::ranges::count(loadClientData(), key) > 0;
}

void saveClientData(std::string_view key) {
  // Keeps a key from being stored twice.
  if (isHave(key)) return;
  std::vector<std::string> list = loadClientData();
  list.emplace_back(key);
  store(list);
}

void removeID(std::string_view key) {
  std::vector<std::string> list = loadClientData();
  // Drops all copies of the key; the list is written back even if none matched.
  std::erase(list, key);
  store(list);
}

}  // namespace model::SiliaoLib
