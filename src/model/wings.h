#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/fields.h"
#include "core/single.h"
#include "model/property_list.h"
#include "model/tables.h"

namespace model {

struct WingsStageData {
  double id = 0;
  std::string stage;
  std::int32_t maxlv = 0;
  std::int32_t maxexp = 0;  // the growth needed for the next stage
  std::string needitems;    // "pack,item,count" that one try takes
  std::string addexp;
  std::string nextid;  // the next stage's id; the last stage names none that exists
  std::string basicattribute, skillid;
  std::string otherskillid;  // "kind,skill" that this stage teaches

  void setXmlData(const PropertyRow& row);
};

struct WingLevelData {
  double id = 0;          // the level
  std::string needitems;  // "pack,item,count" that one try takes
  std::string addexp;
  std::int32_t maxexp = 0;
  std::int32_t moneynum = 0;   // gold in place of each missing item
  std::string basicattribute;  // what reaching this level adds

  void setXmlData(const PropertyRow& row);
};

// A pair of wings, with what the player has of it.
struct WingsData {
  double id = 0;
  std::string needitems;
  std::int32_t stageid = 0, lv = 0;
  std::string initbasabt;                                       // attributes before it is owned
  std::int32_t init_1 = 0, init_2 = 0, init_3 = 0, init_4 = 0;  // command, force, wits, politics

  double php_id = 0;  // the server's id; 0: not owned
  std::int32_t isuse = 0;
  double lexp = 0, sexp = 0;  // growth within the level and within the stage
  std::int32_t stage = 0;     // 0: not activated
  std::string skillid, othskiid, othskidata;

  const std::string& basabt() const { return basabt_; }
  void basabt(std::string attributes);  // also updates `init_1` to `init_4`

  void setXmlData(const PropertyRow& row);

 private:
  void showAttributes(std::string_view attributes);

  std::string basabt_;
};

class WingsLib : public core::Single<WingsLib> {
 public:
  std::vector<std::shared_ptr<WingsData>> wing_list;
  std::vector<std::shared_ptr<const WingsStageData>> up_list;
  std::vector<std::shared_ptr<const WingLevelData>> level_list;

  void setWingsData(platform::XmlElement root);
  void setStageData(platform::XmlElement root);
  void setLevelData(platform::XmlElement root);
  void freedata();

  // Take over the server's row of an owned pair; false where the table lacks it. The first also
  // notes in the own player's record which pair is worn.
  bool addHTdata_init(const core::Fields& row);
  bool addHTdata(const core::Fields& row);

  // Null where there is none.
  std::shared_ptr<WingsData> getWData(std::int32_t id) const;
  std::shared_ptr<WingsData> getWDatabyphpid(std::int32_t id) const;
  std::shared_ptr<const WingsStageData> getStageData(std::int32_t id = 1001) const;
  std::shared_ptr<const WingLevelData> getLevelData(std::int32_t level = 1) const;
};

void registerWingTables(Tables& tables);

}  // namespace model
