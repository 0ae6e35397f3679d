/*
 * Holds a sample bag in memory for the gallery's dialog. The constructor fills the kinds and gives
 * the player money; the commands then change the lists, the worn marks or the room, and each ends
 * by sending SAMPLE_BAG_CHANGED, so a listener reads the finished state.
 */
#include "features/gallery/sample_bag.h"

#include <algorithm>

#include "model/jdata.h"

namespace gallery {
namespace {

SampleBag::Item stackOf(std::int32_t id, std::int32_t count = 1) {
  auto item = std::make_shared<model::PackItemDataQV>();
  item->setOldPackData(id, count);
  return item;
}

}  // namespace

SampleBag::SampleBag() {
  for (const std::int32_t id : {11154, 11141, 11146, 11133, 11125, 11144, 11118, 11139})
    kinds[0].push_back(stackOf(id));
  kinds[0][0]->status = 1;
  for (const std::int32_t id : {20016, 20028, 20037}) kinds[1].push_back(stackOf(id, 3));
  constexpr std::int32_t MATERIALS[] = {405, 425, 20000, 20100, 21105, 21107, 21117};
  // Goes round the seven materials: i = 7 brings 405 again, now as a stack of 8.
  for (std::int32_t i = 0; i < 10'000; ++i)
    kinds[3].push_back(stackOf(MATERIALS[i % std::ssize(MATERIALS)], i + 1));
  model::JData::getInstance().getMe().info.money = 2 * PRICE_OF_ROOM;  // enough to enlarge it twice
}

std::size_t SampleBag::count() const {
  std::size_t count = 0;
  for (const auto& kind : kinds) count += kind.size();
  return count;
}

std::size_t SampleBag::spare(std::size_t kind) const {
  return std::ranges::count(kinds[kind], 0, &model::PackItemDataQV::status);
}

void SampleBag::wear(const Item& item) {
  // Marks the given piece with 1 and the others at its position with 0. Items are compared by
  // pointer, so item has to come from this list.
  for (const Item& each : kinds[0])
    if (each->spdata->position == item->spdata->position) each->status = each == item;
  core::send(SAMPLE_BAG_CHANGED);
}

void SampleBag::sort(std::size_t kind) {
  // Highest quality first; equal ones keep their order.
  std::ranges::stable_sort(kinds[kind], std::greater{}, &model::PackItemDataQV::pinzhi);
  core::send(SAMPLE_BAG_CHANGED);
}

void SampleBag::sellSpare(std::size_t kind) {
  std::erase_if(kinds[kind], [](const Item& item) { return item->status == 0; });
  core::send(SAMPLE_BAG_CHANGED);
}

void SampleBag::enlarge() {
  model::JData::getInstance().getMe().info.money -= PRICE_OF_ROOM;
  room += 10;
  core::send(SAMPLE_BAG_CHANGED);
}

}  // namespace gallery
