/*
 * Checks the commands about generals without a window: what each sends, and what its reply changes
 * in the generals, the pack, the gear and the hero's info. Each test calls the sending function,
 * hands in a reply and reads the commands, toasts and events that came of it.
 */
#include "fixture.h"

namespace {

using GeneralsCommandsTest = GeneralsFixture;
using namespace generals;

TEST_F(GeneralsCommandsTest, EachCommandHasItsKeysInItsOrder) {
  ui_wj_sz_net(1);
  ui_wj_xz_net(1);
  ui_wj_lf_net(1);
  ui_wj_addplace_net();
  ui_wj_sx(1, 0);
  ui_wj_jj_net(1);
  ui_wj_smriti(1, 2);
  WjShowGXZ(1, 5, 2);
  WjLeanTj(1, 70007);
  WjLeveUpTj(1, 7);
  ui_wj_zb_wear_new(9, 3, "1");
  ui_wj_zb_off_net(9, 3, "1");
  ui_bgxl_net(2, 20211);
  EXPECT_EQ(commands(),
            "wj_sz&id=1 wj_xz&id=1 wj_lf&id=1 wj_addplace wj_sx&id=1&t=0 wj_jj&id=1 "
            "wj_smriti&id=1&needid=2 s_wj_mertok&wjid=1&count=5&isuse=2 "
            "s_wjstu_xuexi&wjid=1&itemid=70007 s_wjstu_uplv&wjid=1&stuid=7 "
            "wj_zb_wear&id=9&place=3&wj_id=1 wj_zb_off&wj_id=1&zbid=9&place=3 "
            "bgxl&t=2&itemid=20211 ");
}

TEST_F(GeneralsCommandsTest, ARefusalHasItsToastOrItsEvent) {
  const struct {
    std::function<void()> send;
    int ret;
    std::string heard;
  } cases[] = {
      {[] { ui_wj_sz_net(1); }, 4028, "8 没有空位，请先将上阵部将休息|"},
      {[] { ui_wj_sz_net(1); }, 4029, told("wj_shangzhenerror1")},
      {[] { ui_wj_lf_net(1); }, 3, told("qv_ac_102")},
      {[] { ui_wj_xz_net(1); }, 1, "UI_wj_xz "},
      {[] { ui_wj_sx(1, 0); }, 5, told("qv_ac_2")},
      {[] { ui_wj_sx(1, 0); }, 1, "UI_Wj_sx "},
      {[] { ui_wj_jj_net(1); }, 1, ""},
      {[] { ui_wj_smriti(1, 2); }, 1, "UI_Wj_chuancheng "},
      {[] { ui_bgxl_net(2, 20211); }, 4, "2 银币不足|"},
  };
  for (const auto& [send, ret, heard] : cases) {
    // Reading the commands for the trace also empties them, so each case is labelled with its own
    // command alone.
    send();
    SCOPED_TRACE(commands());
    answer("{\"ret\":" + std::to_string(ret) + "}");
    // Toasts and events are joined into one text, so a case also fails if a refusal is heard in
    // both ways. An empty text means that it must pass in silence.
    EXPECT_EQ(
        toasts() + sentOf({"UI_wj_sz", "UI_wj_xz", "UI_Wj_sx", "UI_wj_jj", "UI_Wj_chuancheng"}),
        heard);
  }
}

TEST_F(GeneralsCommandsTest, AStarGoesToTheGeneralWhoAskedAndPowerOnlyChangesIfItIsTold) {
  const General asked = recruit(1, 22021, R"({"xing":1,"tongs":98,"pol":190,"lucky":7})");
  const General other = recruit(2, 11011);
  me.buySetPack(51030, 1);
  me.buySetPack(50002, 3);
  info.zhanli = 500;
  ui_wj_sx(1, 1);
  // Another general is chosen before the reply comes. The star must still go to the one named in
  // the command.
  strengthen(other);
  answer(R"({"ret":0,"is":"true","currluck":0,"xing":2,"needitems":"51030,1,50002,1",
             "add_tongs":5,"add_pol":8})");
  // The gains are added, 98 + 5 and 190 + 8, while star and luck are replaced. Power stays at 500
  // because the reply has no zdl.
  EXPECT_EQ(std::tie(asked->xing, asked->lucky, asked->tongs, asked->pol, other->xing, info.zhanli),
            std::tuple(2, 0, 103, 198, 0, 500));
  EXPECT_EQ(std::pair(me.getPackCount(51030), me.getPackCount(50002)), std::pair(0, 2));

  // A zdl of 0 also leaves the power alone. As the try failed, the reply's star of 5 is ignored
  // and just the luck is taken over.
  for (const auto& [zdl, power] : {std::pair("0", 500), std::pair("640", 640)}) {
    ui_wj_sx(1, 0);
    answer(R"({"ret":0,"is":"false","currluck":4,"xing":5,"zdl":)" + std::string(zdl) + "}");
    EXPECT_EQ(std::tie(asked->xing, asked->lucky, info.zhanli), std::tuple(2, 4, power));
  }
}

TEST_F(GeneralsCommandsTest, MeritGainedCountsWhatFilledTheOldOffice) {
  const General general = recruit(1, 11011, R"({"office":3,"merit":250})");
  me.buySetPack(21128, 5);
  WjShowGXZ(1, 1, 1);
  answer(R"({"ret":0,"wjid":1,"office":4,"merit":20,"items":"21128,2,21128,3","stuntNum":2})");
  // The old office was full at 300, so the gain is the 50 that it still lacked plus the 20 in the
  // new one.
  EXPECT_EQ(toasts(), "8 消耗功勋令x2|8 获得功勋70|");
  EXPECT_EQ(std::tuple(general->office, general->stuntNum, me.getPackCount(21128)),
            std::tuple(4, 0, 3));

  // This reply's key ends in a space, and the count is taken from it; the key without the space,
  // in the reply above, left the count at 0. The merit toast is 170 less the 20 from before.
  officeUpdate(reply(R"({"wjid":1,"office":4,"merit":170,"stuntNum ":2,"gz_pol":9})"));
  EXPECT_EQ(toasts(), "8 获得功勋150|");
  EXPECT_EQ(std::tie(general->stuntNum, general->gz_pol), std::tuple(2, 9));
}

TEST_F(GeneralsCommandsTest, WhoLeavesReturnsHisGearAndTheLastOneLeadsToTheHerosPage) {
  recruit(1, 11011);
  recruit(2, 11021);
  // Both pieces have the id 9. Those returned are the general's, so the hero's piece must stay
  // worn, and the unknown id 77 is passed over.
  const auto heros = piece(9, 10011, R"({"status":1})"), his = piece(9, 90011, R"({"status":1})");
  ui_wj_lf_net(2);
  answer(R"({"ret":0,"id":2,"ids":"77,9"})");
  EXPECT_EQ(std::pair(heros->status, his->status), std::pair(1, 0));
  EXPECT_EQ(sentOf({"ChangeWujiangData", "UI_wj_lf", "open_mainwindow"}),
            "ChangeWujiangData UI_wj_lf ");
  // General 1 is used up here, and 2 has already left. With nobody remaining the hero's page
  // opens, and the usual event of this command is not sent.
  ui_wj_smriti(5, 1);
  answer(R"({"ret":0,"id":5,"needid":1})");
  EXPECT_EQ(sentOf({"UI_Wj_chuancheng", "open_mainwindow"}), "open_mainwindow ");

  info.money = 80;
  ui_wj_addplace_net();
  answer(R"({"ret":0,"num":5,"needmoney":50})");
  EXPECT_EQ(std::tie(info.wjOpenNum, info.money), std::tuple(5, 30));
}

}  // namespace
