/*
 * Reads JSON files and folds those of a player's folder into one whole. readPlayer begins with
 * empty `role` and `kept`, lets addPart merge one file after another into them, and checks the
 * top-level keys and the row ids after each. A fault is thus told with the name of the file that
 * brought it in.
 */
#include "practice_server/files.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

#include "practice_server/rules/stacks.h"

namespace practice {
namespace {

// An empty array passes as well, so it can be joined with a list of rows.
bool isListOfRows(const Json& value) {
  return value.is_array() && std::ranges::all_of(value, &Json::is_object);
}

// Counts are summed, but luck keeps the higher value: 3 with luck 10 and 2 with luck 4 become 5
// with luck 10.
void addStacks(Json& whole, const Json& part) {
  Stacks stacks(whole);
  for (const Stack& stack : Stacks(part).all) {
    Stack& sum = stacks[stack.item];
    sum.count += stack.count;
    sum.luck = std::max(sum.luck, stack.luck);
  }
  whole = stacks.text();
}

// `whole[key]` makes a null for a new key, and the first branch fills it; a member that exists is
// merged by its shape. `path` grows on the way down, from "" to "/role/gems", to pick out the
// stacks and to name a clash.
void addPart(Json& whole, const Json& part, const std::string& path) {
  if (whole.is_null()) {
    whole = part;
  } else if (whole.is_object() && part.is_object()) {
    for (const auto& [key, value] : part.items()) addPart(whole[key], value, path + '/' + key);
  } else if (isListOfRows(whole) && isListOfRows(part)) {
    whole.insert(whole.end(), part.begin(), part.end());
  } else if (path == "/role/packdata" || path == "/role/gems") {
    addStacks(whole, part);
  } else {
    throw std::runtime_error(path + " stands in another file too");
  }
}

// Commands name a row by its id alone, whichever list holds it.
void checkRowIds(const Json& role) {
  std::set<Json> ids;
  for (const char* list : {"zb", "wjzb", "tokeni", "zbWings", "wujiang", "jn"})
    for (const Json& row : role.value(list, Json::array()))
      if (!ids.insert(row.at("id")).second)
        throw std::runtime_error("two rows have the id " + row.at("id").dump());
}

}  // namespace

Json readJson(const std::filesystem::path& file) {
  std::ifstream in(file);
  std::ostringstream text;
  text << in.rdbuf();
  std::optional<Json> json = platform::parseJson(text.view());
  if (!json) throw std::runtime_error(file.string() + " is missing or no JSON");
  return std::move(*json);
}

Player readPlayer(const std::filesystem::path& folder) {
  std::set<std::filesystem::path> files;  // sorted, so that rows have the same order everywhere
  for (const auto& file : std::filesystem::directory_iterator(folder))
    if (file.path().extension() == ".json") files.insert(file.path());

  // Both keys exist from the start, so any size but 2 means that a file brought another one.
  Json whole{{"role", Json::object()}, {"kept", Json::object()}};
  for (const std::filesystem::path& file : files) {
    const Json part = readJson(file);
    try {
      addPart(whole, part, "");
      if (whole.size() != 2) throw std::runtime_error("only \"role\" and \"kept\" may stand here");
      checkRowIds(whole["role"]);
    } catch (const std::exception& fault) {
      throw std::runtime_error(file.string() + ": " + fault.what());
    }
  }
  return {std::move(whole["role"]), std::move(whole["kept"])};
}

}  // namespace practice
