#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/single.h"
#include "model/bag.h"
#include "model/tables.h"

namespace model {

// One part of a set of gear.
struct SuitData {
  std::string id;  // the set's four digits, "0", and the part's number from 1
  std::string partname;
  std::int32_t level = 0;
  std::string name;        // the set's name
  double parts = 0;        // the item that is this part
  std::string describe;    // the k-th part has the bonus for wearing any k parts
  std::int32_t state = 0;  // 1: worn. Read it right after the query that returned the record.
};

class SuitLib : public core::Single<SuitLib> {
 public:
  using Parts = std::vector<std::shared_ptr<SuitData>>;

  void setData(platform::XmlElement root);
  void freedata() { parts_.clear(); }

  std::shared_ptr<SuitData> getItem(std::string_view key) const;  // null for an unknown key
  // The first `count` parts of a set, without those that the table lacks; none is marked as worn.
  Parts getSuitList(std::int32_t set, std::int32_t count = 1);
  // The parts of a piece's set, with those marked that its owner, or one of his generals, wears.
  Parts getSuitJihuoList(const PackItemLibQV::Row& piece);

 private:
  std::map<std::string, std::shared_ptr<SuitData>, std::less<>> parts_;
};

// One page of the gallery of sets.
struct SuitFbData {
  std::int32_t id = 0;
  std::string lvname;    // the page's title
  std::string namelist;  // its sets' names, joined by ","
  std::string infolist;  // their parts' keys: "key,key|key,key", a group for each name
};

class SuitFbLib : public core::Single<SuitFbLib> {
 public:
  void setData(platform::XmlElement root);
  void freedata() { pages_.clear(); }
  std::shared_ptr<const SuitFbData> getData(std::int32_t page) const;  // null for an unknown page

 private:
  std::map<std::int32_t, std::shared_ptr<const SuitFbData>> pages_;
};

void registerSuitTables(Tables& tables);

}  // namespace model
