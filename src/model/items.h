#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "model/tables.h"

namespace model {

// What is the same for every piece of an item. Screens hold it by a shared pointer, because the
// catalogue is emptied on a return to the login.
struct ShopItemDataQV {
  static constexpr std::int32_t GEM = 2, TOKEN = 7, GENERALS_GEAR = 22;  // values of `effect`

  double id = 0;
  std::string title;
  std::string resname;   // its picture among those of "item"
  std::string itemtype;  // "wear": a hero's gear; "wjwear": a general's; "material": all else
  double price = 0;      // what it sells for
  double type = 0;       // quality, from 1 to 5
  double level = 0;
  std::int32_t position = 0;  // where it is worn: 1 to 9 by a hero, 1 to 4 by a general
  std::int32_t hole = 0;      // open sockets
  std::string fulltext;
  std::int32_t needmoney = 0;  // what its next step costs, in coins
  // Their meaning depends on the kind of item. For a gem: 1 is the gem of the next level, 2 the
  // item that the upgrade uses up, 3 is unused, and 4 the experience that the upgrade needs.
  std::int32_t number1 = 0, number2 = 0, number3 = 0, number4 = 0;
  double skillid = 0;  // the tactic that a book teaches
  double neednum = 0;  // how much of `number2` the next step uses up
  double effect = 0;   // the kind of material
  double grade = 0;
  bool canuse = false;
  bool cansell = false;
  struct Content {
    std::string id;
    std::optional<std::string> count;
  };
  std::vector<Content> packdata;  // what comes out of it
  double score = 0;

  void setFromXml(platform::XmlElement item);
  std::int32_t getpackdataItemid() const;
  bool isHeroGear() const { return itemtype == "wear"; }
  bool isGeneralsGear() const { return itemtype == "wjwear"; }
};

// Every item there is, by its id in plain digits: "12111".
class ItemLib : public core::Single<ItemLib> {
 public:
  using Definition = std::shared_ptr<const ShopItemDataQV>;

  ItemLib() : Single("Create StaticObjectList Faild!") {}

  void init(platform::XmlElement root);
  void setItem(std::string key, Definition definition);  // the first of an id stays
  Definition getItem(std::string_view key) const;
  Definition getItem(double id) const;
  void freedata() { definitions_.clear(); }

  // For an unknown id these return the id as text (name, description), an error text (picture) or
  // 0.
  std::string id2name(double id) const;
  std::string id2res(double id) const;
  std::string id2fulltext(double id) const;
  std::int32_t id2pinzhi(double id) const;
  std::int32_t getSellItemPrice(double id) const;

 private:
  std::map<std::string, Definition, std::less<>> definitions_;
};

void registerItemTables(Tables& tables);

}  // namespace model
