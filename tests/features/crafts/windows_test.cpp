/*
 * Tests the crafts windows and their commands against made-up replies, without a server. A test
 * gives the player gear and items, opens a window, compares what a tap sends or says, and then
 * answers by hand to see how the model and the texts change. Many amounts are one short of a price
 * first and then exactly enough, which fixes both the price and the order of the checks. A reply
 * belongs to a command sent before it, so the order of taps and answers matters throughout.
 */
#include "../smithy/fixture.h"
#include "actions/commands.h"
#include "features/crafts/commands.h"
#include "features/equipment/commands.h"
#include "model/war_skills.h"

namespace {

struct CraftsTest : SmithyFixture {
  static constexpr std::chrono::milliseconds HOLD{
      500};  // of a button that means something else now

  CraftsTest()
      : SmithyFixture({"qvzbdianhuawin", "qvdianhuahecheng", "taozhuangzhuanyi", "zhbeixilianWin",
                       "qvbjzbtipinwin", "canzhangAlert"}) {}

  // What a tap sends, or else says.
  std::string outcomeOf(std::string_view button) {
    // Commands come before toasts in the result, and an empty text means that the tap did neither.
    tapOn(button);
    return commands() + toasts();
  }

  // The id 77 comes back as "wjid=77" in the commands, which shows that the wearer was found
  // through the piece in zb3.
  std::shared_ptr<model::QVWujiangData> generalWearing(std::int32_t piece) {
    const auto general = me.QVWujiangLis.emplace_back(std::make_shared<model::QVWujiangData>());
    general->severid = 77;
    general->zb3 = piece;
    return general;
  }
};

TEST_F(CraftsTest, HeroGearIsEnhancedWithTheChosenCharmUpToTenTimes) {
  // Both pieces have the id 5 on purpose: the reply names only the id, and the general's piece
  // must keep its sxv of 0.
  const Row generals = own(5, 90051),
            sword = own(5, 10044, {{"sxid", 26}, {"sxv", 27}, {"dhnum", 2}});
  me.buySetPack(21101, 2);
  core::openWindow("qvzbdianhuawin", sword);
  // As long as no charm is chosen, the button neither sends nor says anything.
  EXPECT_EQ(outcomeOf("btn_dianhua"), "");
  tapOn("bt_selct4");
  EXPECT_EQ(texts({"text_xiaoguoifo"}), "攻击加成: 8%-8% ");
  EXPECT_EQ(outcomeOf("btn_dianhua"), said("qv_ac_669"));
  tapOn("card2");
  EXPECT_EQ(outcomeOf("btn_dianhua"), "s_zb_dh&id=5&t=2 ");

  // The bonus goes from 27 to 27 + 3 = 30%, ten of ten enhancements leave 0, and one of the two
  // charms is used up.
  answer(R"({"ret":0,"id":5,"add":3,"dhnum":10,"item":"21101,1","zhanli":900})");
  EXPECT_EQ(toasts(), "8 点化成功,攻击加成+3%|");
  EXPECT_EQ(texts({"text_sqsx_value", "text_leftnum", "text_slect_2"}), "攻击加成+30% 0 中阶x1 ");
  EXPECT_EQ(std::tie(info.zhanli, generals->sxv), std::tuple(900, 0));
  EXPECT_EQ(outcomeOf("btn_dianhua"), said("qv_ac_668"));
}

TEST_F(CraftsTest, ALateEnhancementIsNotToldAsTheGainOfAnotherPiece) {
  const Row sword = own(5, 10044, {{"sxid", 26}}), other = own(6, 10044, {{"sxid", 18}});
  me.buySetPack(21101, 2);
  core::openWindow("qvzbdianhuawin", sword);
  tapOn("card2");
  EXPECT_EQ(outcomeOf("btn_dianhua"), "s_zb_dh&id=5&t=2 ");
  // The window now shows another piece when the reply for id 5 comes in. The gain is booked on the
  // sword and the charm is gone, but nothing is told here, and this piece still has all its ten
  // tries.
  core::openWindow("qvzbdianhuawin", other);
  answer(R"({"ret":0,"id":5,"add":3,"dhnum":1,"item":"21101,1"})");
  EXPECT_EQ(toasts(), "");
  EXPECT_EQ(texts({"text_leftnum", "text_slect_2"}), "10 中阶x1 ");
  EXPECT_EQ(sword->sxv, 3);
}

TEST_F(CraftsTest, AGeneralsGearIsEnhancedForGoldAndStaysInItsSlot) {
  const Row piece = own(5, 90053, {{"sxid", 18}});
  const auto general = generalWearing(5);
  // One gold less than the price of 100.
  info.money = 99;
  core::openWindow("qvzbdianhuawin", piece);
  EXPECT_FALSE(shownAs(stage, "bt_selct4"));
  tapOn("bt_selct1");
  EXPECT_EQ(outcomeOf("btn_dianhua"), said("qv_ac_670"));
  info.money = 100;
  EXPECT_EQ(outcomeOf("btn_dianhua"), "wj_zb_dh&id=5&t=1&wjid=77 ");
  // Besides the piece the reply updates its general: wjpol becomes his pol, and slot 3 still holds
  // piece 5.
  answer(
      R"({"ret":0,"id":5,"add":2,"dhnum":3,"needmoney":100,"wjid":77,"wjpol":41,"place":3,"zdl":0})");
  EXPECT_EQ(std::tie(piece->sxv, general->pol, general->zb3, info.money), std::tuple(2, 41, 5, 0));
  EXPECT_EQ(sentOf({"WJHuanZBEND", "UpdateDianhuaBaoshi"}), "WJHuanZBEND UpdateDianhuaBaoshi ");
  // Drops the message of success, so that the next outcome holds only the refusal. That one comes
  // at three enhancements, where hero gear has ten, and it comes before the gold is looked at, of
  // which none is left.
  toasts();
  EXPECT_EQ(outcomeOf("btn_dianhua"), said("qv_ac_668"));
}

TEST_F(CraftsTest, CharmsAreCheckedBeforeGoldAndGoldBeforeVip) {
  // One charm short of the 40 that this step takes. Gold and vip are too low as well, so the first
  // message shows what is checked first.
  me.buySetPack(21102, 39);
  const auto compose = [&] {
    core::openWindow("qvdianhuahecheng", me.packlib_new.getItem(21102));
    return outcomeOf("zhuanhua_btn");
  };
  EXPECT_EQ(compose(), said("qv_ac_179"));
  me.buySetPack(21102, 1);
  EXPECT_EQ(compose(), said("qv_ac_399"));
  info.money = 50000;
  info.vip = 16;
  EXPECT_EQ(compose(), said("qv_ac_400"));
  info.vip = 17;
  EXPECT_EQ(compose(), "z_dianHuaFu_compose&t=3&itemNum=1 ");
  answer(R"({"ret":1})");
  EXPECT_FALSE(dialog("qvdianhuahecheng"));

  // At 20 charms each, 79 are enough for three and leave 19. The number starts at 1, so the third
  // tap on "up" would make it 4 and must have no effect.
  me.buySetPack(21100, 79);
  core::openWindow("qvdianhuahecheng", me.packlib_new.getItem(21100));
  for (int more = 0; more < 3; ++more) tapOn("up_btn");
  EXPECT_EQ(texts({"num_text", "need_text"}), "3 300/50000 ");
  EXPECT_EQ(outcomeOf("zhuanhua_btn"), "z_dianHuaFu_compose&t=1&itemNum=3 ");
  answer(R"({"ret":0,"needmoney":300,"needitem":"21100,60","items":"21101,3"})");
  EXPECT_EQ(std::tuple(me.getPackCount(21100), me.getPackCount(21101)), std::tuple(19, 3));
}

TEST_F(CraftsTest, ATransferNeedsATargetAndThenTheSilver) {
  // Silver is one short of the 50000 asked, yet the missing target is told first.
  const Row source = own(5, 10641, {{"effect", 1001}, {"effect_num", 4}}), target = own(6, 10641);
  info.coin = 49999;
  core::openWindow("taozhuangzhuanyi", source);
  EXPECT_EQ(outcomeOf("btn_zhuanyi"), said("qv_ac_514"));
  core::send(equipment::ZHUANYI_XZ_ZB_END, target);
  EXPECT_EQ(outcomeOf("btn_zhuanyi"), said("qv_ac_230"));
  info.coin = 50000;
  EXPECT_EQ(outcomeOf("btn_zhuanyi"), "dz_zy&id=5&id2=6 ");
  EXPECT_FALSE(dialog("taozhuangzhuanyi"));
  // The reply charges 40000 and not the 50000 that the window asks for. What is left, 10000, shows
  // that the reply decides.
  answer(R"({"ret":0,"id":5,"id2":6,"effect":"1001","effect_num":4,"needcoin":40000})");
  EXPECT_EQ(std::tie(source->effect, source->effect_num, target->effect, info.coin),
            std::tuple(0, 0, 1001, 10000));
}

TEST_F(CraftsTest, LocksRaiseThePriceAndOneLineStaysOpen) {
  const Row piece = own(5, 10051, {{"anjin", "10,1,0,9|0|1,0,0,1|2,0,0,2|3,0,0,3"}});
  piece->level = 62;
  info.hd_info_zhekou = {"0", "0", "0", "0", "0", "0.8"};
  info.money = 147;
  core::openWindow("zhbeixilianWin", piece);
  EXPECT_EQ(named(stage, "pan_shuxing").y(), dialog("zhbeixilianWin")->ui("pan_suo")->y());
  tapOn("btn_xuan1");
  tapOn("btn_xuan2");
  // The prices here fit twice the level plus 30 for each lock, times the discount: (2 x 62 + 2 x
  // 30) x 0.8 = 147.2, and with one lock 154 x 0.8 = 123.2.
  EXPECT_EQ(texts({"moneytext"}), "147.2 ");
  EXPECT_EQ(outcomeOf("btn_xuan3"), said("qv_ac_686"));
  EXPECT_EQ(outcomeOf("btn_xilian"), said("qv_ac_2"));
  tapOn("btn_xuan1");
  EXPECT_EQ(outcomeOf("btn_xilian"), "zb_xl&id=5&ids=3,5&itemid=10051 ");
  tapOn("btn_xuan2");
  EXPECT_EQ(outcomeOf("btn_xilian"), "zb_xl&id=5&ids=3,5&itemid=10051 ") << "one at a time";
  tapOn("btn_xuan2");

  answer(R"({"ret":0,"id":5,"needmoney":123.2,"new":{"3":"9,0,0,70","5":"42,0,4,0"}})");
  EXPECT_EQ(info.money, 24);
  EXPECT_EQ(texts({"shuxingtext1", "shuxingbian1", "shuxingbian2", "shuxingbian3"}),
            "统帅+1 攻击+70  暴击率+4% ");
  tapOn("btn_xuan2");  // ignored while the result is pending
  toasts();
  EXPECT_EQ(outcomeOf("btn_tihuan"), "") << "he hasn't read the roll yet";
  pass(HOLD);
  EXPECT_EQ(outcomeOf("btn_tihuan"), "zb_xl_set&id=5&t=1 ");
  answer(R"({"ret":0,"id":5,"new":"10,1,0,9|0|9,0,0,70|2,0,0,2|42,0,4,0"})");
  EXPECT_EQ(texts({"shuxingtext1", "shuxingbian1", "moneytext"}), "攻击+70  123.2 ");
  // Plenty of gold, so a lack of it can't be why the next tap does nothing.
  info.money = 999;
  EXPECT_EQ(outcomeOf("btn_xilian"), "") << "it stands where he has just tapped";
}

TEST_F(CraftsTest, ADiscountThatHasEndedMeanwhileIsNotWhatHePays) {
  const Row piece = own(5, 10051, {{"anjin", "10,1,0,9|0|1,0,0,1|2,0,0,2"}});
  piece->level = 50;
  info.hd_info_zhekou = {"0", "0", "0", "0", "0", "0.8"};
  info.money = 999;
  core::openWindow("zhbeixilianWin", piece);
  // The question about the discounts goes out ahead of the refine. When its reply ends the
  // discount, the waiting refine is gone, the price rises from 80 to 100, and he has to tap again
  // after the pause.
  actions::ui_hd_info();
  tapOn("btn_xilian");
  EXPECT_EQ(texts({"moneytext"}) + commands(), "80 s_hd_info zb_xl&id=5&ids=3,4&itemid=10051 ");
  answer(R"({"ret":0,"disi":"0,0,0,0,0,0"})");
  EXPECT_EQ(texts({"moneytext"}) + commands() + toasts(), "100 " + said("text_changed"));
  EXPECT_EQ(outcomeOf("btn_xilian"), "") << "he hasn't read the price yet";
  pass(HOLD);
  EXPECT_EQ(outcomeOf("btn_xilian"), "zb_xl&id=5&ids=3,4&itemid=10051 ");
}

TEST_F(CraftsTest, ARefineIsAppliedToItsOwnKindOfGearAlsoAfterItsWindowHasClosed) {
  // Two pieces of different kinds share the id 5, so the reply must find the right one by itself,
  // as the window is closed by then.
  const Row heros = own(5, 10051), piece = own(5, 90051, {{"anjin", "1,1,0,9|0|2,0,0,1"}});
  info.money = 10;
  core::openWindow("zhbeixilianWin", piece);
  EXPECT_EQ(outcomeOf("btn_xuan1"), said("qv_ac_686"));
  tapOn("btn_xilian");
  tapOn("close_btn");
  answer(R"({"ret":0,"id":5,"needmoney":2,"add":"3,0,0,4"})");
  EXPECT_EQ(std::tie(piece->anjin, heros->anjin, info.money),
            std::tuple("1,1,0,9|0|2,0,0,1|3,0,0,4", "", 8));

  // Without any line there is nothing to refine, which has a message of its own.
  piece->anjin = "1,1,0,9|0";
  core::openWindow("zhbeixilianWin", piece);
  toasts();
  EXPECT_EQ(outcomeOf("btn_xilian"), said("qv_ac_685"));
}

TEST_F(CraftsTest, TheGuardedRefineCommandsWaitForEachOther) {
  const Row piece = own(5, 10051);
  crafts::an_xl(5, "3,4", 10051);
  // This call is dropped and not kept for later: after the refusal below only the commands sent
  // from then on appear.
  crafts::an_xl_set(5);
  EXPECT_EQ(commands(), "zb_xl&id=5&ids=3,4&itemid=10051 ");
  answer(R"({"ret":1})");
  crafts::an_xl_set(5, crafts::Settling::Keep);
  crafts::an_xl(5, "3", 10051);
  EXPECT_EQ(commands(), "zb_xl_set&id=5&t=2 ");
  // The reply's text is taken over as it is, even though the roll was turned down.
  answer(R"({"ret":0,"id":5,"new":"1,1,0,9"})");
  EXPECT_EQ(piece->anjin, "1,1,0,9");
}

TEST_F(CraftsTest, GoldStandsInForMissingCopiesOnlyWithTheTick) {
  const Row piece = own(5, 90031);
  // The copy with status 1 isn't used, as the command below names only 7 and 8.
  own(6, 90031, {{"status", 1}});
  own(7, 90031);
  own(8, 90031);
  // Silver and gold are each one short, so the messages show the order: copies first, then silver,
  // then gold.
  info.coin = 749999;
  info.money = 2499;
  core::openWindow("qvbjzbtipinwin", piece);
  EXPECT_EQ(texts({"yuanbao_text", "text_needicon"}), "2500金币代替 749999/750000 ");
  EXPECT_EQ(outcomeOf("btn_tipin"), said("qv_ac_372"));
  tapOn("xuanze_btn");
  EXPECT_EQ(outcomeOf("btn_tipin"), said("qv_ac_93"));
  ++info.coin;
  EXPECT_EQ(outcomeOf("btn_tipin"), said("qv_ac_2"));
  ++info.money;
  EXPECT_EQ(outcomeOf("btn_tipin"), "wj_zb_tp&zid=5&ids=7,8,&wjid=0 ");

  answer(
      R"({"ret":0,"pid":5,"ids":"7,8,","itemid":90041,"zdv":60,"wjid":0,"zdl":0,"bsxx":["20016,3"]})");
  // Four rows less the two copies, plus the gem that comes back, make three.
  EXPECT_EQ(std::tuple(piece->pinzhi(), piece->score, piece->zdv, me.packlib_new.list.size()),
            std::tuple(4, piece->spdata->score, 60, 3u));
  EXPECT_EQ(toasts(), "8 宝石已退回行囊：1级赤玉|");
  EXPECT_EQ(sentOf({"WJTinPinZBEND", "WJHuanZBEND"}), "WJTinPinZBEND ");

  // Five copies are there but only four are needed. As none is missing, the tick for gold is
  // refused.
  for (int id = 10; id < 15; ++id) own(id, 90041);
  generalWearing(5);
  info.coin = 1500000;
  core::openWindow("qvbjzbtipinwin", piece);
  EXPECT_EQ(outcomeOf("xuanze_btn"), said("qv_ac_371"));
  EXPECT_EQ(outcomeOf("btn_tipin"), "wj_zb_tp&zid=5&ids=10,11,12,13,&wjid=77 ");
}

TEST_F(CraftsTest, ScrollsNeedAPlacedTacticAndHintAtOneThatCanRise) {
  auto& tactics = model::WarSkillLibQV::getInstance();
  me.buySetPack(21104, 7);
  const auto useAll = [&](int arriving = 0) {
    core::openWindow("canzhangAlert", me.packlib_new.getItem(21104));
    // Scrolls that arrive after the window has opened must not be used up: below, 30 come in, but
    // the command has the 5 that were left of 7 when it opened.
    me.buySetPack(21104, arriving);
    return outcomeOf("btn_quanbu");
  };
  tactics.AddHasLeanList(110109);
  // This tactic doesn't count as placed with 4, but does with 5.
  tactics.getById(110109)->place = 4;
  EXPECT_EQ(useAll(), said("qv_ac_373"));
  EXPECT_FALSE(dialog("canzhangAlert"));
  tactics.getById(110109)->place = 5;
  EXPECT_EQ(useAll(), "s_use_canjuan&itemc=7 ");
  answer(R"({"ret":0,"needitems":"21104,2","jnsld":"110109,999999"})");
  EXPECT_EQ(sentOf({"JinengUpTip"}) + toasts(), said("qv_ac_41"));

  // Takes the first tactic out, so that only 101103 is placed. It gets the same proficiency as the
  // first one did, but this time the hint is sent.
  tactics.getById(110109)->place = 0;
  tactics.getById(101100)->curId = 101103;
  tactics.getById(101103)->place = 1;
  EXPECT_EQ(useAll(30), "s_use_canjuan&itemc=5 ") << "the window shows 5";
  answer(R"({"ret":0,"jnsld":"101103,999999"})");
  EXPECT_EQ(sentOf({"JinengUpTip"}), "JinengUpTip ");
}

}  // namespace
