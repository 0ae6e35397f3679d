/*
 * Turns the fighter rows of a battle record into cards on the field and removes the cards when a
 * stage or a fight is over. `newWarCharItem` and `stageNewWarCharItem` walk the rows, count slots
 * for each side and leave it to `place` to reuse the card with the same id or make one.
 * `newWarCharItem` also sets the HP shift that `shownHp` adds in the rest of the fight, so it has
 * to run before the later stages and blows.
 */
#include "features/battle/line_up.h"

#include <set>

#include "actions/steps.h"

namespace battle {
namespace {

using actions::info;

constexpr double SMALL = 0.9;
constexpr std::size_t MOST_FIGHTERS = 100;  // far more than the field has room for

std::vector<QVWarCharData> fightersOf(const Fight& fight) {
  std::vector<QVWarCharData> fighters;
  const std::vector<std::string> rows = fighterRows(fight.severdata);
  // Checked before the rows are parsed, so that a faulty record can't fill the field with cards.
  if (rows.size() > MOST_FIGHTERS)
    throw std::runtime_error("there are " + std::to_string(rows.size()) + " fighters");
  for (const std::string& row : rows) {
    QVWarCharData data;
    data.setData(row);
    // A row without an id is skipped and takes up no slot.
    if (!data.id.empty()) fighters.push_back(std::move(data));
  }
  return fighters;
}

}  // namespace

LineUp::LineUp(ui::Window& page, WarField& field) : Block(page), field_(field) {
  // The labels of the counters belong to the page, so they are touched only once it is built.
  page.whenBuilt([this] {
    hideCounters();
    owner_.addListener(HAS_SOME_ONE_DEAD,
                       [this](const std::string& side) { onGetOneDeadFn(side); });
  });
}

// A row with the player's id on the other side is not the player: it gets no HP shift, and its
// card goes after the fight.
bool LineUp::isPlayer(const QVWarCharData& data) {
  return data.id == info().sid && data.onOwnSide();
}

std::string LineUp::newWarCharItem(const Fight& fight) {
  selfHpdifference = 0;
  // Outside group fights the player has own slot 1, so the count starts there and the first ally
  // takes slot 2.
  Slots slots{.own = fight.ofGroups() ? 0 : 1};
  std::string enemies;
  for (QVWarCharData data : fightersOf(fight)) {
    if (data.id == "0") {
      const std::int32_t recorded = data.maxHp;
      data = QVWarCharData::ofThePlayer();
      // If the record has a maximum of 1000 and the client 1200, the shift is 200, and a recorded
      // 300 is later shown as 500.
      selfHpdifference = core::toInteger(double(data.maxHp) - recorded);
    }
    if (isPlayer(data) && !fight.ofGroups()) {
      place(data, {.own = 1}, 1);
      continue;
    }
    slots.take(data);
    if (!data.onOwnSide()) enemies += data.name + " ";
    place(data, slots, fight.BossWar && !fight.stageWar() ? 1 : SMALL);
  }
  showCounters(fight);
  return enemies;
}

void LineUp::stageNewWarCharItem(const Fight& fight) {
  Slots slots;
  std::set<std::string> named;
  for (QVWarCharData data : fightersOf(fight)) {
    // The id has to be replaced first, since `shownHp` knows the player by it. Unlike at the start
    // of a fight, the recorded HP are kept and shifted, because they carry the losses of earlier
    // stages.
    if (data.id == "0") data.id = info().sid;
    data.curHp = shownHp(data, data.curHp);
    data.maxHp = shownHp(data, data.maxHp);
    const auto survivor = warCharDiction.find(data.id);
    slots.take(data);
    // The scale is read before `place` runs, which may dispose of this very card if the fighter
    // has changed sides.
    place(data, slots, survivor == warCharDiction.end() ? SMALL : survivor->second->scaleX());
    named.insert(data.id);
  }
  // Cards that this stage doesn't name are removed, since new fighters now stand in their slots.
  removeWhere([&](const Card& card) { return !named.contains(card.manData.id); });
  showCounters(fight);
}

// A small enemy ends at the field's right edge, as one of full size does.
LineUp::Card& LineUp::place(const QVWarCharData& data, Slots slots, double scale) {
  // The map has one card for an id, so a card from the other side goes first and a new one is made
  // below.
  removeWhere([&](const Card& card) {
    return card.manData.id == data.id && card.manData.onOwnSide() != data.onOwnSide();
  });
  if (!warCharDiction.contains(data.id)) {
    Card& made = field_.ground().add<Card>(field_.juggler);
    made.setName("card_" + data.id);
    // The data and the map entry are set before `setData`, which can throw: a card that fails
    // there can still be found and disposed of by `removeWhere`.
    made.manData = data;
    warCharDiction[data.id] = &made;
  }
  Card& card = *warCharDiction[data.id];
  card.setData(data, slots.own, slots.other);
  card.setScale(scale);
  // At a scale of 0.9 a card is 450 wide instead of 500, and the shift of 50 makes up for the
  // difference.
  card.moveTo(card.Parentx + (data.onOwnSide() || scale == 1 ? 0 : 50), card.Parenty);
  return card;
}

void LineUp::stageClearOtherWarcher(bool draw) {
  // `trueHp` runs ahead of the animation, so a fighter counts as dead even if his card still shows
  // HP.
  removeWhere([draw](const Card& card) { return draw || card.trueHp <= 0; });
}

void LineUp::clearOtherWarcher(bool groupsFollow) {
  removeWhere([&](const Card& card) { return groupsFollow || !isPlayer(card.manData); });
  if (groupsFollow) return;
  // `place` brings the player back to slot 1 at full size, or makes his card if there is none.
  place(QVWarCharData::ofThePlayer(), {.own = 1}, 1).recover();
}

// Cards are disposed without `hide`, which would bring the bottom bar back over any open page.
void LineUp::removeWhere(const std::function<bool(const Card&)>& goes) {
  std::erase_if(warCharDiction, [&](const auto& entry) {
    if (!goes(*entry.second)) return false;
    entry.second->dispose();
    return true;
  });
}

LineUp::Card& LineUp::card(const std::string& id) const {
  const auto found = warCharDiction.find(id);
  if (found == warCharDiction.end()) throw std::runtime_error("there is no fighter " + id);
  return *found->second;
}

// The shift never revives a dead player, and never takes a living one below 1 HP.
std::int32_t LineUp::shownHp(const QVWarCharData& fighter, std::int32_t recorded) const {
  if (recorded <= 0 || !isPlayer(fighter)) return recorded;
  // With a shift of -200, a recorded 150 would give -50 and is shown as 1. The sum is made in
  // double because it may not fit in 32 bits.
  return std::max(core::toInteger(double(recorded) + selfHpdifference), 1);
}

void LineUp::reAddToStage() {
  for (const auto& [id, card] : warCharDiction) card->reAddToStage();
}

void LineUp::showCounters(const Fight& fight) {
  const net::Reply& record = fight.severdata;
  if (fight.kind == FightKind::KuafuiWar) {
    left_.name = "S" + record.text("selfServer");
    right_.name = "S" + record.text("otherServer");
    write(left_, record.text("selfName"));
    write(right_, record.text("otherName"));
  } else if (fight.stageWar() && record.has("gsyc")) {
    const bool guilds = fight.kind == FightKind::JunTuanWar;
    left_.name = info().clanname.empty() ? info().myName : info().clanname;
    left_.has = record.integer("gsyc");
    right_.name = record.text(guilds ? "oppsgn" : "fbname");
    right_.has = record.integer(guilds ? "oppsyc" : "fbsyc");
    for (const Counter* side : {&left_, &right_}) write(*side, std::to_string(side->has));
  }
}

void LineUp::write(const Counter& counter, const std::string& value) {
  display::Text& label = *owner_.ui<display::Text>(counter.label);
  label.setText(counter.name + ":" + value);
  label.setVisible(true);
}

void LineUp::hideCounters() {
  for (Counter* side : {&left_, &right_}) {
    side->has = 0;
    owner_.ui(side->label)->setVisible(false);
  }
}

void LineUp::onGetOneDeadFn(const std::string& side) {
  // Two zeros mean that no numbers are being counted, as when the labels show players' names, so a
  // death must not overwrite them.
  if (left_.has == 0 && right_.has == 0) return;
  Counter& counter = side == "self" ? left_ : right_;
  // Stops at zero: 3 becomes 2, and 0 stays 0.
  counter.has = std::max(counter.has, 1) - 1;
  write(counter, std::to_string(counter.has));
}

}  // namespace battle
