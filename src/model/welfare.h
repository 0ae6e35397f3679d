#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "core/single.h"
#include "model/tables.h"

namespace model {

struct SignData {
  std::int32_t id = 0;  // the day, from 1
  std::int32_t itemid = 0;
  std::int32_t viplv = 0;  // from this VIP level on the day pays more; 0 on a plain day
};

// The calendar of the monthly sign-in.
class SignList : public core::Single<SignList> {
 public:
  void setData(platform::XmlElement root);
  const SignData* getById(std::int32_t day) const;  // null for a day that isn't there
  void freedata() { list_.clear(); }

 private:
  std::map<std::string, SignData, std::less<>> list_;  // by the day as it is written
};

struct LevelGift {
  std::int32_t id = 0;   // the level
  std::string getitems;  // "kind,id,count,kind,id,count"
};

// The gift of every fifth level.
class LevelGiftLib : public core::Single<LevelGiftLib> {
 public:
  void setData(platform::XmlElement root);
  const LevelGift* getData(std::int32_t level) const;  // null for a level without a gift
  std::int32_t count() const { return static_cast<std::int32_t>(list_.size()); }
  void freedata() { list_.clear(); }

 private:
  std::map<std::int32_t, LevelGift> list_;
};

void registerWelfareTables(Tables& tables);

}  // namespace model
