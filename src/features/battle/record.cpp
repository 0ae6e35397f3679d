/*
 * Reads the comma-separated rows and lines of a battle record into structs, field by field
 * according to position. `fighterRows` only takes the rows out of the record, and
 * `QVWarCharData::setData` parses them one at a time. `readAction` gathers the lines that belong
 * to one action.
 */
#include "features/battle/record.h"

#include <stdexcept>

#include "actions/steps.h"

namespace battle {
namespace {

// Short text is padded with empty fields and long text is cut, so the callers can index up to
// `count` without a check. The fields are views into `text`, which has to outlive them.
std::vector<std::string_view> fieldsOf(std::string_view text, std::size_t count) {
  std::vector<std::string_view> fields = core::split(text, ',');
  fields.resize(count);
  return fields;
}

}  // namespace

void QVWarCharData::setData(std::string_view row) {
  const auto fields = fieldsOf(row, 9);
  id = fields[0];
  name = fields[1];
  userFace = fields[2];
  leve = fields[3];
  own = fields[4];
  curHp = core::toInteger(fields[5]);
  curFl = core::toInteger(fields[6]);
  maxHp = core::toInteger(fields[7]);
  maxFl = core::toInteger(fields[8]);
}

QVWarCharData QVWarCharData::ofThePlayer() {
  const model::UserInfo& me = actions::info();
  const std::int32_t hp = core::toInteger(me.qixue_attr), fl = core::toInteger(me.fali_attr);
  // The values follow the order of the struct's members, so the two must change together.
  return {me.sid, me.myName, me.headUrl, std::to_string(me.level), "self", hp, fl, hp, fl};
}

ActionLine::ActionLine(std::string_view line, const std::string& playerId) {
  const auto fields = fieldsOf(line, 21);
  const auto number = [&](std::size_t at) { return core::toInteger(fields[at]); };
  // The player's real id is put in because his card is stored under it in `LineUp`.
  const auto id = [&](std::size_t at) { return fields[at] == "0" ? playerId : fields[at]; };
  attacker = id(0);
  target = id(6);
  skill = number(3);
  targets = number(9);
  strike = {.hpAfter = number(1),
            .flAfter = number(2),
            .restoreHp = number(14),
            .restoreFl = number(15),
            .reflected = number(5),
            .lifeSteal = number(13),
            .gain = number(16),
            .status = std::string(fields[10])};
  hit = {.hpAfter = number(7),
         .flAfter = number(8),
         .damage = number(4),
         .critical = core::toReal(fields[12]),
         .status = std::string(fields[11]),
         .poison = number(18),
         .fire = number(19),
         .water = number(20)};
}

std::vector<ActionLine> readAction(std::span<const std::string> lines,
                                   const std::string& playerId) {
  // `lines` must not be empty, since its first line tells how many belong to the action.
  std::vector<ActionLine> action{{lines.front(), playerId}};
  const std::int32_t count = action.front().targets;
  // The count includes the first line: 3 targets mean two more lines. It is checked before
  // `subspan`, which must not reach past the end.
  if (count < 1 || std::cmp_greater(count, lines.size()))
    throw std::runtime_error("an action has " + std::to_string(count) + " targets");
  for (const std::string& line : lines.subspan(1, count - 1)) action.emplace_back(line, playerId);
  return action;
}

std::vector<std::string> fighterRows(const core::Fields& record) {
  std::vector<std::string> rows;
  for (const platform::Json& row : record.json("warchar")) rows.push_back(core::toText(row));
  return rows;
}

}  // namespace battle
