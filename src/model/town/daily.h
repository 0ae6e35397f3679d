#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/single.h"
#include "platform/xml.h"

namespace model {

// The older town's daily tasks, and the gifts for the points that they earn.
struct DailyTaskData {
  std::int32_t id = 0, type = 0, userlevel = 0;
  std::string title;
  std::int32_t docount = 0, count = 0;  // done, and to be done
  std::int32_t point = 0;
  bool isend = false;
};

struct GiftItem {
  std::int32_t itemid = 0, count = 0;
};

struct DailyGiftData {
  std::int32_t id = 0, point = 0, userlevel = 0;
  std::vector<GiftItem> getitems;
  std::string iconname;
  std::int32_t status = 0;

  std::string getDesc() const;  // a line for each item
};

struct SpecGiftData {
  std::int32_t id = 0, point = 0;
  std::vector<GiftItem> getitems;
  std::string iconname;
  std::int32_t status = 0;

  std::string getDesc() const;  // a title, and a line for each item
};

// No document comes with the client.
class DailyDataLib : public core::Single<DailyDataLib> {
 public:
  std::vector<DailyTaskData> dailylist;
  std::vector<DailyGiftData> giftlist;
  std::vector<SpecGiftData> speclist;
  std::int32_t spectaskid = 0;

  void init(platform::XmlElement root);                 // replaces all that it held
  void freedata();                                      // keeps `spectaskid`
  const DailyTaskData* getTask(std::int32_t id) const;  // null where there is none
  const DailyGiftData* getGift(std::int32_t id) const;
};

}  // namespace model
