/*
 * Reads the gems of a piece from its text field, tells how many sockets it can use, and finds the
 * field that keeps the luck of each kind.
 */
#include "features/gems/rules.h"

#include <algorithm>

#include "core/convert.h"

namespace gems {
namespace {

using Gear = model::PackItemDataQV;

struct Kind {
  std::int32_t digit;
  const char* code;
  std::int32_t Gear::*luck;
};
// The codes that commands use don't follow the digits of the item ids, so one can't be worked out
// from the other without this table.
constexpr Kind KINDS[] = {{6, "1", &Gear::tsxyz},
                          {7, "4", &Gear::polxyz},
                          {8, "3", &Gear::zlxyz},
                          {9, "2", &Gear::wlxyz}};

const Kind* findKind(std::int32_t gem) {
  const Kind* kind = std::ranges::find(KINDS, kindOf(gem), &Kind::digit);
  return kind == std::end(KINDS) ? nullptr : kind;
}

}  // namespace

std::string kindCode(std::int32_t gem) {
  const Kind* kind = findKind(gem);
  return kind ? kind->code : "";
}

Sockets socketsOf(const Gear& piece) {
  const auto entries = core::split(piece.bs, ',');
  Sockets sockets{};
  // The text "20016,0,20027" gives 20016, 0, 20027 and 0: a missing entry stays 0, and a fifth one
  // is ignored.
  for (std::size_t at = 0; at < std::min(SOCKETS, entries.size()); ++at)
    sockets[at] = core::toInteger(entries[at]);
  return sockets;
}

std::int32_t usableSockets(const Gear& piece) {
  // A pinzhi() of 3 opens 2 sockets, 1 or less opens none, and 5 or more opens all four.
  return std::clamp<std::int32_t>(piece.pinzhi() - 1, 0, SOCKETS);
}

bool holds(const Gear& piece, std::int32_t gem) {
  return std::ranges::count(socketsOf(piece), gem) > 0;
}

void setLuck(Gear& piece, std::int32_t gem, std::int32_t luck) {
  if (const Kind* kind = findKind(gem)) piece.*kind->luck = luck;
}

Row inlaidGem(const Gear& piece, std::int32_t gem) {
  if (!holds(piece, gem)) return nullptr;
  const Kind* kind = findKind(gem);
  // A new row with a copy of the luck: writing to it doesn't change the piece, for which there is
  // setLuck().
  const Row row = std::make_shared<Gear>();
  row->setBaoshiData(gem, 1, kind ? piece.*kind->luck : 0);
  return row;
}

}  // namespace gems
