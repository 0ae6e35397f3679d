#include "practice_server/tables.h"

#include <stdexcept>
#include <vector>

#include "core/convert.h"
#include "core/documents.h"
#include "platform/xml.h"

namespace practice {
namespace {

using core::toInteger;
using platform::XmlElement;
using Strings = std::vector<std::string>;

void eachElement(const std::string& name, std::string_view path, const auto& take) {
  std::string fault;
  const auto document =
      platform::XmlDocument::parse(core::builtInDocument(name).value_or(""), fault);
  if (!document) throw std::runtime_error(name + " can't be read: " + fault);
  for (const XmlElement element : document->root().all(path)) take(element);
}

// Of a table in which keys and lists of strings take turns.
void eachRow(const std::string& name, const auto& take) {
  eachElement(name, "dict", [&](XmlElement table) {
    const std::vector<XmlElement> children = table.children();
    for (std::size_t n = 0; n + 1 < children.size(); n += 2) {
      Strings strings;
      for (const XmlElement string : children[n + 1].children())
        strings.emplace_back(string.text());
      take(toInteger(children[n].text()), strings);
    }
  });
}

std::string text(XmlElement row, std::string_view child) {
  return std::string(row.first(child).value().text());
}

int number(XmlElement row, std::string_view child) {
  return toInteger(text(row, child));
}

int attribute(XmlElement element, std::string_view name) {
  return toInteger(element.attribute(name).value_or(""));
}

Tables read() {
  Tables all;
  eachElement("Game_stagesxml", "stage", [&](XmlElement row) {
    const auto monster = [&](const char* child) {
      return attribute(row.first(child).value(), "monsterid");
    };
    all.stages[number(row, "id")] = {
        text(row, "name"),      number(row, "needlevel"), number(row, "winexp"),
        number(row, "lostexp"), number(row, "coin"),      number(row, "zhenqi"),
        monster("monster1"),    monster("monster2"),      monster("monster3")};
  });
  eachElement("Game_monstersxml", "monster", [&](XmlElement row) {
    all.monsters[number(row, "id")] = {text(row, "name"), text(row, "headstr"),
                                       number(row, "level"), number(row, "force")};
  });
  eachElement("Game_itemdataxml", "items/item", [&](XmlElement row) {
    all.items[attribute(row, "id")] = {attribute(row, "score"), attribute(row, "price")};
  });
  eachRow("Game_upgradeexpconfig",
          [&](int level, const Strings& row) { all.levels[level] = toInteger(row.at(1)); });
  eachRow("Game_warskillxml", [&](int id, const Strings& row) {
    all.skills[id] = {toInteger(row.at(5)), Skill::Role(toInteger(row.at(6))),
                      toInteger(row.at(10)), row.at(23)};
  });
  eachRow("Game_taskxml", [&](int id, const Strings& row) {
    const Strings opens = core::splitToKeep(row.at(0), ','),
                  asks = core::splitToKeep(row.at(4), ',');
    all.tasks[id] = {opens[0] == "level" ? toInteger(opens.at(1)) : 0, asks[0],
                     toInteger(asks.at(1))};
  });
  eachRow("Game_vipxml", [&](int level, const Strings& row) {
    all.vips[level] = {toInteger(row.at(4)), toInteger(row.at(8))};
  });
  return all;
}

}  // namespace

const Tables& tables() {
  static const Tables ALL = read();
  return ALL;
}

}  // namespace practice
