#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "model/pack_item.h"

namespace model {

// Everything that a player owns, worn gear too. It decides nothing: replies say what has changed.
// Every row has its `spdata`: items that the catalogue doesn't know are left out.
class PackItemLibQV {
 public:
  using Row = std::shared_ptr<PackItemDataQV>;

  PackItemLibQV() = default;
  PackItemLibQV(PackItemLibQV&&) = default;  // a copy would miss what replies change
  PackItemLibQV& operator=(PackItemLibQV&&) = default;

  std::vector<Row> list;  // in the order in which the rows came

  // These append rows, without checking whether the bag has them already.
  void setData(const std::vector<core::Fields>& gear);
  void setPackLunhunData(const std::vector<core::Fields>& tokens);
  void setBaoshiData(std::string_view gems);     // "item,count,experience|..."
  void setOldPackData(std::string_view stacks);  // "item,count|..."
  void addBaoshiItem(std::int32_t item, std::int32_t count, std::int32_t experience);
  void addItem(Row row);

  // These change a stack and return its new count. A row whose count reaches 0 is removed.
  std::int32_t addItemOld(double item, std::int32_t count);
  std::int32_t spendItem(double item, std::int32_t count);
  std::int32_t spendItemphpid(std::int32_t id, std::int32_t count, std::int32_t kind = 0);
  std::int32_t spendwjzbItemphpid(std::int32_t id, std::int32_t count);

  std::int32_t getCountByItemid(double item) const;  // the first row's: 1 for three equal swords
  bool checkPackItemCount(double item, std::int32_t count) const;
  bool isHaveItemtype(std::int32_t kind) const;

  // Null where there is none. `id` is the server's; it is unique only within a kind, so the same id
  // may stand for a piece of a hero's gear (kind 0), of a general's, and for a token.
  Row getItem(double item) const;
  Row getItembyphpid(std::int32_t id, std::int32_t kind = 0) const;
  Row getwjzbItembyphpid(std::int32_t id) const;
  Row findBykey(std::string_view key) const;
  void deleteByKey(std::string_view key);
  Row setUse(std::string_view key);
  Row setUnUse(std::string_view key);
  void setItemCunt(std::int32_t id, std::int32_t count);

  std::int32_t getEquipNum(std::int32_t quality = 1) const;          // hero's gear that may be sold
  std::int32_t getPackEquipNum();                                    // all that isn't worn
  std::int32_t getPackEquipNumNew() const { return packEquipNum_; }  // as it was last counted

 private:
  std::int32_t spend(const Row& row, std::int32_t count);

  std::int32_t packEquipNum_ = 0;
};

}  // namespace model
