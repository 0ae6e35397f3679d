#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "platform/xml.h"

namespace model {

struct PackItemData;

// An item of the older town. The game's own items are those of ShopItemDataQV.
struct ShopItemData {
  static constexpr double UNSET = std::numeric_limits<double>::quiet_NaN();

  // One of several things that are listed in a text. What the text lacks is empty.
  struct Entry {
    std::string id, value;
  };

  double id = 0;
  std::string title, resname, fulltext;
  double price = 0, oldprice = 0, point = UNSET, coin = 0;
  std::string pricetypeTitle;  // what it is paid with, in words
  std::int32_t pricetype = 0;
  std::string type;  // "wear", "equip", "shipin", "zhaoshi1", "zhaoshi2", "tianfu", or no gear
  bool canuse = false, cansell = false;
  double sellprice = 0;
  std::vector<Entry> need;  // what it is made of, and how many of each
  double havecount = 0, maketime = UNSET;
  double level = 0;                                       // the level that the player needs
  double power = 0, fangyu = 0, powerX = 0, fangyuX = 0;  // those with an X are shares: 0.05 is 5%
  std::int32_t duration = 0;
  double hp = 0, hpX = 0;
  double needcount = 0;
  double color = 0xFFFFFF;
  std::string workcount;
  double lefttime = 0;
  std::vector<Entry> skills;  // "skill8" and its value
  double count417 = 0, count621 = UNSET;
  std::vector<Entry> packdata;  // what comes out of it, and how many
  std::string moneybuild;
  std::int32_t pos = 0;
  std::int32_t rand = 0;  // 1: its values differ from piece to piece
  std::string selltype, itemcount, price1, updateid;
  std::int32_t shanbi = 0, baoji = 0;
  std::int32_t kangxing_1 = 0, kangxing_2 = 0, kangxing_3 = 0, kangxing_4 = 0;
  std::int32_t missonid = 0;

  void setFromXml(platform::XmlElement item);

  bool isGear() const;
  std::int32_t getpackdataItemid() const;
  bool haveskill(std::string_view skill) const;
  std::string getskill(std::string_view skill) const;  // "0" where it has none

  std::string getMakeDescript() const;    // the text in a shop
  std::string getVadOdiDescript() const;  // the text with what the item adds
  std::string getOpenItemDescript(const PackItemData& row, bool withText = true) const;

  std::string makePrice() const;
  std::string makePoint() const;
  std::string makeOther1() const;
  std::string makeOther2() const;
  std::string getNeedItemText() const;
};

// Where every lookup of an older item ends. The game has no such items: only the gallery and the
// tests put some in.
class OlderItemLib : public core::Single<OlderItemLib> {
 public:
  using Definition = std::shared_ptr<const ShopItemData>;

  void init(platform::XmlElement root);  // adds each "item" below an "items"
  void setItem(Definition definition);   // replaces one with the same id
  Definition getItem(double id) const;   // null where there is none
  void freedata() { definitions_.clear(); }

 private:
  std::map<double, Definition> definitions_;
};

}  // namespace model
