#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/fields.h"
#include "core/single.h"
#include "model/tables.h"

namespace model {

struct FriendData {
  std::int32_t index = 0;  // his place in the order of loading
  std::string UID{}, SNSID{};
  std::int32_t guildid = 0;
  double zhanli = 0;
  std::string username{};
  std::string faceurl{};  // the number of his face
  std::int32_t vip = 0;
  std::string id{};  // his role's id
  std::int32_t level = 0;
  std::int32_t online = 0;
  std::int32_t qinmi = 0;                     // intimacy
  std::int32_t yuanzhuV3 = 0, yuanzhuV6 = 0;  // the two aids of grain to him; 0: still open

  static FriendData fromRow(const core::Fields& row);  // reads a reply's row; the aids stay 0
  static FriendData read(const core::Fields& event);   // a script gives a row as "data" or "info"

  std::string toString() const;  // "id,UID,level,username,faceurl,guildid"
  void strTodata(std::string_view text);
};

using FriendsById = std::map<std::string, FriendData>;

// Puts those with a VIP level first, the highest in front; then the others by their level.
template <class Player>
std::vector<Player> inDisplayOrder(const std::map<std::string, Player>& players) {
  std::vector<Player> sorted;
  for (const auto& [id, each] : players) sorted.push_back(each);
  std::ranges::stable_sort(sorted, std::greater(), [](const Player& each) {
    return std::pair(std::max(each.vip, 0), each.level);
  });
  return sorted;
}

// The player's friends, as the last list from the server and his later changes have left them.
class FriendLibQV : public core::Single<FriendLibQV> {
 public:
  FriendLibQV() : Single("Create StaticObjectList Faild!") {}

  void loadFromObject(const std::vector<core::Fields>& rows);  // replaces all that it held
  void addObject(const core::Fields& row);
  void removeItem(const std::string& id) { friends_.erase(id); }
  void markAided(const std::string& id, std::int32_t aid);  // `aid` is 1 or 2
  void freedata() { friends_.clear(); }                     // the next role has other friends

  const FriendData* getItem(const std::string& id) const;  // null where there is none
  std::vector<FriendData> getItemArray() const { return inDisplayOrder(friends_); }
  std::int32_t getTotal() const { return static_cast<std::int32_t>(friends_.size()); }

  // The roles that he has applied to today, stored on the device as ",12,,112,".
  static std::string getApplyClient();
  static void saveapply2client(const std::string& id);
  static void removeapply(const std::string& id);

 private:
  FriendData& add(const core::Fields& row);

  FriendsById friends_;
};

// The name under which the device stores something for one day.
std::string deviceDay();  // 20260105

void registerFriendStores(Tables& tables);  // today's friends, the older town's, and the team

}  // namespace model
