#pragma once

#include <optional>
#include <random>

#include "model/friends.h"

namespace model {

// The older town's friends, and a second list of players, the "meflow" records. No screen of today
// reads them: the friends' screens use FriendLibQV. It lasts for the whole run.
class FriendLib : public core::Single<FriendLib> {
 public:
  FriendLib() : Single("Create StaticObjectList Faild!") {}

  void loadFromJSObject(const std::vector<core::Fields>& rows);  // takes the rows of "getJSFirends"
  std::int32_t getTotal() const { return total_; }               // how many rows came

  // These replace the friends too, and drop the meflow records. The total is 0 afterwards.
  void loadFromObject(const std::vector<core::Fields>& rows);
  void loadFromStr(std::string_view text);
  void clearItem();

  void save2client() const;
  void loadFromClient();  // changes nothing if nothing is stored

  const FriendData* getItem(const std::string& id) const;  // a friend, a meflow record, or null
  void setItem(const std::string& id, FriendData record) { objLib_[id] = std::move(record); }
  std::vector<FriendData> getItemArray() const { return inDisplayOrder(objLib_); }
  std::optional<std::string> id2name(const std::string& id) const;
  // A friend who has none of these ids and no meflow record, or null.
  const FriendData* getRandFriend(const std::string& a, const std::string& b, const std::string& c);

  void loadFromJSObject2meflow(const std::vector<core::Fields>& rows);
  std::vector<FriendData> getmeflowItemArray() const;  // the highest level first
  const FriendData* getmeflowItem(const std::string& id) const;
  void addmeflowItem(const std::string& id, FriendData record);
  void delmeflowItem(const std::string& id) { flowobjLib_.erase(id); }

  // Whom the player has visited today: `PublicData::footlist`, stored on the device.
  static void saveFootClientData(const std::string& id);
  static void loadFootClientData();

 private:
  FriendsById objLib_, flowobjLib_;
  std::int32_t total_ = 0;
  std::minstd_rand dice_{std::random_device()()};
};

}  // namespace model
