#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/fields.h"
#include "core/view_control.h"

namespace model {

// The game was once about a town and a household. Its records still come with the player who is
// being looked at; no screen of today shows them.
struct CharData {
  double id = 0;
  std::int32_t xmlid = 1;
  std::string name;
  std::string sex;  // "boy" or "girl"
  double face = 0, skin = 0;

  // What it wears and knows: items, and their keys in the older bag
  double equipid = 0, wear = 0, shipin1 = 0, tianfu = 0, zhaoshi1 = 0, zhaoshi2 = 0;
  std::string equipkey, wearkey, shipin1key, tianfukey, zhaoshi1key, zhaoshi2key;

  std::int32_t warpos = 0;
  double age = 0, agemax = 0;
  double power = 0, fangyu = 0, hp = 0;
  double qianli = 0, xuncount = 0, xunlimit = 0;
  double childtime = 0, borntime = 0, lasttime = 0, uptime = 0;
  bool isleader = false, isgodead = false;
  std::int32_t dotype = 0;  // hungry, ill, tired, at work or in training
  double hecheng_num = 0, hecheng_exp = 0;

  // Potential points: all of them, what is left, and what they went into
  double qianlisumpoint = 0, qianlishengyupoint = 0;
  std::int32_t qianli_gongji = 0, qianli_fangyu = 0, qianli_shanbi = 0;
  std::int32_t qianli_vip_gongji = 0, qianli_vip_fangyu = 0, qianli_vip_shanbi = 0;

  double shuxing_exp1 = 0, shuxing_exp2 = 0, shuxing_exp3 = 0, shuxing_exp4 = 0, shuxing_exp5 = 0;
  std::int32_t xingji = 0;
  double xingji_exp = 0;
  std::int32_t cur_use_skill_id = 0;
  double xx_start = 0;

  // Its work
  static constexpr std::string_view ACTION_NONGTIAN = "ActionNongtian", ACTION_FAMU = "ActionFamu",
                                    ACTION_KUANG = "ActionKuang", ACTION_YANJIU = "ActionYanjiu",
                                    ACTION_YANGZHI = "ActionYangzhi";
  std::string action, landtype;  // what it does, and on which kind of plot
  double actiontime = 0;         // seconds left
  std::int32_t landcount = 0;    // what the plot yields

  void setData(const core::Fields& row);
};

struct WorkerAt {
  CharData chardata;
  double x = 0, y = 0;  // in the scene
};
inline constexpr core::ViewEvent<const WorkerAt&> SHOW_WORK_TIME{"show_work_time"};

struct MapData {
  std::int32_t bgid = 0;  // the picture behind the town
};

struct PackItemData {
  std::string itemkey;
  std::int32_t started = 0;  // 1: in use; such a row is put at the front of the list
};

class PackItemLib {
 public:
  using Row = std::shared_ptr<PackItemData>;

  std::vector<Row> list;

  void addItem(Row row);
  Row findBykey(std::string_view key) const;
  void deleteByKey(std::string_view key);
};

}  // namespace model
