#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/fields.h"
#include "core/view_control.h"
#include "model/bag.h"
#include "model/general.h"
#include "model/town/characters.h"
#include "model/user_info.h"

namespace model {

class BgLib;
struct ClanMyLib;
class MapBossLib;
struct MapData;
class PetsLib;
struct TaskData;

inline constexpr core::ViewEvent<> PACK_FULL{"PackItemnumMax"};
inline constexpr core::ViewEvent<> PACK_HAS_ROOM{"PackItemnumMax_remove"};
// The bag holds better gear than the hero wears. BETTER_GEAR_FOR is sent for each such place, then
// one of the other two for the whole bag.
inline constexpr core::ViewEvent<std::int32_t> BETTER_GEAR_FOR{"PackNewEquipMainPostion"};
inline constexpr core::ViewEvent<> BETTER_GEAR{"PackNewEquipMain"};
inline constexpr core::ViewEvent<> NO_BETTER_GEAR{"PackNewEquipMain_remove"};
inline constexpr core::ViewEvent<const std::string&> NOTICE_MESSAGE{"onNoticeMessage"};

inline constexpr core::ViewEvent<> UPDATE_ME_ATTRIBUTE{"UpdateMeAttribute"};
inline constexpr core::ViewEvent<> GET_NEW_WAR_EFFCT_DATA{"GetNewWarEffctData"};  // for idle fights

// One player's game: the own one, or that of somebody who is being looked at.
class MyGameData {
 public:
  UserInfo info;
  PackItemLibQV packlib_new;
  std::vector<std::shared_ptr<QVWujiangData>> QVWujiangLis;  // screens hold on to the list itself
  HostInfo myhostinfo;
  std::int32_t slavecount = 0, slavemax = 5;
  double savetime = 0;

  // Fill the record from the server's data of a whole player. A malformed reply throws, and the
  // fields read until then keep their new values.
  void setInfo(const core::Fields& reply);     // for the player
  void setInfo2(const core::Fields& profile);  // for another player

  // Takes over whichever attribute lists a reply carries, and shows the change of fighting power.
  void resetAbt(const core::Fields& reply, bool quiet = false);

  void setQVWujiangLis(const std::vector<core::Fields>& rows);  // replaces all generals
  void addWujiang(const core::Fields& reply);
  void shanWujiang(std::int32_t severid);

  // Shortcuts to `packlib_new`: see PackItemLibQV.
  std::int32_t buySetPack(double item, std::int32_t count) {
    return packlib_new.addItemOld(item, count);
  }
  std::int32_t sellSetPack(double item, std::int32_t count) {
    return packlib_new.spendItem(item, count);
  }
  std::int32_t sellSetPackByPhpID(std::int32_t id, std::int32_t count, std::int32_t kind) {
    return packlib_new.spendItemphpid(id, count, kind);
  }
  std::int32_t getPackCount(double item) const { return packlib_new.getCountByItemid(item); }
  bool checkPackItemCount(double item, std::int32_t count) const {
    return packlib_new.checkPackItemCount(item, count);
  }

  // Check the player's own bag, and send the events above: whether it is full, and has better gear.
  static void checkPackMax();
  static void checkNewWear();

  // Called every second on the player's own record while the client is in the foreground: drives
  // the heartbeat, the mine and the timed notices. `elapsed` is in seconds.
  void charTimer(double elapsed);

  bool pack_effect = false;  // the bag's gear glows
  std::string huodong_list;  // seven flags of the older town's activities; no reply fills them
  bool is_war_win = false;

  // Records of the older town. What is null is made when the first reply writes into it.
  std::shared_ptr<MapData> map;
  std::shared_ptr<BgLib> bglib;
  std::shared_ptr<MapBossLib> bosslib;
  std::shared_ptr<PetsLib> petlib;
  std::shared_ptr<ClanMyLib> clanlib;
  std::shared_ptr<TaskData> cur_task_data;  // the older status bar sets it, to guide the player
  PackItemLib packlib;
  std::map<std::int32_t, CharData> man;  // people by their ids
  std::int32_t mancount = 0;
  std::vector<std::int32_t> _havaBoss;    // the models of the bosses that the household owns
  std::int32_t jiehun1 = 0, jiehun2 = 0;  // the couple
  double jiehuntime = 0;

  void clearMan();
  void setMan(const core::Fields& reply);
  CharData& newMan(const core::Fields& row);
  CharData& setNewBaby(const core::Fields& row);  // this row has the id under "id"
  void removeOneMan(std::int32_t id);
  void setJiehunData(std::string_view text);
  void setMyLeader(double id);
  void resetLeader();

  const CharData* getManById(std::int32_t id) const;  // null where there is none
  const CharData* getCharDataById(double id) const;
  const CharData* getMyLeader() const;
  std::string getLoveName(std::int32_t id) const;
  std::string getIllNames() const;  // the names of the items for their illnesses
  std::vector<const CharData*> getXunLianList() const;
  std::int32_t countCharInDotype(std::int32_t kind) const;
  std::int32_t countCharAction(std::string_view action) const;
  std::int32_t getWarCharCount() const;
  std::int32_t getAllPower() const { return sumPower(&CharData::getAllPower); }
  std::int32_t getBaseAllPower() const { return sumPower(&CharData::getBaseAllPower); }

 private:
  void askForMine(double elapsed);
  void sendNotices();
  std::int32_t sumPower(std::int32_t (CharData::*power)(std::int32_t) const) const;

  std::int32_t loginalertcount_ = 0;
  double sinceMineCheck_ = 0;  // seconds
  double mineCheckedAt_ = 0;   // the server's time then
  std::int32_t gamemsgtime_ = 0;
  std::int32_t gamenoticetime_ = 0, gamenoticelen_ = 0;
};

}  // namespace model
