/*
 * Takes a good reply and returns it with a few random places spoiled. spoil repeats spoilOnePlace,
 * which walks down to a member and removes it or puts in what wrongValue gives, and wrongValue
 * leaves some texts to wrongList. All choices come from the one seeded generator, so the same seed
 * and the same calls give the same damage. done_ gathers the paths and new values of the latest
 * reply.
 */
#include "damage.h"

#include <set>

#include "core/convert.h"

using platform::Json;

Json Damage::spoil(Json reply) {
  done_.clear();
  // Aims at one to three places. A try can fail on a member that is kept, so the limit of 20 ends
  // the loop for replies with nothing to spoil, which come back whole.
  for (int tries = 0, places = 1 + pick(3); tries < 20 && places > 0; ++tries)
    if (spoilOnePlace(reply)) --places;
  return reply;
}

// Goes down from the whole reply, and at each level either stops or takes any member.
bool Damage::spoilOnePlace(Json& reply) {
  Json* holder = nullptr;
  Json* place = &reply;
  std::string key, way;
  // Without a holder the walk has to go on, since the reply itself can't be removed; after that it
  // goes deeper three times in four. The check for empty comes first because pick divides by the
  // size.
  while (place->is_structured() && !place->empty() && (!holder || pick(4) > 0)) {
    auto member = place->begin();
    std::advance(member, pick(place->size()));
    // Array members have no key, so their index serves as one and is turned back into a number for
    // erasing.
    key = place->is_object() ? member.key() : std::to_string(member - place->begin());
    way += "/" + key;
    holder = place;
    place = &*member;
  }
  // What every reply has isn't read by the command's steps; and without its code 0 few would run.
  static const std::set<std::string> KEPT{"netac", "ssk", "sslivetime"};
  // A ret is spared nine times in ten. The kept names count at any depth, since only the last key
  // is compared.
  if (!holder || KEPT.contains(key) || (key == "ret" && pick(10) > 0)) return false;
  if (pick(4) == 0) {
    done_ += way + " missing ";
    holder->is_object() ? (void)holder->erase(key) : holder->erase(std::stoul(key));
  } else {
    *place = wrongValue(*place);
    // Cut to 60 characters, because one of the wrong values is a text of 5000 commas.
    done_ += way + " = " + platform::writeJson(*place).substr(0, 60) + " ";
  }
  return true;
}

Json Damage::wrongValue(const Json& right) {
  if (right.is_array() && !right.empty() && pick(2) == 0) {
    Json shorter = right;
    // pick stays below the size, so at least one element goes, and perhaps all of them.
    shorter.erase(shorter.begin() + pick(right.size()), shorter.end());
    return shorter;
  }
  if (right.is_string() && pick(2) == 0) return wrongList(right.get<std::string>());
  // Turns the sign or triples the value, so that it stays a number but is out of its range.
  if (right.is_number() && pick(3) == 0) return right.get<double>() * (pick(2) == 0 ? -1 : 3);
  // Values at and beyond the limits of 32 bits, one more than 2^53, which a double can't hold
  // exactly, and a text too large for a double.
  static const std::vector<Json> HUGE_ONES{
      99'999'999, 2'147'483'647,         -2'147'483'648LL, 4'294'967'296LL, 1e300,
      -1e300,     9'007'199'254'740'993, "2147483647",     "1e999"};
  if (pick(4) == 0) return HUGE_ONES[pick(HUGE_ONES.size())];
  static const std::vector<Json> WRONG{nullptr,
                                       true,
                                       0,
                                       1,
                                       -1,
                                       7,
                                       0.5,
                                       9999,
                                       -9999,
                                       "",
                                       "0",
                                       "-1",
                                       "abc",
                                       "NaN",
                                       ",",
                                       ",,,,",
                                       "1",
                                       "1,2",
                                       "1,2,3",
                                       "9999,9999",
                                       "|",
                                       "1|2",
                                       "1_2",
                                       "%num%",
                                       "<font",
                                       Json::array(),
                                       Json::object(),
                                       Json::array({nullptr}),
                                       Json::array({Json::object()}),
                                       Json::array({1, 2}),
                                       Json::object({{"id", -1}}),
                                       std::string(5000, ',')};
  // The pick may happen to equal the right value, so a place reported as spoiled can be unchanged.
  return WRONG[pick(WRONG.size())];
}

// Many values are lists within a text: "21105,3,21106,1".
std::string Damage::wrongList(const std::string& right) {
  std::vector<std::string> parts = core::splitToKeep(right, ',');
  // Needs at least one part, since pick takes the remainder by their number.
  const int at = pick(parts.size());
  // With "21105,3,21106,1" and at = 1, case 0 gives "21105,21106,1", where ids and counts have
  // shifted. Case 1 gives "21105". The other two numbers replace the part, as in
  // "21105,-1,21106,1".
  switch (pick(4)) {
    case 0:
      parts.erase(parts.begin() + at);
      break;
    case 1:
      parts.resize(at);
      break;
    default:
      static const std::vector<std::string> WRONG{"", "-1", "0", "9999", "abc"};
      parts[at] = WRONG[pick(WRONG.size())];
  }
  return core::join(parts, ",");
}
