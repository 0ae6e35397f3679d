// How strong a character is. Client and server must agree to the last point, so every sum is built
// in the order in which it stands here, and rounded where it is rounded here.

#include <cmath>

#include "model/jdata.h"

namespace model {
namespace {

using core::toInteger;

// The model of a character, if there is one, makes it stronger by `percent`, and lets `share` (its
// talent) and its synthesis count.
std::int32_t raised(std::int32_t base, double percent, double share, double synthesis) {
  // The synthesis part is floored by itself before it joins the share, and that sum is floored
  // again. Base 101, percent 50, share 0.25 and synthesis 2 give 101 + 50 + floor(25.25 + 20) =
  // 196.
  return toInteger(base + std::floor(base * (percent / 100)) +
                   std::floor(base * share + std::floor(base * synthesis * 0.1)));
}

// Each share is taken of the bare base, not of the growing sum, and floored alone. Base 103 with
// 0.25 and 0.5 gives 103 + 25 + 51 = 179; floored together, the shares would give 180.
std::int32_t withShares(std::int32_t base, std::initializer_list<double> shares) {
  double sum = base;
  for (const double share : shares) sum += std::floor(base * share);
  return toInteger(sum);
}

}  // namespace

// A slot pairs the field with the item's id and the field with its key in the bag, so that wornIn
// and share can work on whichever slot they are given.
const CharData::Slot CharData::EQUIP{&CharData::equipid, &CharData::equipkey};
const CharData::Slot CharData::WEAR{&CharData::wear, &CharData::wearkey};
const CharData::Slot CharData::SHIPIN{&CharData::shipin1, &CharData::shipin1key};
const CharData::Slot CharData::TALENT{&CharData::tianfu, &CharData::tianfukey};
const CharData::Slot CharData::SKILL_1{&CharData::zhaoshi1, &CharData::zhaoshi1key};
const CharData::Slot CharData::SKILL_2{&CharData::zhaoshi2, &CharData::zhaoshi2key};

// Null where the slot's item is 0 or less, or where the owner has no household; otherwise what the
// owner's bag finds under the slot's key.
PackItemLib::Row CharData::wornIn(const Slot& slot) const {
  const MyGameData* household = this->*slot.item > 0 ? householdOf(owner) : nullptr;
  return household ? household->packlib.findBykey(this->*slot.key) : nullptr;
}

// The factor comes from the item's definition, not from the piece in the bag. An empty slot or an
// item without a definition gives 0, which adds nothing as a share.
double CharData::share(const Slot& slot, double ShopItemData::*factor) const {
  const double item = this->*slot.item;
  const auto definition = item > 0 ? OlderItemLib::getInstance().getItem(item) : nullptr;
  return definition ? (*definition).*factor : 0;
}

// Reads the piece in the first skill slot only. A kind outside 1 to 4 gives 0, as does a slot
// without its piece.
std::int32_t CharData::getZhaoshi1Kangxing(std::int32_t kind) const {
  const PackItemLib::Row row = wornIn(SKILL_1);
  if (!row) return 0;
  switch (kind) {
    case 1:
      return row->kangxing1();
    case 2:
      return row->kangxing2();
    case 3:
      return row->kangxing3();
    case 4:
      return row->kangxing4();
    default:
      return 0;
  }
}

// An owner without a household is judged by the leader of the "friend" one. Leading is worth a
// share of 0.2 in attack and defence, but none in health.
bool CharData::leads() const {
  const MyGameData* household = householdOf(owner);
  if (!household) household = householdOf("friend");
  return id == household->info.leaderid;
}

std::int32_t CharData::getAllPower(std::int32_t extra) const {
  // A point of qianli_vip_gongji counts five times. This first sum becomes an integer before the
  // rest is added, so moving a term between the two sums can change the result.
  std::int32_t base = toInteger(power + getWearPower() + qianli_gongji + qianli_vip_gongji * 5.0);
  base = toInteger(double(base) + getEquipPower() + extra + getShipin1Power() + getZhaoshi1Power() +
                   getZhaoshi2Power());
  if (const auto model = CharDataLib::getInstance().getItem(std::to_string(xmlid)))
    base = raised(base, model->getPowerPer(owner), getTianfuPower(), hecheng_num);
  // The shares are taken of the base as the model has raised it: where 100 has become 150, leading
  // adds 30, not 20.
  return withShares(base, {getWearPowerX(), getEquipPowerX(), leads() ? 0.2 : 0, getShipinPower1X(),
                           getTianfuPowerX()});
}

std::int32_t CharData::getAllFangyu(std::int32_t extra) const {
  // Unlike the attack, the character's own defence becomes an integer before anything is added to
  // it.
  std::int32_t base = toInteger(double(toInteger(fangyu)) + getWearFangyu() + qianli_fangyu +
                                qianli_vip_fangyu * 5.0);
  base = toInteger(double(base) + getEquipFangyu() + getShipin1Fangyu() + extra +
                   getZhaoshi1Fangyu() + getZhaoshi2Fangyu());
  if (const auto model = CharDataLib::getInstance().getItem(std::to_string(xmlid)))
    base = raised(base, model->getFangyuPer(owner), getTianfuFangyu(), hecheng_num);
  return withShares(base, {getWearFangyuX(), getEquipFangyuX(), leads() ? 0.2 : 0,
                           getShipinFangyu1X(), getTianfuFangyuX()});
}

std::int32_t CharData::getAllHp(std::int32_t extra) const {
  std::int32_t base = toInteger(double(toInteger(hp)) + getWearHp() + getEquipHp() +
                                getShipin1Hp() + getZhaoshi1Hp() + getZhaoshi2Hp() + extra);
  // Here percent and talent are floored together, and synthesis doesn't count, so `raised` can't
  // stand in. Base 103 with 50 percent and talent 0.25 gains floor(51.5 + 25.75) = 77; floored
  // apart it would be 76.
  if (const auto model = CharDataLib::getInstance().getItem(std::to_string(xmlid)))
    base =
        toInteger(base + std::floor(base * (model->getHpPer(owner) / 100) + base * getTianfuHp()));
  return withShares(base, {getWearHpX(), getEquipHpX(), getShipinHp1X(), getTianfuX()});
}

std::int32_t CharData::getAllShuxing(std::int32_t kind) const {
  const std::int32_t own[] = {kangxing_1, kangxing_2, kangxing_3, kangxing_4};
  // Must come before `own` is indexed: kind 1 reads own[0], and kind 4 own[3].
  if (kind < 1 || kind > 4) return 0;
  const std::int32_t base = toInteger(double(own[kind - 1]) + getZhaoshi1Kangxing(kind));
  const auto model = CharDataLib::getInstance().getItem(std::to_string(xmlid));
  if (!model) return base;
  return raised(base, model->getFangyuPer(owner), getBaqiGFPer(), hecheng_num);
}

// A skill without its piece in the bag, or without a definition, takes away the rest too.
std::int32_t CharData::getAllshanbi() const {
  // The trained points are tenths, and the vip ones count double: 30, 10 and a shanbi of 4 make 3
  // + 2 + 4 = 9.
  const double own = qianli_shanbi / 10.0 + qianli_vip_shanbi / 10.0 * 2 + shanbi;
  if (!(zhaoshi1 > 0)) return toInteger(own);
  const PackItemLib::Row skill = wornIn(SKILL_1);
  return skill && skill->spdata ? toInteger(own + skill->allshanbi()) : 0;
}

// An empty first skill slot gives 0 here, while getAllshanbi then still returns the character's
// own value.
std::int32_t CharData::getAllbaoji() const {
  const PackItemLib::Row skill = wornIn(SKILL_1);
  return skill && skill->spdata ? toInteger(baoji + skill->allbaoji()) : 0;
}

std::int32_t CharData::getBaseAllPower(std::int32_t extra) const {
  const std::int32_t base = toInteger(power + extra);
  return withShares(base, {id == householdOf("me")->info.leaderid ? 0.2 : 0});
}

// What the two skills give by themselves. Their shares are taken of their own flat sum, so without
// flat attack the shares bring nothing.
std::int32_t CharData::getAllPowerDJ() const {
  const std::int32_t base = toInteger(double(getZhaoshi1Power()) + getZhaoshi2Power());
  return withShares(base, {getZhaoshi1PowerX(), getZhaoshi2PowerX()});
}

std::int32_t CharData::getAllFangyuDJ() const {
  const std::int32_t base = toInteger(double(getZhaoshi1Fangyu()) + getZhaoshi2Fangyu());
  return withShares(base, {getZhaoshi1FangyuX(), getZhaoshi2FangyuX()});
}

}  // namespace model
