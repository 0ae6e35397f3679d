#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "core/view_control.h"
#include "model/town/bag.h"
#include "platform/clock.h"

namespace model {

class MyGameData;

// The game was once about a town and a household. Its people still come with the player who is
// being looked at; no screen of today shows them.
struct CharData {
  static constexpr double UNKNOWN = std::numeric_limits<double>::quiet_NaN();

  // What it does
  static constexpr std::string_view ACTION_NONE = "none";
  static constexpr std::string_view ACTION_REST = "ActionRest";
  static constexpr std::string_view ACTION_YANJIU = "ActionYanjiu";      // research
  static constexpr std::string_view ACTION_JIAOTANG = "ActionJiaotang";  // marries
  static constexpr std::string_view ACTION_KUANG = "ActionKuang";        // mines ore
  static constexpr std::string_view ACTION_FAMU = "ActionFamu";          // fells trees
  static constexpr std::string_view ACTION_NONGTIAN = "ActionNongtian";  // farms
  static constexpr std::string_view ACTION_YANGZHI = "ActionYangzhi";    // trains
  static constexpr std::string_view ACTION_TUTENG = "ActionTuteng";      // at the totem
  static constexpr std::string_view ACTION_STOP = "ActionStop";
  static constexpr std::string_view ACTION_LEADER = "ActionLeader";
  static constexpr std::string_view ACTION_BABY = "ActionBaby";
  static constexpr std::string_view ACTION_Kick = "ActionKick";
  static constexpr std::string_view ACTION_Feed = "ActionFeed";
  // Its state, and the server's numbers for seven occupations
  enum : std::int32_t {
    DOTYPE_NONE,
    DOTYPE_HUNGRY,
    DOTYPE_ILL,
    DOTYPE_TIRED,
    DOTYPE_ACTION,
    DOTYPE_XUNLIAN
  };
  enum : std::int32_t {
    DOVALUE_ACTION_REST,
    DOVALUE_ACTION_JIAOTANG,
    DOVALUE_ACTION_YANJIU,
    DOVALUE_ACTION_KUANG,
    DOVALUE_ACTION_NONGTIAN,
    DOVALUE_ACTION_YANGZHI,
    DOVALUE_ACTION_FAMU
  };
  static std::string_view doValueToAction(std::int32_t value);
  static std::int32_t ActionTodoValue(std::string_view action);

  double id = UNKNOWN;
  std::int32_t xmlid = 1;  // its model, in CharDataLib
  std::string name;
  std::string sex;  // "boy" or "girl"
  double face = UNKNOWN, skin = UNKNOWN;

  // What it wears and knows: items, and their keys in the older bag
  double equipid = UNKNOWN, wear = UNKNOWN, shipin1 = UNKNOWN;
  double tianfu = UNKNOWN, zhaoshi1 = UNKNOWN, zhaoshi2 = UNKNOWN;
  std::string equipkey, wearkey, shipin1key, tianfukey, zhaoshi1key, zhaoshi2key;

  std::int32_t warpos = 0;                       // its place in fights, or 0
  std::int32_t baqi1 = 0, baqi2 = 0, baqi3 = 0;  // levels of dodge, resistance and crit
  std::int32_t zhuansheng = 0;                   // rebirths
  double agemax = UNKNOWN;
  double level = UNKNOWN;  // its stage of life, which is 5 at any age
  double power = UNKNOWN, power_old = UNKNOWN, fangyu = UNKNOWN, fangyu_old = UNKNOWN;
  double hp = UNKNOWN;
  double qianli = UNKNOWN;                        // potential
  double xuncount = UNKNOWN, xunlimit = UNKNOWN;  // trainings: done and allowed
  double powerdj = UNKNOWN, fangyudj = UNKNOWN, shanbi = UNKNOWN, baoji = UNKNOWN;

  // Family
  double childtime = UNKNOWN;  // seconds until its child is born
  bool waitJiaotang = false, havebaby = false;
  std::int32_t loveid = 0, mamaid = 0;
  std::string lovename, mamaname, lovedir;
  bool isleader = false, isgodead = false;
  double borntime = UNKNOWN, lasttime = UNKNOWN, livetime = UNKNOWN, uptime = UNKNOWN;

  // Its state and its work
  std::int32_t dotype = DOTYPE_NONE, dovalue = 0;  // `dovalue`: the illness, for one who is ill
  std::string docount;
  double dotime = UNKNOWN;
  double x = UNKNOWN, y = UNKNOWN;
  std::string action, lastaction, landtype;  // what it does, and on which kind of plot
  double actiontime = 0, illtime = 0;        // seconds left
  std::int32_t landcount = 0;                // what the plot yields
  std::int32_t taskid = 0, taskitemcount = 0, taskstatus = 0, taskcount = 0;
  double taskper = UNKNOWN;
  bool ischartime = false;

  std::string owner = "me";  // whose goods and leader count for it: see householdOf

  double hecheng_num = 0, hecheng_exp = 0;  // synthesis
  // Potential points: all of them, what is left, and what they went into
  double qianlisumpoint = 0, qianlishengyupoint = 0;
  std::int32_t qianli_gongji = 0, qianli_fangyu = 0, qianli_shanbi = 0;
  std::int32_t qianli_vip_gongji = 0, qianli_vip_fangyu = 0, qianli_vip_shanbi = 0;
  // Elements: the experience in each, and that of its model
  double shuxing_exp1 = 0, shuxing_exp2 = 0, shuxing_exp3 = 0, shuxing_exp4 = 0, shuxing_exp5 = 0;
  std::int32_t wuxing = 0;
  std::int32_t kangxing_1 = 0, kangxing_2 = 0, kangxing_3 = 0, kangxing_4 = 0;
  std::int32_t xingji = 0;  // stars
  double xingji_exp = 0, xx_start = 0;
  std::int32_t cur_use_skill_id = 0;
  std::string headres, char_head, skill_lib;

  void setData(const core::Fields& row);
  void setxmlid();  // takes over what its model says
  double age() const { return _age; }
  void age(double years);
  void havebabytime(double moment, const platform::Clock& clock);

  std::string getActionStr() const;
  std::string getSexStr() const;
  // Two countings of an element's stage, which disagree.
  struct Stage {
    std::int32_t stage, rest;
    bool operator==(const Stage&) const = default;
  };
  Stage getWuxingExp(std::int32_t kind = 1) const;
  std::int32_t getWuxingLevel(std::int32_t kind = 1) const;

  // The next training: what it costs, and the values after it.
  std::int32_t getNeed410() const;
  std::int32_t getNeedShiwu() const;
  std::int32_t getNeedCoin() const { return getNeedShiwu(); }  // there is no column for silver
  std::int32_t getNeedPoint() const;
  std::int32_t getNeedTime() const;
  std::int32_t getNextPower() const;
  std::int32_t getNextFangyu() const;

  // What the pieces in its slots add
  std::int32_t getEquipPower() const { return worn(EQUIP, &PackItemData::power); }
  std::int32_t getWearPower() const { return worn(WEAR, &PackItemData::power); }
  std::int32_t getShipin1Power() const { return worn(SHIPIN, &PackItemData::power); }
  std::int32_t getZhaoshi1Power() const { return worn(SKILL_1, &PackItemData::power); }
  std::int32_t getZhaoshi2Power() const { return worn(SKILL_2, &PackItemData::power); }
  std::int32_t getEquipHp() const { return worn(EQUIP, &PackItemData::hpEx); }
  std::int32_t getWearHp() const { return worn(WEAR, &PackItemData::hpEx); }
  std::int32_t getShipin1Hp() const { return worn(SHIPIN, &PackItemData::hpEx); }
  std::int32_t getZhaoshi1Hp() const { return worn(SKILL_1, &PackItemData::hpEx); }
  std::int32_t getZhaoshi2Hp() const { return worn(SKILL_2, &PackItemData::hpEx); }
  std::int32_t getEquipFangyu() const { return worn(EQUIP, &PackItemData::fangyu); }
  std::int32_t getWearFangyu() const { return worn(WEAR, &PackItemData::fangyu); }
  std::int32_t getShipin1Fangyu() const { return worn(SHIPIN, &PackItemData::fangyu); }
  std::int32_t getZhaoshi1Fangyu() const { return worn(SKILL_1, &PackItemData::fangyu); }
  std::int32_t getZhaoshi2Fangyu() const { return worn(SKILL_2, &PackItemData::fangyu); }
  std::int32_t getZhaoshi1Kangxing(std::int32_t kind = 1) const;
  // The talent is a share, and the same one for all three.
  double getTianfuPower() const { return worn(TALENT, &PackItemData::getTianfuLevel); }
  double getTianfuHp() const { return getTianfuPower(); }
  double getTianfuFangyu() const { return getTianfuPower(); }

  // The shares that the items in its slots add
  double getEquipPowerX() const { return share(EQUIP, &ShopItemData::powerX); }
  double getWearPowerX() const { return share(WEAR, &ShopItemData::powerX); }
  double getShipinPower1X() const { return share(SHIPIN, &ShopItemData::powerX); }
  double getZhaoshi1PowerX() const { return share(SKILL_1, &ShopItemData::powerX); }
  double getZhaoshi2PowerX() const { return share(SKILL_2, &ShopItemData::powerX); }
  double getTianfuPowerX() const { return share(TALENT, &ShopItemData::powerX); }
  double getEquipFangyuX() const { return share(EQUIP, &ShopItemData::fangyuX); }
  double getWearFangyuX() const { return share(WEAR, &ShopItemData::fangyuX); }
  double getShipinFangyu1X() const { return share(SHIPIN, &ShopItemData::fangyuX); }
  double getZhaoshi1FangyuX() const { return share(SKILL_1, &ShopItemData::fangyuX); }
  double getZhaoshi2FangyuX() const { return share(SKILL_2, &ShopItemData::fangyuX); }
  double getTianfuFangyuX() const { return share(TALENT, &ShopItemData::fangyuX); }
  double getEquipHpX() const { return share(EQUIP, &ShopItemData::hpX); }
  double getWearHpX() const { return share(WEAR, &ShopItemData::hpX); }
  double getShipinHp1X() const { return share(SHIPIN, &ShopItemData::hpX); }
  double getTianfuX() const { return share(TALENT, &ShopItemData::hpX); }

  bool isWearTimeDec() const { return false; }
  bool isEquipTimeDec() const { return false; }
  bool isShipinTimeDec() const { return false; }

  double getBaqiShanbiPer() const { return baqi1 > 0 ? baqi1 * 2 / 100.0 : 0; }
  double getBaqiGFPer() const { return baqi2 > 0 ? baqi2 * 5 / 100.0 : 0; }
  double getBaqiBaojiPer() const { return baqi3 > 0 ? baqi3 * 2 / 100.0 : 0; }

  // What its values come to with all that it wears and knows
  std::int32_t getAllPower(std::int32_t extra = 0) const;
  std::int32_t getAllFangyu(std::int32_t extra = 0) const;
  std::int32_t getAllHp(std::int32_t extra = 0) const;
  std::int32_t getAllShuxing(std::int32_t kind = 1) const;  // resistance
  std::int32_t getAllshanbi() const;
  std::int32_t getAllbaoji() const;
  std::int32_t getBaseAllPower(std::int32_t extra = 0) const;  // leaves out its goods
  std::int32_t getAllPowerDJ() const;                          // the power of its skills alone
  std::int32_t getAllFangyuDJ() const;

 private:
  struct Slot {
    double CharData::*item;
    std::string CharData::*key;
  };
  static const Slot EQUIP, WEAR, SHIPIN, TALENT, SKILL_1, SKILL_2;

  PackItemLib::Row wornIn(const Slot& slot) const;  // null for an empty slot or a missing piece
  template <class Value>
  Value worn(const Slot& slot, Value (PackItemData::*value)() const) const {
    const PackItemLib::Row row = wornIn(slot);
    return row ? ((*row).*value)() : 0;
  }
  double share(const Slot& slot, double ShopItemData::*factor) const;
  double elementExperience(std::int32_t kind) const;
  bool leads() const;

  double _age = UNKNOWN;
};

// Whose records "me", "friend" and "other" mean: the player's, those of whom he looks at, and those
// of his opponent. Null for any other word.
const MyGameData* householdOf(std::string_view owner);

// What all people of one look share.
struct CharModelData {
  std::int32_t id = 0, skin = 0;
  std::string title, resname;
  std::int32_t race = 0;
  // Who makes it stronger in attack, defence and health: groups "count,skin...,percent" with "|"
  // between them. Of a boss they are "x,percent".
  std::string skill1, skill2, skill3;
  std::int32_t qianli = 0;
  std::int32_t skill_1 = 0, skill_2 = 0, skill_3 = 0;
  std::int32_t boss = 0;
  std::string effect_res;
  std::int32_t warskill1 = 0;
  std::int32_t powerx = 0, fangyux = 0, shanbi = 0, baoji = 0;
  std::string skill_lib, next_skill;
  std::int32_t next_id = 0, qianli_value = 0, wuxing = 0;
  std::string kangxing;
  std::int32_t kangxing_1 = 0, kangxing_2 = 0, kangxing_3 = 0, kangxing_4 = 0;
  std::string bd_skill_icon, skill_lib_des;

  void setFromXml(platform::XmlElement element);
  bool isBoss() const { return boss == 1; }

  // In percent. Each asks about the household of `owner`, and `getSkillValue` about that of the
  // last one asked.
  double getPowerPer(std::string_view owner = "me");
  double getFangyuPer(std::string_view owner);
  double getHpPer(std::string_view owner);
  double getSkillValue(std::int32_t look, const std::vector<std::string>& groups) const;
  bool isHaveAll(std::int32_t kind) const;  // for the player who is being looked at

 private:
  std::string owner_;
};

// No document of these is built in, and nothing else fills it.
class CharDataLib : public core::Single<CharDataLib> {
 public:
  using Row = std::shared_ptr<CharModelData>;

  CharDataLib() : Single("Create StaticObjectList Faild!") {}

  void init(platform::XmlElement root);
  void freedata() { rows_.clear(); }
  void setItem(std::string id, Row row) {  // the first of an id stays
    rows_.try_emplace(std::move(id), std::move(row));
  }
  Row getItem(std::string_view id) const;  // null where there is none
  Row getChar(std::string_view id) const { return getItem(id); }

  // A missing row is told to the player.
  std::string id2res(double id) const;
  std::string id2name(double id) const;
  std::int32_t id2race(double id) const;
  std::string id2effect(double id) const;

 private:
  Row known(double id) const;

  std::map<std::string, Row, std::less<>> rows_;
};

struct WorkerAt {
  CharData chardata;
  double x = 0, y = 0;  // its place in the scene
};
inline constexpr core::ViewEvent<const WorkerAt&> SHOW_WORK_TIME{"show_work_time"};

}  // namespace model
