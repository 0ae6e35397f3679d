#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/settings.h"
#include "core/single.h"

namespace core {

// What many screens read and write: which edition this is, where its servers are, what the player
// has set, and what is going on. A return to the login doesn't reset any of it.
struct PublicData : Single<PublicData> {
  // The settings name the channel and the edition where they differ from the built-in ones.
  explicit PublicData(const Settings& settings);

  std::string Loginplatform = "za3";  // the channel
  std::string sifuform = "yijie";     // the edition
  std::string Payplatform = "null";   // "test" switches to the test server
  std::string local_lang = "cn";
  double version_cur = 1011;
  std::int32_t is_have_sns_logo = 0;
  std::string packName;
  std::string SFIOSAPPID;
  std::string platform_token;  // what the last channel login gave
  std::string AnySDKUseInfo;
  std::string Loginplatform_zhiyu_ChannelId;
  std::string kemrioUid, kemriotime, kemriosign;

  // Where the requests go; all empty until PlatformUrlConfig.
  std::string regIP, loginIP, checkIP, serverIP, upateIP, zoneIP, noticeIP, forumIP;
  std::string msg_server_ip;
  std::int32_t msg_server_port = 9503;

  std::string game_ui = "cn_newui";
  std::string game_load_ui = "cn_preloadui";

  bool game_is_reload = false;    // the player has been back at the login
  bool loading_stop = false;      // the game is in the background
  bool loading_complete = false;  // the start-up packs are in
  bool stop_war = false;          // fights stand still
  bool isWar = false;             // a fight other than the idle one is shown
  bool isopenNoticeWin = false;
  std::string noticeinfo;
  std::vector<std::string> downloads;  // "link|key", from the announcement in `noticeinfo`
  std::int32_t shenhe_show_serverid = 0;
  bool server_open = true;
  std::map<std::string, std::string> server_name_ar;
  std::string footlist;
  bool yuekaDis = false;  // the server sells monthly and annual cards
  std::vector<std::string> setArr = std::vector<std::string>(7, "0");  // the idle fight's settings
  std::vector<std::string> setArrzhandou = setArr;                     // `setArr` at the entry
  std::int32_t wear_effect_speed = 50;
  static constexpr std::int32_t baby2man = 6;

  // Red marks on the main page's buttons, 0 or 1.
  std::int32_t isgwarr = 0, isjyscr = 0, istymjr = 0, issjtzr = 0, isziZhai = 0;

  using Places = std::vector<std::array<std::string, 2>>;
  Places home_pos, pickup_pos, KUANG_POS, YANGZHI_POS, FAMU_POS, YANJIU_POS, NONGTIAN_POS;
  // How many work in each building of the older town
  std::int32_t famu_count = 0, kuang_count = 0, nongtian_count = 0, yanjiu_count = 0,
               yangzhi_count = 0;
  void resetBuildCount() {
    famu_count = kuang_count = nongtian_count = yanjiu_count = yangzhi_count = 0;
  }
  // Who works at each of the six places of a building
  using Slots = std::array<std::int32_t, 6>;
  Slots FAMU_POS_INDEX{}, YANGZHI_POS_INDEX{}, KUANG_POS_INDEX{}, YANJIU_POS_INDEX{},
      NONGTIAN_POS_INDEX{};
  void resetPos() {
    for (Slots* slots : {&FAMU_POS_INDEX, &YANGZHI_POS_INDEX, &KUANG_POS_INDEX, &YANJIU_POS_INDEX,
                         &NONGTIAN_POS_INDEX})
      slots->fill(0);
  }

  void PlatformUrlConfig();  // sets the addresses from the codes of the channel and the edition
  const std::string& chatSalt() const { return settings_.chat_salt; }

 private:
  const Settings settings_;
};

}  // namespace core
