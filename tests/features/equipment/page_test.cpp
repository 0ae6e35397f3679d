/*
 * Checks the equipment page against a bag that the test fills: which of the ten buttons hold an
 * icon or a marker, which window a tap opens and with what data. visit() reaches the page by way
 * of the main window; slots() and tapped() then read the drawn stage and the list of opened
 * windows. After visiting, the tests change the model directly and send the matching event by
 * hand, or visit again to see the page work everything out anew.
 */
#include "core/home_events.h"
#include "features/role/commands.h"
#include "fixture.h"
#include "model/wings.h"
#include "support/recording_painter.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/pack_icon.h"

namespace {

struct EquipmentPageTest : EquipmentFixture {
  // Passing through mainwin makes a second call leave the page and enter it again, instead of
  // finding it already open.
  void visit() {
    core::openPage("mainwin");
    filesCome();
    core::openPage("qvzhuangbeiwin");
    filesCome();
  }

  // The buttons by their numbers: "3+" holds an icon, "8!" has the marker.
  std::string slots() {
    // A button with neither icon nor marker is left out, so a bare page gives an empty string.
    std::string found;
    for (int number = 1; number <= 10; ++number) {
      display::DisplayObject& button = named(stage, "icon_" + std::to_string(number));
      const bool icon = !all<ui::IconQVpackitem>(button).empty();
      const bool marker = all<ui::Badge>(button).at(0)->shown();
      if (icon || marker)
        found += std::to_string(number) + (icon ? "+" : "") + (marker ? "!" : "") + " ";
    }
    return found;
  }
  // Closes the window again so that the next tap reaches the page. The entry in `opened` stays,
  // and callers still read its data afterwards.
  std::string tapped(const char* button) {
    tapOn(button);
    const std::string window = opened.back().windowName;
    core::send(core::CLOSE_WINDOW, window);
    return window;
  }
};

// Button and position are different numbers: the belt with status 8 shows at button 3, and button
// 8 asks the picker for position 3.
TEST_F(EquipmentPageTest, IconsAndMarkersFindTheButtonOfTheirPosition) {
  own(1, 10031, R"({"status": 1})");
  own(2, 10031);
  const Piece belt = own(3, 10038, R"({"status": 8})");
  own(4, 10038, R"({"sxv": 1})");
  own(5, 10013);
  own(6, 90052, R"({"status": 2})");
  own(7, 90054);
  visit();
  EXPECT_EQ(slots(), "1+ 3+! 8! ");

  EXPECT_EQ(tapped("icon_8"), "qvzbwearwin");
  EXPECT_EQ(std::any_cast<equipment::GearPick>(opened.back().data).data, 3);
  EXPECT_EQ(tapped("icon_1"), "qvzbwearwinhas");
  // Position 7 marks button 10, while 0, 10 and 11 have no button and must be passed over without
  // harm. The markers of buttons 3 and 8 go out here and return only with the next visit.
  belt->status = 0;
  core::send(equipment::HUAN_ZB_END, 8);
  for (const std::int32_t position : {0, 7, 10, 11}) core::send(model::BETTER_GEAR_FOR, position);
  EXPECT_EQ(slots(), "1+ 10! ");
  visit();
  EXPECT_EQ(slots(), "1+ 3! 8! ");
}

// Piece 21104 is in use from the start and yet the button acts as if it were empty, so isuse alone
// isn't enough. Once 21103 is in use, the tap opens the other window and hands over that very
// piece.
TEST_F(EquipmentPageTest, TheTokenInUseHasTheSeventhButton) {
  own(1, 21104)->isuse = 1;
  const Piece token = own(2, 21103);
  visit();
  EXPECT_EQ(tapped("icon_7"), "zhbeilonghunno");
  token->isuse = 1;
  core::send(equipment::HUAN_ZB_END_LONGHUN);
  EXPECT_EQ(tapped("icon_7"), "zhbeilonghun");
  EXPECT_EQ(std::any_cast<Piece>(opened.back().data), token);
  token->isuse = 0;
  core::send(equipment::HUAN_ZB_END_LONGHUN);
  EXPECT_EQ(slots(), "");
}

TEST_F(EquipmentPageTest, TheSmallButtonsOpenTheHerosOwnDetails) {
  visit();
  EXPECT_EQ(tapped("xiangqing_btn"), "roleinfo");
  EXPECT_EQ(tapped("btn_guantong"), "guantongbamaiAlert");
  EXPECT_EQ(tapped("btn_gongmin"), "baoshigongmingAlert");
  EXPECT_EQ(std::any_cast<int>(opened.back().data), 0);
}

TEST_F(EquipmentPageTest, TheGeneralsButtonGoesByLevelAndRoster) {
  // Each reading visits the page anew, so these checks don't tell whether the badge follows a
  // change while the page is open.
  const auto badge = [&] {
    visit();
    return all<ui::RedDot>(named(stage, "wujiang_btn")).at(0)->shown();
  };
  info.level = 1;
  EXPECT_FALSE(badge());
  tapOn("wujiang_btn");
  EXPECT_EQ(toasts(), "8 2级开放|");
  info.level = 20;
  EXPECT_TRUE(badge());
  tapOn("wujiang_btn");
  std::any_cast<core::Alert>(opened.back().data).fun();
  EXPECT_EQ(opened.back().windowName, "wujiangwupinduihuanWin");

  me.setQVWujiangLis({reply(R"({"id": 601, "itemid": 15013})")});
  EXPECT_TRUE(badge());
  me.QVWujiangLis[0]->status = 1;
  EXPECT_FALSE(badge());
}

TEST_F(EquipmentPageTest, TheHiddenPageFollowsTheHeroAndCostsNothing) {
  own(1, 10051, R"({"status": 1, "sxv": 45})");
  own(2, 10052);
  visit();
  // Still used after the change to mainwin below, so the page has to be put away there and not
  // destroyed.
  display::DisplayObject& scene = named(stage, "scalingWin");
  const auto pictures = [&] {
    filesCome();
    std::string names;
    for (const display::Image* image : all<display::Image>(scene))
      if (!image->name().empty()) names += image->name() + " ";
    return names;
  };
  EXPECT_EQ(pictures(), "_bg jsbg ");
  RecordingPainter().record(stage);
  core::openPage("mainwin");
  filesCome();

  info.qixue_attr = 1234567;
  info.zbWings_cur_on = 501;
  info.level = 7;
  info.myName = "云";
  info.zhenying = 2;
  model::WingsLib::getInstance().wing_list.at(0)->php_id = 501;
  core::send(core::CHIBANG_WEAR_UPDATE, 501);
  core::send(model::UPDATE_ME_ATTRIBUTE);
  core::send(role::UPDATE_ZHENYING_INFO);
  // The events were sent while mainwin was open, so the page must listen while hidden. The wings'
  // picture comes before jsbg in the tree, which puts it behind.
  EXPECT_EQ(pictures(), "_bg jsbg_cb jsbg ");
  core::send(core::CHIBANG_OFF_UPDATE, 501);
  EXPECT_EQ(pictures(), "_bg jsbg ");

  pass(std::chrono::seconds{2});
  const std::chrono::milliseconds soon{60};  // longer than a frame of any movie
  EXPECT_FALSE(toolkit.motion.moving());
  // A movie left running on the hidden page would want its next frame within these 60 ms.
  EXPECT_EQ(timers.untilNext(soon), soon);

  visit();
  EXPECT_EQ(texts({"xueliang_text", "name_text"}), "1234567 Lv.7云 ");
  // The update sent while the page was hidden and the new visit mustn't each leave a picture here.
  EXPECT_EQ(all<display::Image>(named(stage, "zhenying_image")).size(), 1u);
}

}  // namespace
