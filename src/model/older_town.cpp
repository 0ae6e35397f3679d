/*
 * Copies a server row into a character and keeps the bag's item rows in order. CharacterData's
 * named columns are copied by the shared fill helper, and setData then corrects or derives the
 * fields that a plain copy cannot give. The bag is a list of shared rows: addItem chooses the end
 * at which a row goes in, and deleteByKey relies on findBykey to choose the row that leaves.
 */
#include "model/older_town.h"

#include "model/columns.h"
#include "model/records.h"

namespace model {
namespace {

// The rows are applied from top to bottom, so the "borntime" default for lasttime has to stay
// above the "lasttime" row that overrides it.
constexpr Column<CharData> CHARACTER[] = {
    {"cid", &CharData::id},
    {"xmlid", &CharData::xmlid},
    {"cname", &CharData::name},
    {"face", &CharData::face},
    {"skin", &CharData::skin},
    {"equipid", &CharData::equipid},
    {"equipkey", &CharData::equipkey},
    {"wear", &CharData::wear},
    {"wearkey", &CharData::wearkey},
    {"shipin1", &CharData::shipin1},
    {"shipin1key", &CharData::shipin1key},
    {"tianfu", &CharData::tianfu},
    {"tianfukey", &CharData::tianfukey},
    {"zhaoshi1", &CharData::zhaoshi1},
    {"zhaoshi1key", &CharData::zhaoshi1key},
    {"zhaoshi2", &CharData::zhaoshi2},
    {"zhaoshi2key", &CharData::zhaoshi2key},
    {"warpos", &CharData::warpos},
    {"age", &CharData::age},
    {"agemax", &CharData::agemax},
    {"power", &CharData::power},
    {"fangyu", &CharData::fangyu},
    {"hp", &CharData::hp},
    {"qianli", &CharData::qianli},
    {"xuncount", &CharData::xuncount},
    {"xunlimit", &CharData::xunlimit},
    {"borntime", &CharData::borntime},
    {"borntime", &CharData::lasttime},  // the default, if "lasttime" is missing
    {"lasttime", &CharData::lasttime},
    {"uptime", &CharData::uptime},
    {"xx_start", &CharData::xx_start},
    {"hc", &CharData::hecheng_num},
    {"hc_exp", &CharData::hecheng_exp},
    {"qianli2", &CharData::qianlisumpoint},
    {"gongji_ql", &CharData::qianli_gongji},
    {"fangyu_ql", &CharData::qianli_fangyu},
    {"shanbi_ql", &CharData::qianli_shanbi},
    {"vip_gongji_ql", &CharData::qianli_vip_gongji},
    {"vip_fangyu_ql", &CharData::qianli_vip_fangyu},
    {"vip_shanbi_ql", &CharData::qianli_vip_shanbi},
    {"feng", &CharData::shuxing_exp1},
    {"lei", &CharData::shuxing_exp2},
    {"tu", &CharData::shuxing_exp3},
    {"shui", &CharData::shuxing_exp4},
    {"huo", &CharData::shuxing_exp5},
    {"xing", &CharData::xingji},
    {"xing_exp", &CharData::xingji_exp},
    {"jineng", &CharData::cur_use_skill_id},
};

}  // namespace

// The corrections follow fill because they read the values that it has just stored.
void CharData::setData(const core::Fields& row) {
  fill(*this, CHARACTER, row);
  sex = row.integer("sex") == 0 ? "boy" : "girl";
  if (xmlid < 1) xmlid = 1;
  if (age == 0) age = 1;
  // Points still free to spend, which may come out negative. With a sum of 100, ordinary shares of
  // 20, 10 and 5 and vip shares of 3, 2 and 0, 60 remain.
  qianlishengyupoint = qianlisumpoint - qianli_gongji - qianli_fangyu - qianli_shanbi -
                       qianli_vip_gongji - qianli_vip_fangyu - qianli_vip_shanbi;
}

// A started row goes to the front, so of several the one added last comes first; other rows keep
// their order of arrival. The row is dereferenced and must not be null.
void PackItemLib::addItem(Row row) {
  list.insert(row->started == 1 ? list.begin() : list.end(), std::move(row));
}

// An empty key and "0" count as no item, so they find nothing even if a row carries such a key.
PackItemLib::Row PackItemLib::findBykey(std::string_view key) const {
  if (key.empty() || key == "0") return nullptr;
  return findRecord(list, [&](const PackItemData& row) { return row.itemkey == key; });
}

// Removes by pointer, not by key, so another row with an equal key stays.
void PackItemLib::deleteByKey(std::string_view key) {
  std::erase(list, findBykey(key));
}

}  // namespace model
