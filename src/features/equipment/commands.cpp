#include "features/equipment/commands.h"

#include <algorithm>
#include <set>

#include "actions/gems.h"
#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "features/equipment/shared/pieces.h"

namespace equipment {

using namespace actions;

namespace {

// A general's piece or a token may have the same id. For an unknown id this gives a blank row
// outside the bag, so that the rest of the reply still applies.
Piece heroGear(std::int32_t id) {
  const Piece piece = getMe().packlib_new.getItembyphpid(id);
  return piece && piece->isHeroGear() ? piece : std::make_shared<model::PackItemDataQV>();
}

// For a command that changes what the hero wears at a position: an earlier one may do so, too.
auto wornAt(std::int32_t position) {
  return [position] {
    for (const Piece& piece : getMe().packlib_new.list)
      if (piece->isHeroGear() && piece->status == position) return piece->id;
    return 0;
  };
}

// The ids of the spare gear of a quality, or of all that can be sold at once.
std::set<std::int32_t> gearForSale(std::int32_t t) {
  constexpr std::int32_t BEST_FOR_SALE = 4;
  std::set<std::int32_t> ids;
  for (const Piece& piece : getMe().packlib_new.list) {
    const std::int32_t quality = piece->pinzhi();
    if (isForSale(*piece) && (t == 0 ? quality <= BEST_FOR_SALE : quality == t))
      ids.insert(piece->id);
  }
  return ids;
}

void tellPositionChanged(const Piece& piece) {
  core::send(HUAN_ZB_END, piece->spdata ? piece->spdata->position : 0);
}

void tellGearChanged() {
  core::send(PACK_ITEM_CHANGE, {.type = "pack1"});
}

void takeResonance(const Reply& reply) {
  take(reply, "gemres", info().gemres);
}

void takeOff(const Piece& piece) {
  piece->status = 0;
  piece->bs = "0,0,0,0";
}

void toastGem(std::string_view key, std::int32_t gem,
              core::ToastColour colour = core::ToastColour::PaleGold) {
  const std::string name = model::ItemLib::getInstance().id2name(gem);
  core::alertWindowQV(core::Language::getstr(key, {{"name", name}}), colour);
}

void returnGemsWithToasts(std::string_view gems) {
  returnGems(gems, [](std::int32_t gem) { toastGem("text_gem_returned", gem); });
}

// Takes [id, gems, and the experience of each of the four kinds of gems].
void takeSockets(const Piece& piece, const platform::Json& sockets) {
  if (!sockets.is_array() || sockets.size() < 2) return;
  piece->bs = core::toText(sockets[1]);
  std::size_t place = 2;
  for (std::int32_t* experience : {&piece->tsxyz, &piece->polxyz, &piece->zlxyz, &piece->wlxyz}) {
    if (place < sockets.size()) *experience = core::toInteger(sockets[place++]);
  }
}

// Unlike other returned gems, these never lower the experience of their stack.
void returnGemsOfSoldGear(std::string_view triple) {
  auto fields = core::split(triple, ',');
  fields.resize(3);
  const std::int32_t gem = core::toInteger(fields[0]), count = core::toInteger(fields[1]);
  const std::int32_t experience = core::toInteger(fields[2]);
  model::PackItemLibQV& bag = getMe().packlib_new;
  const Piece stack = bag.getItem(gem);
  if (!stack) return bag.addBaoshiItem(gem, count, experience);
  stack->baoshiExp = std::max(stack->baoshiExp, experience);
  bag.addItemOld(gem, count);
}

Command replacement(std::string_view name, std::int32_t oldid, std::int32_t newid,
                    std::int32_t index) {
  return Command(name)
      .with("oldid", oldid)
      .with("newid", newid)
      .with("index", index)
      .ifStill(wornAt(index));
}

void tellReplaced(const Piece& old) {
  tellPositionChanged(old);
  tellGearChanged();
  model::MyGameData::checkNewWear();
}

}  // namespace

void ui_zb_wear(std::int32_t id, std::int32_t index) {
  Command("s_zb_wear")
      .with("id", id)
      .with("index", index)
      .ifStill(wornAt(index))
      .done([](const Reply& reply) {
        takeResonance(reply);
        resetAttributes(reply);
        const Piece piece = heroGear(reply.integer("id"));
        piece->status = reply.integer("index");
        tellPositionChanged(piece);
        model::MyGameData::checkPackMax();
        model::MyGameData::checkNewWear();
        tellGearChanged();
        core::send(UI_ZB_WEAR, reply);
      })
      .send();
}

void ui_zb_wearoff(std::int32_t id, std::int32_t index) {
  Command("s_zb_wearoff")
      .with("id", id)
      .with("index", index)
      .ifStill(wornAt(index))
      .done([](const Reply& reply) {
        takeResonance(reply);
        resetAttributes(reply);
        const Piece piece = heroGear(reply.integer("id"));
        takeOff(piece);
        returnGemsWithToasts(reply.object("geminfo").text("gems"));
        tellGearChanged();
        tellPositionChanged(piece);
        model::MyGameData::checkPackMax();
      })
      .send();
}

void ui_zb_replace(std::int32_t oldid, std::int32_t newid, std::int32_t index) {
  replacement("s_zb_replace", oldid, newid, index)
      .done([](const Reply& reply) {
        takeResonance(reply);
        heroGear(reply.integer("newid"))->status = reply.integer("index");
        resetAttributes(reply);
        returnGemsWithToasts(reply.object("geminfo").text("gems"));
        const Piece old = heroGear(reply.integer("oldid"));
        takeOff(old);
        tellReplaced(old);
      })
      .send();
}

void ui_zb_replace2(std::int32_t oldid, std::int32_t newid, std::int32_t index) {
  replacement("s_zb_replace2", oldid, newid, index)
      .done([](const Reply& reply) {
        const Piece worn = heroGear(reply.integer("newid")), old = heroGear(reply.integer("oldid"));
        worn->status = reply.integer("index");
        takeSockets(worn, reply.json("newzb"));
        old->status = 0;
        takeSockets(old, reply.json("oldzb"));
        resetAttributes(reply);
        takeResonance(reply);
        returnGemsWithToasts(reply.text("gems"));
        for (const std::string& socket : core::splitToKeep(worn->bs, ',')) {
          const std::int32_t gem = core::toInteger(socket);
          if (gem == 0) continue;
          toastGem("text_gem_taken_out", gem);
          toastGem("text_gem_set", gem, core::ToastColour::Gain);
        }
        tellReplaced(old);
      })
      .send();
}

// The row is written here, not by its card, which may have closed before the reply.
void ui_zb_lock(const Piece& piece, std::int32_t status) {
  Command("s_zb_lock")
      .with("id", piece->id)
      .with("status", status)
      .done([piece](const Reply& reply) {
        piece->is_lock = reply.integer("status");
        core::send(RESET_ZB_CONT, piece->id);
      })
      .always(tell(UI_ZB_LOCK, piece))
      .send();
}

// The server sells all that it finds: nothing may have come to what the player saw. The reply has
// no result code: it names the sold pieces, or none.
void sallEquip(std::int32_t t) {
  Command("s_zb_sell")
      .with("t", t)
      .onlyIf([t, seen = gearForSale(t)] { return std::ranges::includes(seen, gearForSale(t)); })
      .always([](const Reply& reply) {
        const std::string ids = reply.text("ids");
        if (ids.empty()) return core::send(PACK_ITEM_CHANGE, {});
        gains("coin", reply, "coin", If::Always);
        for (const std::string_view id : core::split(ids, ','))
          std::erase(getMe().packlib_new.list, heroGear(core::toInteger(id)));
        returnGemsOfSoldGear(reply.text("gems"));
        core::send(PACK_ITEM_CHANGE, {});
        core::send(core::HEADCOUNT_CHANGED);
        model::MyGameData::checkPackMax();
        model::MyGameData::checkNewWear();
      })
      .send();
}

void ui_s_item_sell_zb_net(std::int32_t id) {
  Command("s_item_sell")
      .with("itemid", id)
      .with("count", 1)
      .with("t", 2)
      .ifStill([id] { return looksOf(getMe().packlib_new.getwjzbItembyphpid(id)); })
      .done([](const Reply& reply) {
        getMe().packlib_new.spendwjzbItemphpid(reply.integer("itemid"), 1);
        core::send(PACK_ITEM_CHANGE, {.type = "pack2"});
        gains("coin", reply, "coin");
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

}  // namespace equipment
