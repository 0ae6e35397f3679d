#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "model/property_list.h"
#include "model/tables.h"

namespace model {

// A tactic at one of its levels. The id's last two digits are the level; the record that ends in 00
// stands for the tactic as a whole.
struct WarSkillRow {
  double id = 0;
  double consume_prop = 0;  // the book that teaches it, or 0
  double level = 0;
  double probability = 0, hit_rate = 0;
  std::string icon;
  double consumption = 0;  // mana
  std::int32_t type = 0, type1 = 0, player_type = 0;
  double proficiency = 0;  // needed for the next level
  std::string effect1;
  std::int32_t number = 0;
  std::string effect2, effect3;
  double next_skill = 0;  // the next level's id, or 0
  double money = 0;       // silver that the next level costs
  std::int32_t dametype = 0;
  std::string name;                // with "LV." and the level at its end
  std::string skill_group_effect;  // ids of combinations
  std::int32_t study_lv = 0;
  std::string study_ask;  // wuxing, jiyuan, hengxin and qiyun that it takes to learn it
  std::int32_t category = 0;
  std::string needPack;  // "item,count" that level 10 takes
  std::string introduction;

  void setXmlData(const PropertyRow& row);
};

struct WarSkillDataQV : WarSkillRow {
  // What a player has of it. Replies write this into the tables' own records.
  std::int32_t SeverId = 0;  // the server's id; 0: not learned
  std::int32_t shuliandu = 0;
  std::int32_t place = 0;  // where it is set, or 0
  std::int32_t curId = 0;  // on the record ending in 00: the player's level of it, or 0

  void clone(const WarSkillRow& row) { WarSkillRow::operator=(row); }
};

// What two tactics do together.
struct WarSkillCompDataQV {
  double id = 0;
  double skill_id = 0;  // the other tactic that the combination needs
  std::string text, effect;

  void setXmlData(const PropertyRow& row);
};

class WarSkillLibQV : public core::Single<WarSkillLibQV> {
 public:
  using Skill = std::shared_ptr<WarSkillDataQV>;
  using Skills = std::map<std::int32_t, Skill>;

  Skills list;     // with the own player's state
  Skills xmllist;  // as the document has them
  std::vector<std::shared_ptr<const WarSkillCompDataQV>> complist;
  std::vector<std::int32_t> hasLeanList;  // tactics as they were learned, some more than once

  void setData(platform::XmlElement root);
  void setCompData(platform::XmlElement root);
  void freedata();

  // Null where there is none.
  Skill getById(double id) const;
  Skill getXMLData(double id) const;
  Skill cloneById(std::int32_t id) const;
  std::shared_ptr<const WarSkillCompDataQV> getCompById(std::int32_t id) const;

  // The tactics of the player who is being looked at, made when first asked for.
  void initFriendList() { friends_.clear(); }
  Skill getFriendById(double id);  // throws where there is no such tactic

  void AddHasLeanList(std::int32_t id) { hasLeanList.push_back(id); }
  static bool checkSkillType(std::string_view id, std::int32_t kind);
  static std::int32_t getCurSkillLv(double id);

  std::vector<std::string> getPlayerSkillList1() const;  // these go with the player's own portrait
  std::vector<std::string> getPlayerSkillList2() const;
  std::vector<std::string> getPlayerSkillList3() const;
  std::vector<std::string> getPlayerSkillList4() const;

  // "what it takes&&what is missing&&1 or 0", with marks for the text converter.
  std::string canLearnSkill(double id) const;
  std::string getHaveSkill(double id) const;
  bool zhanfacheck(std::string_view kind, double id) const;

 private:
  Skills friends_;
};

void registerWarSkillTables(Tables& tables);

}  // namespace model
