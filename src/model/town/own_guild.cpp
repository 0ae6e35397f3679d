/*
 * Keeps the guild's member list, where addchars refuses repeated ids, and answers lookups and rank
 * counts by scanning it.
 */
#include "model/town/own_guild.h"

#include <algorithm>

namespace model {

void ClanMyLib::addchars(ClanCharData member) {
  if (member.id > 0 && !getchar(member.id)) charslist.push_back(std::move(member));
}

void ClanMyLib::removechar(std::int32_t id) {
  std::erase_if(charslist, [id](const ClanCharData& member) { return member.id == id; });
}

// The pointer leads into charslist, so adding or removing members can leave it dangling.
const ClanCharData* ClanMyLib::getchar(std::int32_t id) const {
  const auto found = std::ranges::find(charslist, id, &ClanCharData::id);
  return found == charslist.end() ? nullptr : &*found;
}

std::int32_t ClanMyLib::getjobnum(std::int32_t job) const {
  return static_cast<std::int32_t>(std::ranges::count(charslist, job, &ClanCharData::job));
}

}  // namespace model
