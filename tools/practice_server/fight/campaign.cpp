/*
 * Loads the stages, monsters and skills from which fights are made, turning each table row into
 * one struct. Stages and monsters are read by field name, skills by column number.
 */
#include "practice_server/fight/campaign.h"

namespace practice {

const Table<Stage> STAGES({"Game_stagesxml", "stage"}, [](const TableRow& row) {
  // The monster ids stand in child elements, so the child is wrapped as a row of its own to be
  // read with number().
  const auto monsterIn = [&](const char* child) {
    return TableRow{row.id, row.element.first(child).value()}.number("monsterid");
  };
  return Stage{.name = row.text("name"),
               .needLevel = row.number("needlevel"),
               .winExperience = row.number("winexp"),
               .lostExperience = row.number("lostexp"),
               .coins = row.number("coin"),
               .qi = row.number("zhenqi"),
               .troops = monsterIn("monster1"),
               .boss = monsterIn("monster2"),
               .elite = monsterIn("monster3")};
});

const Table<Monster> MONSTERS({"Game_monstersxml", "monster"}, [](const TableRow& row) {
  return Monster{row.text("name"), row.text("headstr"), row.number("level"), row.number("force")};
});

const Table<Skill> SKILLS({"Game_warskillxml"}, [](const TableRow& row) {
  // Column 6 must use the numbers of Skill::Role. tactic() in fighters.cpp searches the text of
  // column 23 for words that decide the effect.
  return Skill{.cost = row.number(5),
               .role = Skill::Role(row.number(6)),
               .percent = row.number(10),
               .text = row.text(23)};
});

}  // namespace practice
