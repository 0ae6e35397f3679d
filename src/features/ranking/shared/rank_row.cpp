/*
 * Turns the server's ranking entries into rows for the screen. `ranked` numbers the entries of a
 * list and tags them with their kind; `setData` passes one to `entryOf`, which picks the fields
 * for that kind and fills in an entry for the base row to show. Players, guilds and corps share
 * the columns but not the field names.
 */
#include "features/ranking/shared/rank_row.h"

#include "core/fields.h"
#include "core/language.h"
#include "features/friends/commands.h"

namespace ranking {
namespace {

using Entry = ui::RankingRow::Entry;

// Nations 1 and 2 stay, and any other number, such as 0, becomes 3.
std::int32_t nationShown(std::int32_t nation) {
  return nation == 1 || nation == 2 ? nation : 3;
}

std::string bracketed(const std::string& name) {
  return "<" + name + ">";
}

Entry playerEntry(std::int32_t place, const core::Fields& player, std::string value) {
  return {.place = place,
          .name = player.text("username"),
          .value = std::move(value),
          .player = ui::PlayerFace{player.text("sid"), player.integer("headurl"),
                                   player.integer("level")},
          .nation = nationShown(player.integer("zheny"))};
}

Entry guildEntry(std::int32_t place, const std::string& name, std::string value,
                 std::int32_t nation) {
  return {.place = place,
          .name = bracketed(name),
          .value = std::move(value),
          .nation = nationShown(nation)};
}

Entry entryOf(const Ranked& ranked) {
  // An entry that is text, as in `GuildText`, is replaced by an empty object here, so that the
  // fields can be set up before the kind is looked at.
  const core::Fields row(ranked.entry.is_object() ? ranked.entry : platform::Json::object());
  switch (ranked.kind) {
    case Kind::Power:
      return playerEntry(ranked.place, row, row.text("zdl"));
    case Kind::Wealth:
      return playerEntry(ranked.place, row, row.text("coin"));
    case Kind::Level:
      return playerEntry(ranked.place, row, row.text("level"));
    case Kind::Merit:
      return playerEntry(ranked.place, row, row.text("gredit"));
    // Leaves the switch for the last line, which shows the player with an empty value.
    case Kind::Player:
      break;
    case Kind::GuildText: {
      std::vector<std::string> fields = core::splitToKeep(core::toText(ranked.entry), ',');
      // Pads a short text, so that the indexes up to 3 exist: "12,Wei" gives the name "Wei" and
      // empty points. The id in front isn't shown.
      fields.resize(4);
      return guildEntry(ranked.place, fields[1], fields[2], core::toInteger(fields[3]));
    }
    case Kind::Guild:
      return guildEntry(ranked.place, row.text("gname"), row.text("num"), row.integer("zheny"));
    case Kind::Corps:
      // Takes the place that the server sent, not the one counted by `ranked`.
      return {.place = row.integer("jfrank"),
              .name = bracketed(row.text("cname")),
              .value = core::Language::getstr("ranking_server", {{"num", row.text("serverid")}}),
              .server = row.text("integ"),
              .ranksByServer = true};
  }
  return playerEntry(ranked.place, row, "");
}

}  // namespace

std::vector<Ranked> ranked(const platform::Json& list, Kind kind) {
  std::vector<Ranked> rows;
  if (!list.is_array()) return rows;
  // The place is the number of rows before the new one plus 1, so the first gets 1. A list that is
  // no array gives no rows.
  for (const platform::Json& entry : list)
    rows.push_back({static_cast<std::int32_t>(rows.size()) + 1, entry, kind});
  return rows;
}

IconQVpaihangitem::IconQVpaihangitem()
    : RankingRow(940, [](const std::string& sid) { friends::friend_playerinfo(sid); }) {
  addNationColumn();
}

IconQVpaihangitem::IconQVpaihangitem(std::int32_t place, platform::Json entry, Kind kind)
    : IconQVpaihangitem() {
  setData({place, std::move(entry), kind});
}

void IconQVpaihangitem::setData(const Ranked& ranked) {
  show(entryOf(ranked));
}

}  // namespace ranking
