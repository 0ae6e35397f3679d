#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/town/chance.h"
#include "platform/xml.h"

namespace model {

// A question on the way to one of the older town's treasures. Each choice has its label, the line
// that answers it, and the record that follows.
struct DaoData {
  std::int32_t daoid = 0;
  std::int32_t next_dao1 = 0, next_dao2 = 0, next_dao3 = 0;
  std::string wen_dialog;
  std::string da_dialog1, da_dialog2, da_dialog3;
  std::string da_select1, da_select2, da_select3;
  std::int32_t pre_dialog = 0;  // above 0: the treasure begins with a dialogue, not with the hunt
  std::string da_name;
  std::int32_t tasktype = 0;
};

// What such a question may bring. The server's draw counts; this is the client's own.
struct DaoXmlData {
  struct Item {
    std::string id, md5, count, rate;
  };

  std::int32_t daoid = 0;
  std::string get1, get2, get3;  // "exp|100,200", "stage|3,4" or "items|"
  std::string da_select_rate;    // a range for each of them: "0|30,31|60,61|99"
  std::vector<Item> getitems;

  std::optional<std::string> getItem(const Chance& random = evenChance()) const;  // "exp|100"
  std::string getItems(const Chance& random = evenChance()) const;  // "id,count,md5", or nothing
};

// No document comes with the client.
class DaoDataLib : public core::Single<DaoDataLib> {
 public:
  std::vector<DaoData> list;
  std::vector<DaoXmlData> sellist;

  void init(platform::XmlElement root);  // these two add to what it has
  void initDaoSel(platform::XmlElement root);
  std::int32_t getStartId(std::int32_t number) const;  // from 1 to 5; 0 for any other
  const DaoData* getDao(std::int32_t id) const;        // null where there is none
  const DaoXmlData* getSelDao(std::int32_t id) const;

 private:
  std::array<std::int32_t, 5> daolist_{};  // where each of the five treasures starts
};

}  // namespace model
