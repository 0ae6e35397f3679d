#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "core/fields.h"
#include "model/pack_item.h"
#include "model/town/items.h"

namespace model {

// A piece of the older bag. Without a definition its values are 0.
struct PackItemData {
  std::string itemkey;
  std::int32_t itemid = 0, itemcount = 0;
  std::int32_t lefttime = 0;
  std::int32_t status = 0;   // 1: in use
  std::int32_t started = 0;  // 1: running; such a row is put at the front of the bag
  OlderItemLib::Definition spdata;
  std::int32_t level = 0;
  // "skill1" to "skill20"; one that is missing is 0. These have a meaning: 7 quality, 8
  // enhancement, 9 to 11 what attack, defence and health are multiplied by, 15 synthesis, 16 stars,
  // 20 talent.
  std::map<std::string, std::int32_t, std::less<>> skills;
  double xingji_exp = ShopItemData::UNSET;
  std::int32_t baoshiExp = 0;
  ItemLib::Definition spdataqv;

  void setData(const core::Fields& row);
  void setOldPackData(std::int32_t item, std::int32_t count);

  std::int32_t getskill(std::int32_t slot) const;
  void setskill(std::int32_t slot, std::int32_t value);  // adds 1, up to 3, whatever the value
  void addhechengnum(std::int32_t n = 1) { setskill(15, n); }
  std::int32_t pinzhi() const { return getskill(7); }
  std::int32_t hecheng() const { return getskill(15); }

  // What it adds to its wearer. `next`: with one more star, if its quality allows that.
  std::int32_t power() const;
  std::int32_t fangyu() const;
  std::int32_t hpEx() const;
  std::int32_t power_zhaoshi1_base() const;
  std::int32_t fangyu_zhaoshi1_next() const;
  std::int32_t allshanbi(bool next = false) const;
  std::int32_t allbaoji(bool next = false) const;
  std::int32_t kangxing1(bool next = false) const;
  std::int32_t kangxing2(bool next = false) const;
  std::int32_t kangxing3(bool next = false) const;
  std::int32_t kangxing4(bool next = false) const;
  double getTianfuLevel() const;  // the talent, as a share

  // What these values grow from.
  std::int32_t uppower() const;
  std::int32_t upfangyu() const;
  std::int32_t hpEx2() const;
  std::int32_t shanbi_base() const { return spdata ? spdata->shanbi : 0; }
  std::int32_t baoji_base() const { return spdata ? spdata->baoji : 0; }
  std::int32_t kangxing1_base() const { return spdata ? spdata->kangxing_1 : 0; }
  std::int32_t kangxing2_base() const { return spdata ? spdata->kangxing_2 : 0; }
  std::int32_t kangxing3_base() const { return spdata ? spdata->kangxing_3 : 0; }
  std::int32_t kangxing4_base() const { return spdata ? spdata->kangxing_4 : 0; }

  // The next enhancement: what the present level and the next one add, and the price.
  struct Levelup {
    std::int32_t curaddval_power, curaddval_fangyu, curaddval_hp;
    std::int32_t nextaddval_power, nextaddval_fangyu, nextaddval_hp;
    std::int32_t currentlevel, nextlevel;
    std::int32_t needcoin, needitemid, needitemcount;
    std::int32_t rate;  // the chance of success, in percent
  };
  std::optional<Levelup> calcItemLevelup() const;
  double getSellCoin() const;

  // The rules of growth. Nothing applies the last two.
  static std::int32_t calcEquipWearVal(double value, std::int32_t level);
  static std::int32_t calcEquipVal(double value, std::int32_t level);
  static std::int32_t calcEquipRate(std::int32_t level);
  static std::int32_t getItemLevelupItem(std::string_view type, std::int32_t quality);
};

// The older bag. It may hold gems of today's bag too, which none of its searches finds.
class PackItemLib {
 public:
  using Row = std::shared_ptr<PackItemData>;
  using Gem = std::shared_ptr<PackItemDataQV>;

  std::vector<std::variant<Row, Gem>> list;
  std::int32_t total = 0, pos = 0, max = 0;

  void setData(const std::vector<core::Fields>& rows);  // replaces all rows
  void setOldPackData(std::string_view stacks);         // "item,count|..."
  void setBaoshiData(std::string_view gems);            // "item,count,experience|..."
  void addBaoshiItem(std::int32_t item, std::int32_t count, std::int32_t experience);
  void addItem(Row row);

  // Null where there is none.
  Row findBykey(std::string_view key) const;
  Row getItem(std::int32_t item) const;
  Row getNextSameItem(std::int32_t item) const;  // one that runs, isn't in use and has time left
  Row setUse(std::string_view key);
  Row setUnUse(std::string_view key, std::int32_t lefttime);

  std::int32_t getSkillValue(std::string_view key, std::string_view slot) const;  // "skill7"
  void durationJJ(std::string_view key);  // a unit of its time has passed
  void deleteByKey(std::string_view key);

  // These work with the first row of an item, and give its new count. A row without a definition
  // ends their search.
  std::int32_t addItemOld(std::int32_t item, std::int32_t count);
  std::int32_t spendItem(std::int32_t item, std::int32_t count);
  std::int32_t getCountByItemid(std::int32_t item) const;
  bool checkPackItemCount(std::int32_t item, std::int32_t count) const;

 private:
  template <class Test>
  Row first(Test test) const;
  Row withKey(std::string_view key) const;
  void remove(const Row& row);
};

}  // namespace model
