/*
 * Checks the equipment commands without their dialogs: what each sends, how its reply changes
 * pieces, gems and the player's record, and which events follow for the screens. Pieces are put
 * into the pack by hand and held as shared pointers, so a test sees changes made by the reply.
 * Several tests give a general's piece and the player's own the same id, since the two kinds are
 * numbered separately.
 */
#include "fixture.h"

namespace {

using namespace equipment;

struct EquipmentCommandsTest : EquipmentFixture {
  // Keeps these events in the order they were sent, so a changed order fails as surely as a
  // missing event.
  std::string gearEvents() {
    return sentOf({"UpdateMeAttribute", "HuanZBEND", "PackItemChange", "UI_Zb_wear",
                   "PackItemnumMax_remove", "PackNewEquipMain", "PackNewEquipMain_remove",
                   "HeadCountChange", "WJHuanZBEND"});
  }
  std::string stack(std::int32_t gem) const {
    const Piece row = me.packlib_new.getItem(gem);
    return row ? std::to_string(row->itemcount) + "," + std::to_string(row->baoshiExp) : "none";
  }
};

TEST_F(EquipmentCommandsTest, WearingAndTakingOffTellTheScreensInTheirOrder) {
  const Piece boots = own(5, 10033, R"({"bs": "20016,20017,0,0"})");
  // Written as id, count and experience: three gems with 40.
  me.packlib_new.setBaoshiData("20016,3,40");
  ui_zb_wear(5, 3);
  EXPECT_EQ(commands(), "s_zb_wear&id=5&index=3 ");
  answer(R"({"ret":0,"id":"5","index":"3","gemres":2})");
  EXPECT_EQ(boots->status, 3);
  EXPECT_EQ(info.gemres, 2);
  EXPECT_EQ(gearEvents(),
            "UpdateMeAttribute HuanZBEND PackItemnumMax_remove PackNewEquipMain_remove "
            "PackItemChange UI_Zb_wear ");

  ui_zb_wearoff(5, 3);
  EXPECT_EQ(commands(), "s_zb_wearoff&id=5&index=3 ");
  // Taking off adds to the count, 3 + 2 = 5, but takes the experience as given, so 40 drops to 30.
  // The entry for id 7 is passed over.
  answer(R"({"ret":0,"id":5,"geminfo":{"gems":"20016,2,30|7,1,0|20017,1,0"}})");
  EXPECT_EQ(std::tie(boots->status, boots->bs), std::tuple(0, "0,0,0,0"));
  EXPECT_EQ(stack(20016) + " " + stack(20017), "5,30 1,0");
  EXPECT_EQ(toasts(), "8 1级赤玉自动卸下|8 1级黄玉自动卸下|");
  EXPECT_EQ(gearEvents(), "UpdateMeAttribute PackItemChange HuanZBEND PackItemnumMax_remove ");
}

TEST_F(EquipmentCommandsTest, AReplacementLeavesAGeneralsPieceOfTheSameIdAlone) {
  const char* worn = R"({"status": 1, "bs": "20016,0,0,0"})";
  const Piece generals = own(5, 90031, worn), old = own(5, 10031, worn), spare = own(6, 10041);
  // Starts at -1, a value no reply here carries, so the check also proves that the event was
  // heard.
  std::int32_t position = -1;
  const auto hearing = bus.addEventListener(HUAN_ZB_END, [&](auto at) { position = at; });
  ui_zb_replace(5, 6, 1);
  EXPECT_EQ(commands(), "s_zb_replace&oldid=5&newid=6&index=1 ");
  answer(R"({"ret":0,"oldid":5,"newid":6,"index":1})");
  EXPECT_EQ(std::tie(old->status, old->bs, spare->status, position),
            std::tuple(0, "0,0,0,0", 1, 1));
  EXPECT_EQ(std::tie(generals->status, generals->bs), std::tuple(1, "20016,0,0,0"));

  // He owns no piece 9, and the event then carries 0 instead of the index 1 from the reply.
  ui_zb_replace(9, 5, 1);
  answer(R"({"ret":0,"oldid":9,"newid":5,"index":1})");
  EXPECT_EQ(position, 0);
}

TEST_F(EquipmentCommandsTest, GemsMoveOverWithTheirExperience) {
  const Piece old = own(5, 10041, R"({"status": 1, "bs": "20016,20017,20018,0", "tsxyz": 9})");
  const Piece spare = own(6, 10031);
  ui_zb_replace2(5, 6, 1);
  EXPECT_EQ(commands(), "s_zb_replace2&oldid=5&newid=6&index=1 ");
  // After the first element, newzb holds the gems and then the four figures in order; the 4 is
  // text and still counts as a number. Gem 20018 is not among the new piece's gems and goes back
  // to the pack.
  answer(R"({"ret":0,"oldid":5,"newid":6,"index":1,"gems":"20018,1,7",
             "newzb":[0,"20016,20017,0,",1,2,3,"4"],"oldzb":[0,"0,0,0,0",0,0,0,0]})");
  EXPECT_EQ(std::tie(spare->tsxyz, spare->polxyz, spare->zlxyz, spare->wlxyz, old->tsxyz),
            std::tuple(1, 2, 3, 4, 0));
  EXPECT_EQ(toasts(), "8 1级青玉自动卸下|8 1级赤玉卸下|2 1级赤玉镶嵌|8 1级黄玉卸下|2 1级黄玉镶嵌|");
}

TEST_F(EquipmentCommandsTest, ASaleGoesByItsIdsAndNeverLowersAGemsExperience) {
  own(5, 90031);
  own(5, 10031);
  me.packlib_new.setBaoshiData("20016,5,40");
  sallEquip(3);
  EXPECT_EQ(commands(), "s_zb_sell&t=3 ");
  // An empty sale still announces the pack change, which lets a waiting screen count again.
  answer(R"({"ids":"","coin":9})");
  EXPECT_EQ(gearEvents() + toasts(), "PackItemChange ");

  sallEquip(0);
  // Ids 0 and 77 match nothing. The stack grows to 5 + 3 = 8 but keeps its 40, as the reply's 20
  // is lower.
  answer(R"({"ids":"5,0,77","coin":40,"gems":"20016,3,20"})");
  EXPECT_EQ(stack(20016), "8,40");
  EXPECT_EQ(info.coin, 40);
  EXPECT_TRUE(me.packlib_new.getwjzbItembyphpid(5) && !me.packlib_new.getItembyphpid(5));

  sent();
  // Sells the general's piece that the sale above spared, and so the head count changes too.
  ui_s_item_sell_zb_net(5);
  EXPECT_EQ(commands(), "s_item_sell&itemid=5&count=1&t=2 ");
  answer(R"({"ret":0,"itemid":5})");
  EXPECT_FALSE(me.packlib_new.getwjzbItembyphpid(5));
  EXPECT_EQ(gearEvents(), "PackItemChange HeadCountChange ");
}

}  // namespace
