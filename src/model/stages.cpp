/*
 * Fills the campaign's two maps from their XML documents and looks records up in them. Each
 * element becomes a record that copies its text, and a stage refers to its bosses only by id,
 * which a caller resolves through `getMonster`. The two documents can therefore be read in either
 * order.
 */
#include "model/stages.h"

#include "core/convert.h"

namespace model {
namespace {

using platform::XmlElement;

std::int32_t numberOf(XmlElement row, std::string_view name) {
  return core::toInteger(row.textOf(name));
}

// An absent child and an absent attribute both give an empty id, so a stage without such a boss
// still loads.
std::string_view monsterOf(XmlElement stage, std::string_view name) {
  const auto child = stage.first(name);
  return child ? child->attribute("monsterid").value_or("") : "";
}

}  // namespace

void StageData::setFromXml(XmlElement stage) {
  id = numberOf(stage, "id");
  stagename = stage.textOf("name");
  miaoshu = stage.textOf("miaoshu");
  level = numberOf(stage, "needlevel");
  const std::string_view pos = stage.textOf("pos");
  const auto place = core::split(pos, ',');
  x = core::toInteger(place[0]);
  // "120,85" gives x 120 and y 85; a text without a comma sets only x and leaves y at 0.
  y = place.size() > 1 ? core::toInteger(place[1]) : 0;
  monsterhead = stage.textOf("monsterhead");
  bossPTId = monsterOf(stage, "monster2");
  bossJYId = monsterOf(stage, "monster3");
  winexp = numberOf(stage, "winexp");
  lostexp = numberOf(stage, "lostexp");
  getcoin = numberOf(stage, "coin");
  taskid = numberOf(stage, "taskid");
  reward = numberOf(stage, "reward");
}

void MonsterData::setXmlData(XmlElement monster) {
  id = monster.textOf("id");
  name = monster.textOf("name");
  level = numberOf(monster, "level");
  force = numberOf(monster, "force");
  headstr = monster.textOf("headstr");
}

void FubenLib::setStageLib(XmlElement root) {
  for (const XmlElement element : root.all("stage")) {
    StageData stage;
    stage.setFromXml(element);
    StageLib[stage.id] = stage;
  }
}

void FubenLib::setMonsterLib(XmlElement root) {
  for (const XmlElement element : root.all("monster")) {
    MonsterData monster;
    monster.setXmlData(element);
    MonsterLib[monster.id] = monster;
  }
}

const StageData* FubenLib::getStageById(double id) const {
  const auto found = StageLib.find(core::toInteger(id));
  // The search uses a whole number, so the key found is compared with the id as it was passed. An
  // id of 7.5 matches neither stage 7 nor stage 8 and gives null.
  return found == StageLib.end() || found->first != id ? nullptr : &found->second;
}

const MonsterData* FubenLib::getMonster(std::string_view id) const {
  const auto found = MonsterLib.find(id);
  return found == MonsterLib.end() ? nullptr : &found->second;
}

void registerStageTables(Tables& tables) {
  FubenLib& campaign = tables.add<FubenLib>();
  // Capturing the library by reference is sound because `tables` owns it as well as these
  // receivers.
  tables.document("Game_monstersxml", [&](XmlElement root) { campaign.setMonsterLib(root); });
  tables.document("Game_stagesxml", [&](XmlElement root) { campaign.setStageLib(root); });
}

}  // namespace model
