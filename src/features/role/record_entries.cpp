/*
 * Holds the tables behind the role data window and the rules that turn a record field into shown
 * text. A row ties a language key to a pointer to member, so it can be read against whichever
 * record is passed in; RecordSheet lays rows out in the order given here. The tables are filled
 * while the program starts, so the initialiser of another global must not read them.
 */
#include "features/role/record_entries.h"

#include <cmath>

#include "core/convert.h"

namespace role {

using Info = model::UserInfo;

double RecordEntry::value(const Info& info) const {
  // Integer and double members both come out as double, since std::visit needs one return type for
  // all alternatives; an int32 loses nothing by it.
  const double stored = std::visit([&](auto member) -> double { return info.*member; }, field);
  // A double not yet told is NaN, which would otherwise run on through the gains worked out from
  // it.
  return std::isnan(stored) ? 0 : stored;
}

std::string RecordEntry::text(const Info& info) const {
  // A cap takes the place of the unit and is read from the same record, so 3 pills of 15 give 3/15
  // with no unit after it.
  return core::toText(value(info)) + (cap ? "/" + std::to_string(info.*cap) : unit);
}

double Gain::of(double attribute) const {
  // Rounds up after adding the base: factor 0.25 and base 8 turn 21 into 13.25 and so 14. An
  // attribute of 0 gives the base alone.
  return std::ceil(attribute * factor + base);
}

// The numbers after a gain's key are its factor and base: with 9 and 150 an attribute of 20 yields
// 330. The sheet gives gains cells of fixed width in one row, so a fourth would need room there.
const std::vector<BasicAttribute> BASIC_ATTRIBUTES{
    {{"role_tongshua", &Info::tongshuai_attr},
     {{"role_shengming_jia", 9, 150}, {"role_mingzhong_jia", 0.25, 8}, {"role_sudu_jia", 0.1, 10}}},
    {{"role_wuli", &Info::wuli_attr}, {{"role_gongji_jia", 0.6, 10}, {"role_baoji_jia", 0.2, 10}}},
    {{"role_zhili", &Info::zhili_attr},
     {{"role_fagong_jia", 0.25, 12}, {"role_shanbi_jia", 0.25, 8}, {"role_falihuifu_jia", 0.1, 5}}},
    {{"role_zhengzhi", &Info::zhengzhi_attr},
     {{"role_renxing_jia", 0.2, 9}, {"role_wufang_jia", 1.25, 2}, {"role_fafang_jia", 0.65, 2}}},
};

// Each inner list is one line on the sheet. Up to three entries keep the usual columns, so
// role_shudu fills just the first; the four of role_jingxiuzizhi share the width in quarters.
const std::vector<RecordGroup> FIRST_PAGE{
    {"role_zhandoushuxing",
     {{{"role_qixue", &Info::qixue_attr},
       {"role_putonggongji", &Info::gongji_attr},
       {"role_putongfangyu", &Info::fangyu_attr}},
      {{"role_fali", &Info::fali_attr},
       {"role_bingfagongji", &Info::gongji_moulve_attr},
       {"role_bingfafangyu", &Info::fangyu_moulve_attr}},
      {{"role_qixuehuifu", &Info::qixue_hf_attr},
       {"role_mingzhong", &Info::mingzhong_attr},
       {"role_shanbi", &Info::shanbi_attr}},
      {{"role_falihuifu", &Info::fali_hf_attr},
       {"role_baoji", &Info::baoji_attr},
       {"role_renxing", &Info::renxing_attr}},
      {{"role_shudu", &Info::sudu_attr}}}},
    {"role_jingxiuzizhi",
     {{{"role_wuxing", &Info::wuxing},
       {"role_jiyuan", &Info::jiyuan},
       {"role_yizhi", &Info::hengxin},
       {"role_qiyun", &Info::qiyun}}}},
};

// The unit is set row by row, not worked out from the field: qixue_add_value has a percent sign,
// the aj_huo, aj_shui and aj_du rows have none. Pill rows pass an empty unit to reach the cap
// after it.
const std::vector<RecordGroup> SECOND_PAGE{
    {"role_shenqishuxing",
     {{{"role_pugongjiacheng", &Info::wuli_gongji_add_per, "%"},
       {"role_bingfajiacheng", &Info::moulve_add_per, "%"},
       {"role_gongjijiacheng", &Info::gongji_add_per, "%"}},
      {{"role_pugongjianmian", &Info::wuli_gongji_dec_per, "%"},
       {"role_bingfajianmian", &Info::moulve_dec_per, "%"},
       {"role_jinqianjiacheng", &Info::coin_add_per, "%"}},
      {{"role_qixuejiacheng", &Info::qixue_add_value, "%"},
       {"role_falijiacheng", &Info::fali_add_per, "%"},
       {"role_jingyanjiacheng", &Info::exp_add_per, "%"}}}},
    {"role_xiyoushuxing",
     {{{"role_tongshuaqianghua", &Info::xy_tongshuai, "%"},
       {"role_wuliqianghua", &Info::xy_wuli, "%"},
       {"role_zhiliqianghua", &Info::xy_zhili, "%"}},
      {{"role_zhengzhiqianghua", &Info::xy_zhengzhi, "%"},
       {"role_bingfaqianghua", &Info::xy_gongji_bingfa, "%"},
       {"role_sudujiacheng", &Info::xy_sudu, "%"}},
      {{"role_mingzhonglv", &Info::xy_mingzhong, "%"},
       {"role_shanbilv", &Info::xy_shanbi, "%"},
       {"role_lianjilv", &Info::xy_lianji, "%"}},
      {{"role_baojilv", &Info::xy_baoji, "%"},
       {"role_kangbaolv", &Info::xy_kang_baoji, "%"},
       {"role_xixuelv", &Info::xy_gongji_hp, "%"}},
      {{"role_buqulv", &Info::xy_buqu, "%"},
       {"role_zhenjinglv", &Info::xy_zhenjing, "%"},
       {"role_zhensheshuxing", &Info::xy_zhenshe, "%"}},
      {{"role_fenyinchenggonglv", &Info::feng_per, "%"},
       {"role_fengyindikang", &Info::kang_feng, "%"},
       {"role_fanzhenjiaqiang", &Info::xy_fantan, "%"}}}},
    {"role_anjingshuxing",
     {{{"role_bubingjiacheng", &Info::aj_bubing_add, "%"},
       {"role_qibingjiacheng", &Info::aj_qibing_add, "%"},
       {"role_gongbingjiacheng", &Info::aj_gongbing_add, "%"}},
      {{"role_bubingjianmian", &Info::aj_bubing_dec, "%"},
       {"role_qibingjianmian", &Info::aj_qibing_dec, "%"},
       {"role_gongbingjianmian", &Info::aj_gongbing_dec, "%"}},
      {{"role_qishujiacheng", &Info::aj_qishu_add, "%"},
       {"role_yishujiacheng", &Info::aj_yishu_add, "%"}},
      {{"role_qishujianmian", &Info::aj_qishu_dec, "%"},
       {"role_yishujiamian", &Info::aj_yishu_dec, "%"}},
      {{"role_huojingtong", &Info::aj_huo_add},
       {"role_shuijingtong", &Info::aj_shui_add},
       {"role_dujingtong", &Info::aj_du_add}},
      {{"role_huokangxing", &Info::aj_huo_dec},
       {"role_shuikangxing", &Info::aj_shui_dec},
       {"role_dukangxing", &Info::aj_du_dec}}}},
    {"role_danyaoshiyong",
     {{{"role_zizhidan", &Info::dan_zizhi, "", &Info::dan_zizhi_max},
       {"role_huangudan", &Info::dan_huangu, "", &Info::dan_huangu_max},
       {"role_dabuwan", &Info::dan_dabuwan, "", &Info::dan_dabuwan_max}},
      {{"role_huntianwan", &Info::dan_huntianwan, "", &Info::dan_huntianwan_max},
       {"role_yijindan", &Info::dan_yijin, "", &Info::dan_yijin_max}}}},
};

}  // namespace role
