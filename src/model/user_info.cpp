#include "model/user_info.h"

#include <algorithm>
#include <array>
#include <utility>

#include "core/convert.h"

namespace model {
namespace {

std::shared_ptr<QVHdlistData> activity(const UserInfo::Activities& list, std::int32_t id) {
  const auto found = std::ranges::find(list, id, [](const auto& each) { return each->numberID; });
  return found == list.end() ? nullptr : *found;
}

std::string titles(const UserInfo& info, std::string_view between) {
  std::string line;
  for (const std::string* title :
       {&info.chenghao1, &info.chenghao2, &info.chenghao3, &info.chenghao4}) {
    if (title->empty()) continue;
    if (!line.empty()) line += between;
    line += "[" + *title + "]";
  }
  return line;
}

}  // namespace

void UserInfo::xflis(std::string text) {
  xflis_ = std::move(text);
  const auto parts = core::split(xflis_, ',');
  const auto bonus = [&](std::size_t place) {
    return place < parts.size() ? core::toInteger(parts[place]) / 50 : 0;
  };
  xfgetjiyuan = bonus(1);
  xfgetqiyun = bonus(3);
  xfgetwuxing = bonus(5);
  xfgethengxin = bonus(7);
}

std::string UserInfo::getChenghao() const {
  return titles(*this, "");
}

std::string UserInfo::getChenghaoEx() const {
  return titles(*this, "\n");
}

double UserInfo::getzhekou(std::string_view kind) const {
  constexpr std::pair<std::string_view, std::size_t> PLACES[] = {
      {"nanhua", 0}, {"zhuanzhuan", 3}, {"xilian", 5}};
  const auto place =
      std::ranges::find(PLACES, kind, &std::pair<std::string_view, std::size_t>::first);
  if (hd_info_zhekou.empty() || place == std::end(PLACES)) return 0;
  return place->second < hd_info_zhekou.size()
             ? core::toReal(std::string_view(hd_info_zhekou[place->second]))
             : UNKNOWN;
}

std::shared_ptr<QVHdlistData> UserInfo::getHdData(Integer id) const {
  return activity(hd_info_list, id);
}

std::shared_ptr<QVHdlistData> UserInfo::getHdKFData(Integer id) const {
  return activity(hd_info_kf_list, id);
}

void HostInfo::setData(const core::Fields& data) {
  hostid = data.integer("hostid");
  if (hostid == 0) return;
  type = data.text("type");
  coin = data.integer("coin");
  createdate = data.text("createdate");
  username = data.text("username");
  level = data.integer("level");
  headurl = data.text("headurl");
}

}  // namespace model
