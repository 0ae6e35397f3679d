#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "model/town/items.h"

namespace model {

// A pet, or the definition that all pets of one item share.
struct PetsData {
  static constexpr std::int32_t THIEF = 11, DULATION = 12;  // values of `type`

  std::string key;  // the server's; a definition has none
  std::int32_t itemid = 0;
  double endtime = 0, worktime = 0;  // seconds left
  double lifetime = 0;
  double type = 0;
  std::string resname;
  OlderItemLib::Definition itemdata;
  std::int32_t x = 0, y = 0;
  std::int32_t addtime1 = 0, addtime2 = 0;
  std::int32_t needshiwu = 0, needpoint = 0;
  std::int32_t itemexp = 0, itemcoin = 0;

  void setDataStr(std::string_view entry);  // "key,item,end,work,type,life"; malformed: no key
  void setDataXml(platform::XmlElement item);
};

class PetDataLib : public core::Single<PetDataLib> {
 public:
  std::vector<PetsData> list;
  std::int32_t total = 0;

  void init(platform::XmlElement root);                  // adds to the list
  const PetsData* getPetsData(std::int32_t item) const;  // null where there is none
};

// A player's pets. Each stands on a place of its own, as long as there are places.
class PetsLib {
 public:
  using Pet = std::shared_ptr<PetsData>;
  using Point = std::array<std::int32_t, 2>;

  std::vector<Pet> pets;
  bool openThief = false, openDulation = false;  // some pet can do that
  std::int32_t total = 0;
  std::vector<Point> pos, bigpos;
  std::int32_t max = 0, bigmax = 0;  // how many places there are

  void setPos(std::string_view places);  // "x,y|x,y"; all are free then
  void setBigPos(std::string_view places);
  // Take a place for the pet with that key: the first small one, or a certain big one. Without a
  // free place they give 0, 0.
  Point getPos(const std::string& key);
  Point getBigPos(const std::string& key, std::int32_t place = 0);

  void setData(std::string_view entries);  // replaces all pets; "entry|entry"
  Pet addPet(std::string_view entry);      // null for a malformed entry
  void deletePet(std::int32_t index, std::string_view key);
  Pet find(std::string_view key) const;
  Pet findByType(std::int32_t type) const;

 private:
  Pet place(std::string_view entry);
  void count();

  std::vector<std::string> holders_, bigHolders_;  // the pet on each place, or ""
};

}  // namespace model
