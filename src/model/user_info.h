#pragma once

#include <array>
#include <cstdint>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/fields.h"
#include "model/notice_list.h"

namespace model {

// An activity that runs for some days.
struct QVHdlistData {
  std::int32_t numberID = 0;
  std::string name{};
  std::int32_t index = 0;  // its place among the others
  double starttime = 0, endtime = 0;
  std::string dis{}, titledis{};
};

// Everything that is known of a role outside its bag and its generals. Replies and screens write
// the fields; whoever changes a counter that the status bars show sends HEADCOUNT_CHANGED.
struct UserInfo {
  using Integer = std::int32_t;
  using Activities = std::vector<std::shared_ptr<QVHdlistData>>;
  static constexpr double UNKNOWN = std::numeric_limits<double>::quiet_NaN();

  UserInfo() = default;
  UserInfo(UserInfo&&) = default;  // never a copy: what a screen wrote into it would be lost
  UserInfo& operator=(UserInfo&&) = default;

  // Who it is
  std::string headUrl;  // the portrait's number
  std::string myName;
  Integer charCount = 0, charMax = 6;
  std::string sid = "0";
  std::string cjTime = "0";
  Integer newcharmax = 20;
  std::string createdata;
  double createtime = UNKNOWN;
  Integer level = 0;

  // Currencies, progress, nation and titles
  double coin = 0;   // silver
  double money = 0;  // gold
  double shengwang = 0;
  double exp = 0, expMax = 0;
  Integer vip = 0;
  double vipexp = 0;
  double yueli = 0, yuelimax = 0;
  Integer zhenying = 0;       // the nation, 1 to 3, or 0
  double ronglian = UNKNOWN;  // smelting points
  Integer zhanli = 0;         // fighting power
  std::string chenghao1, chenghao2, chenghao3, chenghao4;
  Integer serverlv = 0;
  double rongyu = 0;  // honour

  // Attributes
  double tongshuai_attr = UNKNOWN, wuli_attr = UNKNOWN;
  Integer zhili_attr = 0, meili_attr = 0, zhengzhi_attr = 0;
  double qixue_attr = UNKNOWN;  // hit points
  Integer qixue_hf_attr = 0;
  double fali_attr = UNKNOWN;  // mana
  Integer fali_hf_attr = 0;
  Integer gongji_attr = 0, fangyu_attr = 0;
  Integer gongji_moulve_attr = 0, fangyu_moulve_attr = 0;
  Integer mingzhong_attr = 0, baoji_attr = 0, sudu_attr = 0, shanbi_attr = 0, renxing_attr = 0;

  // Bonuses in percent
  double wuli_gongji_add_per = UNKNOWN, wuli_gongji_dec_per = UNKNOWN;
  double moulve_add_per = UNKNOWN, moulve_dec_per = UNKNOWN;
  Integer qixue_add_value = 0;
  double exp_add_per = UNKNOWN, coin_add_per = UNKNOWN;
  double fali_add_per = UNKNOWN, gongji_add_per = UNKNOWN;

  // Aptitudes, and what talent points add to them
  Integer wuxing = 0, jiyuan = 0, hengxin = 0, qiyun = 0;
  Integer xfgetwuxing = 0, xfgetjiyuan = 0, xfgethengxin = 0, xfgetqiyun = 0;
  const std::string& xflis() const { return xflis_; }  // pairs of a talent and its points
  void xflis(std::string text);
  Integer xfleft = 0;

  // Pills that were taken, and how many may be
  Integer dan_zizhi = 0, dan_yijin = 0, dan_huangu = 0, dan_dabuwan = 0, dan_huntianwan = 0;
  Integer dan_zizhi_max = 15;
  Integer dan_yijin_max = 5, dan_huangu_max = 5, dan_dabuwan_max = 5, dan_huntianwan_max = 5;

  // Special attributes, in percent
  double feng_per = UNKNOWN, kang_feng = UNKNOWN;
  double xy_tongshuai = UNKNOWN, xy_wuli = UNKNOWN, xy_zhili = UNKNOWN, xy_zhengzhi = UNKNOWN;
  double xy_sudu = UNKNOWN;
  double xy_buqu = UNKNOWN;
  double xy_zhenjing = UNKNOWN;
  double xy_mingzhong = UNKNOWN;
  double xy_shanbi = UNKNOWN;
  double xy_baoji = UNKNOWN, xy_kang_baoji = UNKNOWN;
  double xy_lianji = UNKNOWN;
  double xy_gongji_hp = UNKNOWN;
  double xy_zhenshe = UNKNOWN;
  double xy_fantan = UNKNOWN;
  double xy_gongji_bingfa = UNKNOWN, xy_fantan_bingfa = UNKNOWN;
  double xy_shipo = UNKNOWN, xy_dantiao = UNKNOWN;
  double xy_shenji = UNKNOWN, xy_shenji_bingfa = UNKNOWN, xy_lianji_bingfa = UNKNOWN;
  double xy_shenyou = UNKNOWN;

  // Damage that is added and taken off, by troop (percent) and by element
  double aj_bubing_add = UNKNOWN, aj_bubing_dec = UNKNOWN;
  double aj_qibing_add = UNKNOWN, aj_qibing_dec = UNKNOWN;
  double aj_gongbing_add = UNKNOWN, aj_gongbing_dec = UNKNOWN;
  double aj_qishu_add = UNKNOWN, aj_qishu_dec = UNKNOWN;
  double aj_yishu_add = UNKNOWN, aj_yishu_dec = UNKNOWN;
  double aj_huo_add = UNKNOWN, aj_huo_dec = UNKNOWN;
  double aj_shui_add = UNKNOWN, aj_shui_dec = UNKNOWN;
  double aj_du_add = UNKNOWN, aj_du_dec = UNKNOWN;

  std::string setting_item;
  Integer setting_msg = 0;
  double setting_zhanli = UNKNOWN;
  Integer setting_music1 = 0, setting_music2 = 0;

  // Campaign
  Integer curfbid = 0;  // the stage of the idle fight
  Integer fubenid = 0;  // the next stage to clear
  double failtime = 0;  // when the last boss fight was lost
  Integer bosst = 0;    // 2: lost, and the boss rests
  Integer winc = 0, buyc = 0;
  Integer stageid = 0;

  // Office, meridians and true qi
  double guanzhi_exp = UNKNOWN;
  std::string guanzhi_attr;
  double jingmai_1 = 0, jingmai_2 = 0, jingmai_3 = 0, jingmai_4 = 0;
  double jingmai_1_exp = 0, jingmai_2_exp = 0, jingmai_3_exp = 0, jingmai_4_exp = 0;
  double jingmai_1_maxexp = 0, jingmai_2_maxexp = 0, jingmai_3_maxexp = 0, jingmai_4_maxexp = 0;
  double jingmai_1_pinjie = 0, jingmai_2_pinjie = 0, jingmai_3_pinjie = 0, jingmai_4_pinjie = 0;
  Integer zhenqi_value = 0;
  double zhenqi_max = 0;

  // Tactic combinations, by kind
  std::string zhanfa_value, jilve_value, qimou_value, tianshu_value, teji_value;
  std::string zhanfa_cur_value, moulve_cur_value;

  // Ladders: challenges bought and used today
  Integer gerenbuyc = 0, gerendekc = 0;
  Integer menpaibuyc = 0, menpaidekc = 0;
  Integer zuduibuyc = 0, zuduidekc = 0;

  // Guild. The JSON members are kept as the server sent them, and are changed in place; null while
  // unknown.
  Integer clanid = 0;
  std::string clanname;
  Integer clanleve = 0, clanpost = 0;  // the guild's level, and the player's rank: 4 leads it
  platform::Json claninfo;
  platform::Json clanplayers_post, clanplayers;
  Integer clan_qiandao = 0, clan_juan_num = 0;
  platform::Json clan_list;
  Integer clan_pos3_num = 0, clan_pos2_num = 0;
  Integer clan_my_gongxian = 0;

  // Team, friends and bag
  Integer zhanqi = 0;
  std::string szsids;
  Integer szcount = 0, zuduicount = 0;
  Integer friend_max = 0, firend_love = 0;
  Integer pack_max = 50, pack_add_num = 0;
  Integer fbteamwinc = 0, fbteambuyc = 0;

  // Sign-in, idle settings and gifts
  Integer signcount = 0, daysign = 0;
  std::string gjset = "0,0,0,0,0,0";
  std::string getgiftlevel;              // the levels whose gift was taken
  std::optional<core::Fields> _hd_data;  // the daily gift, while there is one
  Integer daypaynum = 0;                 // how often the daily gift was taken today

  // Recharges, as the server counts them
  std::string payindex, doubleindex;  // ids of recharge tiers, "1,4"; `payindex` has those bought
  double vipcard1 = 0, vipcard2 = 0;  // when the monthly and the annual card end, or 0
  // The double rebates, each "tier,state". Tiers count from 1; state 1 is claimable, 2 claimed.
  platform::Json isPayGetItem = platform::Json::array();

  // Left over from the older town
  double shiwu = UNKNOWN, mutou = UNKNOWN;  // food and wood
  Integer gold = 0, point = 0;
  double leaderid = 0;

  // Messages, null until there are some
  double msgtimeline = 0;
  Integer havemsg = 0;
  platform::Json labamsg;
  platform::Json gmmsg, gamemsg, friendmsg, topmsg;
  platform::Json newgmmsg, newgamemsg, newfriendmsg;
  NoticeList newwordMsg, newtopMsg;  // for the two tickers

  // Action points and login
  double pickupcount = UNKNOWN, pickupdatetime = UNKNOWN, pickupmax = UNKNOWN;
  std::vector<std::string> csgmall;
  std::vector<core::Fields> logingift;
  Integer loginfirst = 0;
  bool isFirst = false;  // a new role, without a name yet

  Integer warmax = 0, warcount = 0;
  std::string landtype, illman;
  Integer bonus = 0, hintMakeId = 0;
  Integer pvpwarid = 0, pvpteamid = 0, pvpwarstatus = 0, pvp1 = 0;
  Integer mylevel = 0, mypvp = 0;
  bool is17Hint = false, is25Hint = false;
  std::string leaderRanking = "100";
  double leaderCdTime = 0;
  Integer leaderwinnum = 0;
  double leaderhavetime = 0, leadergettime = 0;
  double leadercurrcount = UNKNOWN, leadercurrmax = UNKNOWN;
  std::string shenfRanking;
  double shenfCdTime = UNKNOWN;
  Integer shenfwinnum = 0;
  double shenfhavetime = UNKNOWN, shenfgettime = UNKNOWN;
  double shenfcurrcount = UNKNOWN, shenfcurrmax = UNKNOWN;
  std::string shangjinRanking;
  double shangjinhavetime = UNKNOWN;
  std::string shenqinglist;
  double reward = 0;
  Integer daymaxyaoji = 3, daymaxpengren = 3;
  Integer daycuryaoji = 0, daycurpengren = 0;
  Integer baozangid = 0, baozangstep = 0;
  std::string viphuikui;
  Integer mxcurrstateid = 0;
  double chakela_value = UNKNOWN, tongling_exp = UNKNOWN;
  Integer maxstateid = 0;
  Integer zhiyin_zhaomuka = 0;
  Integer sw = 0;  // prestige
  Integer jyfbid = 0, jystageid = 0;
  std::string resetnum = "0,0,0,0,0,0";
  std::string jystate;
  bool isjinengup = false;  // some tactic can be raised
  Integer kswarc = 0;       // quick battles used today

  // Mines and the idle fight
  Integer kuangIsOpenNum = 0;  // mines up to 5 levels above this are open; 0: none yet
  double wakuangHas = 0, wakuangCurHas = 0;  // seconds to dig: granted and left
  double wakuangstar = 0;                    // when the running dig began, or 0
  double wakuangbuy = 0;
  Integer wakuangqd = 0;
  double onceTime = 0, onceCoin = 0, onceLilian = 0, onceExp = 0;  // what an idle fight brings
  Integer wjOpenNum = 4;
  bool hasBossInfo = false;
  Integer kuangWarBoss = 0;
  bool kuangCanWa = false;
  Integer sxfb = 0;  // the last campaign stage that the server has open
  Integer sxzd = 0;  // the first team dungeon that the server hasn't opened

  // Activities, wheel and marks
  Integer ishyzp = 0, isslc = 0;
  Integer zpnum = 0;
  bool is_new_email = false;
  Integer gemres = 0;
  platform::Json chm = platform::Json::array();
  Integer notexp = 70;
  double ty_grain = UNKNOWN, ty_gredit = UNKNOWN;  // grain and merit in the nation war
  Integer ty_city = 0, ty_cqid = 0, ty_cqnum = 0;
  double ty_cqtime = UNKNOWN;
  Integer ty_cj_wujiang = 0, ty_cj_wujiang_type = 0, ty_cj_time_type = 0;
  double ty_cj_time = UNKNOWN;
  Integer ty_cj_type = 0;
  Integer order_level = 0, order_coin = 0, order_zdl = 0;  // 1: shows in that ranking
  double xiulian_lasttime = 0, xiulian_num = 0;
  std::vector<core::Fields> noticeqv_msg;
  bool noticeqv_have = false;
  Activities hd_info_list;
  std::vector<std::string> hd_info_zhekou;
  Activities hd_info_kf_list;  // activities of a server that has just opened
  Integer is7Hint = 0;
  Integer vipdgf = 0;
  Integer hasZPNum = 0;
  Integer isvideoHint = 0;
  Integer isdouble = 0;
  double xltime = 0;
  Integer xltimetype = 0;
  bool lixianFist = false;  // the offline earnings were asked for
  double QDBoosNum = 0;
  Integer shOpen = 0;
  Integer minelv = 0;
  Integer pespect = 0;
  bool pack2_is_update = true;
  bool fanChenmiBool = false;  // the time to play is limited
  bool FistrfanChenmiBool = true;
  Integer getVipFw = 0, VipFwNotDis = 0;

  // Wings
  platform::Json zbWings = platform::Json::array();
  Integer zbWings_cur_on = 0;  // the server's id of the worn wing; of another player, the table's

  // Domain ladder
  Integer jingshan_shengyu_cishu = 0, jingshan_buyc_cishu = 0, jingshan_usec_cishu = 0;
  Integer jingshan_buymoney = 0;

  // Cultivation hall: the levels of eight gates and their resonance, with what each adds
  Integer openlv = 0;
  std::string open_abt;
  Integer hughlv = 0;
  std::string hugh_abt;
  Integer livinglv = 0;
  std::string living_abt;
  Integer injurylv = 0;
  std::string injury_abt;
  Integer dulv = 0;
  std::string du_abt;
  Integer viewlv = 0;
  std::string view_abt;
  Integer surprisedlv = 0;
  std::string surprised_abt;
  Integer dielv = 0;
  std::string die_abt;
  Integer stagelv = 0;
  std::string stage_abt;

  Integer bOsa = 0, osaSign = 0, osaSignCount = 0;

  // Deployment, of lieutenants and then of advisers: how many may go, and who does ("601,602")
  std::array<Integer, 2> wjopos{};
  std::array<std::string, 2> wjpos;

  // Counters by name ("coin", "money", "exp" ...). COUNTERS in user_info.cpp lists which operations
  // each allows; any other changes nothing. Adding and decreasing drop an amount's fraction, and
  // take not-a-number as 0.
  void countAdd(std::string_view kind, double amount, bool toast = true);
  void countDecrease(std::string_view kind, double amount);
  void countSet(std::string_view kind, double to);

  std::string getChenghao() const;    // "[...][...]"
  std::string getChenghaoEx() const;  // one title a line
  double getzhekou(std::string_view kind = "") const;
  std::shared_ptr<QVHdlistData> getHdData(Integer id) const;
  std::shared_ptr<QVHdlistData> getHdKFData(Integer id) const;

  bool isMentor() const { return level >= 50; }
  bool isCharMax(Integer more) const { return charMax + more > 20; }
  bool canNewBaby() const { return charCount != charMax; }

 private:
  std::string xflis_;
};

// Where the role lived in the older town.
struct HostInfo {
  std::int32_t hostid = 0;
  std::string type;
  std::int32_t coin = 0;
  std::string createdate, username;
  std::int32_t level = 0;
  std::string headurl;

  void reset() { *this = {}; }
  void setData(const core::Fields& data);  // an "hostid" of 0 changes nothing else
};

}  // namespace model
