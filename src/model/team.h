#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/fields.h"
#include "core/single.h"

namespace model {

struct TeamData {
  std::string id{};
  std::int32_t level = 0;
  std::string username{}, faceurl{};
  std::int32_t vip = 0;
  double zhanli = 0;
  std::int32_t online = 0;  // no reply sets it
  std::string zheny{};
};

// The player's team. Its lists are empty from the entry into the game until the first team reply.
class TeamLibQV : public core::Single<TeamLibQV> {
 public:
  // Rows as the replies give them: "sid", "username", "headurl", "level", "zdl", "zheny".
  std::vector<core::Fields> list1;   // the members, himself included; "zid" names their leader
  std::vector<core::Fields> list2;   // those whom he has hired
  std::vector<std::string> sz_list;  // the ids of those who fight beside him; "0": an empty place
  bool is_zudui_ui_open = false;     // the team's page is on the stage

  void setShangzhenlist(std::string_view ids);  // "0,0,10003,0"; also sets the player's `szcount`
  bool isshangzhen(std::int32_t sid) const;
  bool hasHired(const std::string& sid) const;  // looks in `list2`

  void freedata();

  // The team's members in an earlier form, by their ids. No screen of today reads them.
  void loadFromObject(const std::vector<core::Fields>& rows);  // replaces all members
  void addObjectList(const std::vector<core::Fields>& rows);
  void addObject(const core::Fields& row);
  void setItem(const std::string& id, TeamData member) { members_[id] = std::move(member); }
  void removeItem(const std::string& id);
  void clearItem();  // also clears the lists of members and hires

  const TeamData* getItem(const std::string& id) const;  // null where there is none
  std::vector<TeamData> getItemArray() const;            // sorted like the friends
  std::optional<std::string> id2name(double id) const;
  std::int32_t getTotal() const { return total_; }  // how many were added, and not removed

 private:
  std::map<std::string, TeamData> members_;
  std::int32_t total_ = 0;
};

}  // namespace model
