#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/tables.h"

namespace model {

struct PayData {
  std::int32_t id = 0;  // counts from 0
  std::string money;    // what is paid, in yuan
  std::string num;      // the gold that it buys

  void setFromXml(platform::XmlElement tier);
};

// The amounts that can be recharged, in the order in which they are shown.
class PayLib : public core::Single<PayLib> {
 public:
  std::vector<PayData> list;

  void init(platform::XmlElement root);
  std::size_t total() const { return list.size(); }
  void freedata() { list.clear(); }
};

// The gift packs that come with a recharge. No screen shows them, so only their ids are kept.
class CZGiftLib : public core::Single<CZGiftLib> {
 public:
  std::vector<std::int32_t> list;

  void setData(platform::XmlElement root);
  void freedata() { list.clear(); }
};

void registerRechargeTables(Tables& tables);

}  // namespace model
