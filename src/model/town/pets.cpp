/*
 * Reads pets from the server's text and their shared definitions from XML, and gives each pet a
 * place to stand. PetsLib::place parses an entry through setDataStr, which copies costs and times
 * from PetDataLib, and then claims a small or big place under the pet's key. The item and pet
 * libraries must be filled, and the places set, before pets are read. Otherwise the pets lack
 * those values or stand at 0, 0.
 */
#include "model/town/pets.h"

#include <algorithm>

#include "core/formatting.h"
#include "model/columns.h"
#include "model/records.h"

namespace model {
namespace {

constexpr Column<PetsData> PET[] = {
    {"id", &PetsData::itemid},         {"endtime", &PetsData::endtime},
    {"worktime", &PetsData::worktime}, {"type", &PetsData::type},
    {"addtime1", &PetsData::addtime1}, {"addtime2", &PetsData::addtime2},
    {"shiwu", &PetsData::needshiwu},   {"point", &PetsData::needpoint},
    {"itemexp", &PetsData::itemexp},   {"itemcoin", &PetsData::itemcoin},
};

std::vector<PetsLib::Point> readPlaces(std::string_view text) {
  std::vector<PetsLib::Point> places;
  // Without this return, splitting an empty text could produce a place that nobody listed.
  if (text.empty()) return places;
  for (const std::string_view place : core::split(text, '|')) {
    auto parts = core::split(place, ',');
    // Gives a place without a comma a second, empty part, so that parts[1] exists; further parts
    // are dropped.
    parts.resize(2);
    places.push_back({core::toInteger(parts[0]), core::toInteger(parts[1])});
  }
  return places;
}

// Needs itemid, so both readers call it after setting that.
void define(PetsData& pet) {
  pet.resname = "pets_" + std::to_string(pet.itemid);
  pet.itemdata = OlderItemLib::getInstance().getItem(pet.itemid);
}

}  // namespace

void PetsData::setDataStr(std::string_view entry) {
  const std::vector<std::string_view> parts = core::split(entry, ',');
  // An empty key marks a malformed entry, and place() rejects the pet by it. The other fields then
  // stay as they were.
  key = parts.size() == 6 ? parts[0] : "";
  if (parts.size() != 6) return;
  itemid = core::toInteger(parts[1]);
  endtime = core::getLeftTime(core::toReal(parts[2]));
  worktime = core::getLeftTime(core::toReal(parts[3]));
  type = core::toReal(parts[4]);
  lifetime = core::toReal(parts[5]);
  define(*this);
  // A pet whose item or definition is unknown is still valid; it just keeps its previous costs and
  // added times.
  const PetsData* definition = itemdata ? PetDataLib::getInstance().getPetsData(itemid) : nullptr;
  if (!definition) return;
  addtime1 = definition->addtime1;
  addtime2 = definition->addtime2;
  needshiwu = definition->needshiwu;
  needpoint = definition->needpoint;
  itemexp = definition->itemexp;
  itemcoin = definition->itemcoin;
}

void PetsData::setDataXml(platform::XmlElement item) {
  fillFromChildren(*this, PET, item);
  key.clear();
  lifetime = 0;
  define(*this);
}

void PetDataLib::init(platform::XmlElement root) {
  for (const platform::XmlElement item : root.all("petdata/item"))
    list.emplace_back().setDataXml(item);
  total = static_cast<std::int32_t>(list.size());
}

// Where an item is listed twice, the first definition wins. The pointer leads into list and may
// dangle after another init, so setDataStr copies the values at once.
const PetsData* PetDataLib::getPetsData(std::int32_t item) const {
  const auto found = std::ranges::find(list, item, &PetsData::itemid);
  return found == list.end() ? nullptr : &*found;
}

void PetsLib::setPos(std::string_view places) {
  pos = readPlaces(places);
  // Holders and places share their indexes, so both change together. Pets that are already placed
  // keep their old coordinates.
  holders_.assign(pos.size(), "");
  max = static_cast<std::int32_t>(pos.size());
}

void PetsLib::setBigPos(std::string_view places) {
  bigpos = readPlaces(places);
  bigHolders_.assign(bigpos.size(), "");
  bigmax = static_cast<std::int32_t>(bigpos.size());
}

PetsLib::Point PetsLib::getPos(const std::string& key) {
  // An empty string means free, so a key must not be empty, or its place would be given away
  // again.
  const auto free = std::ranges::find(holders_, "");
  if (free == holders_.end()) return {};
  *free = key;
  return pos[free - holders_.begin()];
}

PetsLib::Point PetsLib::getBigPos(const std::string& key, std::int32_t place) {
  // A big place that is taken isn't replaced by another one; the pet gets 0, 0.
  if (place < 0 || place >= bigmax || !bigHolders_[place].empty()) return {};
  bigHolders_[place] = key;
  return bigpos[place];
}

PetsLib::Pet PetsLib::place(std::string_view entry) {
  auto pet = std::make_shared<PetsData>();
  pet->setDataStr(entry);
  if (pet->key.empty()) return nullptr;
  // Items 901 to 949 take the first free small place. Of the others, 952 goes to big place 0, 950
  // to 1, 951 to 2 and the rest to 3.
  const auto bigPlace = [](std::int32_t item) {
    return item == 950 ? 1 : item == 951 ? 2 : item == 952 ? 0 : 3;
  };
  const bool isSmall = pet->itemid > 900 && pet->itemid < 950;
  const Point point = isSmall ? getPos(pet->key) : getBigPos(pet->key, bigPlace(pet->itemid));
  pet->x = point[0];
  pet->y = point[1];
  // Added even when no place was free. The callers run count() afterwards, since total and the
  // flags are out of date until then.
  pets.push_back(pet);
  return pet;
}

void PetsLib::count() {
  openThief = findByType(PetsData::THIEF) != nullptr;
  openDulation = findByType(PetsData::DULATION) != nullptr;
  total = static_cast<std::int32_t>(pets.size());
}

void PetsLib::setData(std::string_view entries) {
  pets.clear();
  // Frees the places before the new pets claim them; otherwise the old keys would still hold them.
  for (std::vector<std::string>* holders : {&holders_, &bigHolders_})
    std::ranges::fill(*holders, "");
  for (const std::string_view entry : core::split(entries, '|')) place(entry);
  count();
}

PetsLib::Pet PetsLib::addPet(std::string_view entry) {
  const Pet pet = place(entry);
  count();
  return pet;
}

// The index picks the pet and the key frees its place, so both must belong to the same pet. An
// index out of range removes no pet, but the place is still freed.
void PetsLib::deletePet(std::int32_t index, std::string_view key) {
  if (index >= 0 && index < total) pets.erase(pets.begin() + index);
  for (std::vector<std::string>* holders : {&holders_, &bigHolders_})
    std::ranges::replace(*holders, std::string(key), std::string());
  count();
}

PetsLib::Pet PetsLib::find(std::string_view key) const {
  return findRecord(pets, [&](const PetsData& pet) { return pet.key == key; });
}

PetsLib::Pet PetsLib::findByType(std::int32_t type) const {
  return findRecord(pets, [&](const PetsData& pet) { return pet.type == type; });
}

}  // namespace model
