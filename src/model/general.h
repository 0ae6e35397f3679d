#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "core/fields.h"
#include "core/single.h"
#include "model/tables.h"

namespace model {

// A kind of general, the same for every player.
struct QVWjpersonData {
  std::int32_t id = 0;  // the id of its lowest grade
  std::string name;
  std::string face;  // its pictures: the whole figure and the head
  std::string desc;
  std::string skill;  // five ids, in the order in which they open
  std::string head;
  std::string needitems;   // "pack,item,count" that recruit it
  std::string upstaritem;  // the item that raises its stars

  void setFromXml(platform::XmlElement value);
};

struct QVWJSkillData {
  std::int32_t id = 0;
  std::string name, icon, desc;

  void setXmlData(platform::XmlElement value);
};

// Rows are shared pointers, so that a screen's row stays valid when the tables are emptied on a
// return to the login.
class QVWjpersonLib : public core::Single<QVWjpersonLib> {
 public:
  std::map<std::int32_t, std::shared_ptr<const QVWjpersonData>> infolist;

  void setData(platform::XmlElement root);
  std::shared_ptr<const QVWjpersonData> getData(std::int32_t id) const;
  void freedata() { infolist.clear(); }
};

class QVWJSkillLib : public core::Single<QVWJSkillLib> {
 public:
  std::map<std::string, std::shared_ptr<const QVWJSkillData>, std::less<>> list;

  void setData(platform::XmlElement root);
  std::shared_ptr<const QVWJSkillData> getData(std::string_view id) const;
  void freedata() { list.clear(); }
};

// A general that a player has. Replies change it in place; the client works out only what the
// digits of the type id say: kind, class, two for the person, grade.
struct QVWujiangData {
  std::int32_t severid = 0;            // the server's id, which commands use
  std::int32_t id = 0;                 // its type
  std::int32_t status = 0;             // 1: deployed
  std::int32_t lucky = 0, lucky2 = 0;  // luck gathered for the next star and the next grade
  std::int32_t xing = 0;               // stars
  // Command, politics, force and intelligence: bare, and with all that adds to them
  std::int32_t def_tongs = 0, def_pol = 0, def_wuLi = 0, def_zhiLi = 0;
  std::int32_t tongs = 0, pol = 0, wuLi = 0, zhiLi = 0;
  std::int32_t skill1 = 0, skill2 = 0, skill3 = 0, skill4 = 0, skill5 = 0;
  std::int32_t typa = 0;  // 1: lieutenant, 2: adviser
  std::int32_t pinjie = 0;
  std::int32_t skillOpenNum = 0, zbOpenNum = 0;
  std::shared_ptr<const QVWjpersonData> WujiangRes;  // null for a type that the table lacks
  std::int32_t zb1 = 0, zb2 = 0, zb3 = 0, zb4 = 0;   // the server's ids of what it wears
  std::int32_t merit = 0, office = 0;
  std::int32_t gz_tongs = 0, gz_wuLi = 0, gz_pol = 0, gz_zhiLi = 0;  // what the office adds
  std::string stunt;  // "id,level,experience|..."; empty: not open yet, id 0: open and free
  std::int32_t stuntNum = 0;
  double smr_lv = 0, smr_exp = 0;  // inheritance, and what it adds
  double smr_tongs = 0, smr_pol = 0, smr_wuLi = 0, smr_zhiLi = 0;
  std::int32_t paixu = 0;  // the roster's order

  void setData(const core::Fields& row);  // fills every member except `severid`
  void resteId(std::int32_t type);
  std::int32_t GetJJData(std::string_view attribute = "def_tongs") const;  // its value one grade up
};

void registerGeneralTables(Tables& tables);

}  // namespace model
