/*
 * Looks after the people of a household, kept in `man` by their ids. A reply goes through setMan,
 * which sorts and limits the rows, and newMan, which builds and files each person; babies join by
 * the same path. The leader is recorded twice, as info.leaderid and as a mark on the person, and
 * the leader methods carry one over to the other. The rest are counts, lists and sums over the
 * map, and pointers they return end with the person's entry.
 */
#include <algorithm>

#include "core/formatting.h"
#include "model/jdata.h"
#include "model/town/illnesses.h"

namespace model {
namespace {

template <class Test>
std::int32_t countPeople(const std::map<std::int32_t, CharData>& people, Test test) {
  return static_cast<std::int32_t>(
      std::ranges::count_if(people, [&](const auto& each) { return test(each.second); }));
}

}  // namespace

void MyGameData::clearMan() {
  man.clear();
  mancount = 0;
  _havaBoss.clear();
}

// Adds to the household without emptying it, so clearMan comes first where it is to be replaced. A
// reply without people changes nothing, not even the marriage data.
void MyGameData::setMan(const core::Fields& reply) {
  std::vector<core::Fields> rows = reply.list("chardata");
  if (rows.empty()) return;
  setJiehunData(reply.text("csjiehun"));
  // Sorted first so that the limit keeps the lowest ids: with room for two, 5, 3, 9 leaves 3 and
  // 5.
  std::ranges::stable_sort(rows, {}, [](const core::Fields& row) { return row.integer("cid"); });
  // A negative limit would turn into a huge size below.
  const std::int32_t most = std::max(0, JData::getInstance().getMyData().info.newcharmax);
  rows.resize(std::min(rows.size(), static_cast<std::size_t>(most)));
  for (const core::Fields& row : rows) newMan(row);
}

CharData& MyGameData::newMan(const core::Fields& row) {
  CharData character;
  character.setData(row);
  // Relies on info.leaderid being set before the people are read.
  character.isleader = character.id == info.leaderid;
  // Counts the calls since clearMan: a known id replaces that person and still adds one.
  ++mancount;
  return man[core::toInteger(character.id)] = std::move(character);
}

CharData& MyGameData::setNewBaby(const core::Fields& row) {
  // A baby's row has its id under "id", whereas newMan expects "cid", so the row is reshaped
  // before it takes the common path.
  platform::Json baby = row.json();
  baby["cid"] = row.json("id");
  baby["hc"] = 0;
  baby.erase("face");
  return newMan(core::Fields(std::move(baby)));
}

void MyGameData::removeOneMan(std::int32_t id) {
  man.erase(id);
}

const CharData* MyGameData::getManById(std::int32_t id) const {
  const auto found = man.find(id);
  return found == man.end() ? nullptr : &found->second;
}

const CharData* MyGameData::getCharDataById(double id) const {
  return getManById(core::toInteger(id));
}

std::string MyGameData::getLoveName(std::int32_t id) const {
  const CharData* character = getManById(id);
  return character ? character->name : "--";
}

void MyGameData::setJiehunData(std::string_view text) {
  auto parts = core::split(text, ',');
  // Fills up missing parts with empty ones, so that reading all three stays in range.
  parts.resize(3);
  jiehun1 = core::toInteger(parts[0]);
  jiehun2 = core::toInteger(parts[1]);
  jiehuntime = core::getLeftTime(core::toReal(parts[2]));
}

void MyGameData::setMyLeader(double id) {
  info.leaderid = id;
  for (auto& [key, character] : man) character.isleader = character.id == id;
}

// The reverse of setMyLeader: takes the id from the marked person, or 0 if nobody is marked.
void MyGameData::resetLeader() {
  const auto leader =
      std::ranges::find_if(man, [](const auto& each) { return each.second.isleader; });
  info.leaderid = leader == man.end() ? 0 : leader->first;
}

const CharData* MyGameData::getMyLeader() const {
  const CharData* leader = info.leaderid < 1 ? nullptr : getCharDataById(info.leaderid);
  // A dead leader counts as none here, though leaderid still names them.
  return leader && !leader->isgodead ? leader : nullptr;
}

std::int32_t MyGameData::countCharInDotype(std::int32_t kind) const {
  return countPeople(man, [&](const CharData& each) { return each.dotype == kind; });
}

std::int32_t MyGameData::countCharAction(std::string_view action) const {
  // Idle people are not counted: asking for them gives 0.
  if (action == CharData::ACTION_NONE) return 0;
  return countPeople(man, [&](const CharData& each) { return each.action == action; });
}

std::int32_t MyGameData::getWarCharCount() const {
  return countPeople(man, [](const CharData& each) { return !each.isgodead && each.warpos > 0; });
}

std::vector<const CharData*> MyGameData::getXunLianList() const {
  std::vector<const CharData*> training;
  for (const auto& [id, each] : man)
    if (each.action == CharData::ACTION_YANGZHI && each.actiontime > 0) training.push_back(&each);
  return training;
}

// Names one item for each ill person still alive, so the same name may come twice, and a space
// follows each, the last included.
std::string MyGameData::getIllNames() const {
  std::string names;
  for (const auto& [id, each] : man) {
    if (each.isgodead || each.dotype != CharData::DOTYPE_ILL) continue;
    if (const IllnessData* illness = IllnessLib::getInstance().getIllnessData(each.dovalue))
      names += ItemLib::getInstance().id2name(illness->itemid) + " ";
  }
  return names;
}

// The caller picks the strength by a member pointer. The dead and those below level 2 add nothing.
std::int32_t MyGameData::sumPower(std::int32_t (CharData::*power)(std::int32_t) const) const {
  std::int32_t sum = 0;
  for (const auto& [id, each] : man)
    if (!each.isgodead && each.level >= 2) sum += (each.*power)(0);
  return sum;
}

}  // namespace model
