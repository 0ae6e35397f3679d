/*
 * Reads the player's attributes from comma-separated lists in a server reply. Each key in `LISTS`
 * names a table of members, and take() writes the n-th part of the text into the n-th member.
 * resetAbt() runs this for the lists that the reply holds, shows the change in power and tells the
 * views. The order of the tables is therefore part of the protocol: a member inserted or moved
 * shifts the ones after it.
 */
#include <cmath>
#include <span>

#include "core/convert.h"
#include "core/events.h"
#include "core/language.h"
#include "model/columns.h"
#include "model/jdata.h"

namespace model {
namespace {

using Info = UserInfo;

// The server sends attributes without names: their places tell which they are.
constexpr Member<Info> ABT[] = {
    &Info::guanzhi_exp,
    &Info::guanzhi_attr,
    &Info::qixue_attr,
    &Info::qixue_hf_attr,
    &Info::fali_attr,
    &Info::fali_hf_attr,
    &Info::tongshuai_attr,
    &Info::wuli_attr,
    &Info::zhili_attr,
    &Info::meili_attr,
    &Info::zhengzhi_attr,
    &Info::mingzhong_attr,
    &Info::renxing_attr,
    &Info::sudu_attr,
    &Info::shanbi_attr,
    &Info::baoji_attr,
    &Info::wuxing,
    &Info::jiyuan,
    &Info::hengxin,
    &Info::qiyun,
    &Info::gongji_attr,
    &Info::fangyu_attr,
    &Info::gongji_moulve_attr,
    &Info::fangyu_moulve_attr,
    &Info::zhanli,
};
constexpr Member<Info> SQABT[] = {
    &Info::wuli_gongji_add_per, &Info::wuli_gongji_dec_per, &Info::moulve_add_per,
    &Info::moulve_dec_per,      &Info::qixue_add_value,     &Info::fali_add_per,
    &Info::coin_add_per,        &Info::exp_add_per,         &Info::gongji_add_per,
};
constexpr Member<Info> XYABT[] = {
    &Info::xy_shipo,         &Info::xy_zhenjing,   &Info::xy_tongshuai, &Info::xy_wuli,
    &Info::xy_zhili,         &Info::xy_zhengzhi,   &Info::xy_sudu,      &Info::xy_lianji,
    &Info::xy_lianji_bingfa, &Info::xy_buqu,       &Info::xy_mingzhong, &Info::xy_shanbi,
    &Info::xy_baoji,         &Info::xy_kang_baoji, &Info::xy_gongji_hp, &Info::xy_shenji,
    &Info::xy_shenji_bingfa, &Info::xy_shenyou,    &Info::xy_fantan,    &Info::xy_fantan_bingfa,
    &Info::feng_per,         &Info::kang_feng,     &Info::xy_zhenshe,   &Info::xy_dantiao,
    &Info::xy_gongji_bingfa,
};
constexpr Member<Info> AJABT[] = {
    &Info::aj_bubing_add,   &Info::aj_bubing_dec,   &Info::aj_qibing_add, &Info::aj_qibing_dec,
    &Info::aj_gongbing_add, &Info::aj_gongbing_dec, &Info::aj_qishu_add,  &Info::aj_qishu_dec,
    &Info::aj_yishu_add,    &Info::aj_yishu_dec,    &Info::aj_huo_add,    &Info::aj_huo_dec,
    &Info::aj_shui_add,     &Info::aj_shui_dec,     &Info::aj_du_add,     &Info::aj_du_dec,
};

// Ties a key of the reply to the members its values fill, in order.
struct List {
  std::string_view key;
  std::span<const Member<Info>> members;
  bool whole = false;  // no fractions, whatever the member could hold
};
const List LISTS[] = {{"abt", ABT}, {"sqabt", SQABT, true}, {"xyabt", XYABT}, {"ajabt", AJABT}};

void take(Info& info, const List& list, const std::vector<std::string_view>& parts) {
  // Runs over the members, not the parts: surplus values are ignored, and a list that is too short
  // still sets every member.
  for (std::size_t n = 0; n < list.members.size(); ++n) {
    const bool there = n < parts.size();
    const std::string_view part = there ? parts[n] : "";
    // A missing value turns a real member into `UNKNOWN`, so it can be told from a real 0. In a
    // `whole` list it is read as an integer from an empty text instead, and other kinds of member
    // get the empty text assigned.
    if (const auto* real = std::get_if<double Info::*>(&list.members[n]))
      info.*(*real) = list.whole ? core::toInteger(part)
                      : there    ? core::toReal(part)
                                 : Info::UNKNOWN;
    else
      std::visit([&](auto member) { columns::assign(info.*member, part); }, list.members[n]);
  }
}

void showPower(double before, double now) {
  // NaN is equal to nothing, so it would pass the first test and needs its own. A change from 1200
  // to 1350 shows " +150" as a gain, and the way back " -150" as a loss.
  if (now == before || std::isnan(now)) return;
  const bool grown = now > before;
  core::alertWindowQV(
      core::Language::L["qv_ac_132"] + (grown ? " +" : " -") + core::toText(std::abs(now - before)),
      grown ? core::ToastColour::Gain : core::ToastColour::Loss);
}

}  // namespace

void MyGameData::resetAbt(const core::Fields& reply, bool quiet) {
  for (const List& list : LISTS) {
    if (!reply.has(list.key)) continue;
    // The parts are views into this text, so it has to stay alive as long as they are used.
    const std::string text = reply.text(list.key);
    const auto parts = core::split(text, ',');
    // Saved now, because take() overwrites it.
    const double before = info.zhanli;
    take(info, list, parts);
    // The power is the last of the 25 members of `ABT`, so its part is number 24 counted from 0. A
    // shorter list doesn't carry it, and no message appears.
    if (!quiet && list.key == "abt" && parts.size() >= std::size(ABT))
      showPower(before, core::toReal(parts[std::size(ABT) - 1]));
    // Stands inside the loop: a reply with two of the lists sends this event twice.
    if (JData::getInstance().getMe().info.level >= 5) core::send(GET_NEW_WAR_EFFCT_DATA);
  }
  // Sent once for each reply, even if it held none of the lists.
  core::send(UPDATE_ME_ATTRIBUTE);
}

}  // namespace model
