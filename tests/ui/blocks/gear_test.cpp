/*
 * Exercises the gear card GearDetail and the pack icon IconQVpackitem by reading back what they
 * draw. A test makes a row with rowOf, usually with some fields given as JSON, hands it to show or
 * setData, and compares the texts, frames and pictures found on the block with a table. The set
 * bonuses also depend on shared state, namely the pack of the player in view, which wears fills
 * beforehand. The gallery test draws nothing and checks the libraries against each other, and the
 * tap test listens for the event that a tap sends.
 */
#include <set>

#include "core/events.h"
#include "model/suits.h"
#include "support/block_fixture.h"
#include "ui/blocks/gear_detail.h"
#include "ui/blocks/pack_icon.h"

namespace ui {
namespace {

struct GearTest : BlockFixture {
  GearDetail& detail = stage.add<GearDetail>();

  // Returns the first text with this name, or null if the block has none. That null is what lines
  // turns into "-", so a missing text and an empty one stay distinguishable.
  static const display::Text* line(const display::DisplayObject& block, std::string_view name) {
    for (const display::Text* text : textsOf(block))
      if (text->name() == name) return text;
    return nullptr;
  }
  static Words lines(const display::DisplayObject& block, const Words& names) {  // "-": not shown
    Words words;
    for (const std::string& name : names)
      words.push_back(line(block, name) ? line(block, name)->text() : "-");
    return words;
  }
  // The status given here decides whether the piece counts as worn: further down, 10641 with
  // status 0 is in the pack but is not lit, while statuses 2 and 9 are.
  void wears(model::MyGameData& player, std::int32_t item, std::int32_t set, std::int32_t status) {
    const auto piece = rowOf(item);
    piece->effect = set;
    piece->status = status;
    player.packlib_new.addItem(piece);
  }
};

TEST_F(GearTest, ScoreAndEnhancementGoByFormWearerAndQuality) {
  using enum GearForm;
  const char *plain = "{}", *waiting = R"({"sxid": 7})", *enhanced = R"({"sxid": 7, "sxv": 30})";
  // The words and the offer are separate results and may disagree: 90041 with sxv 30 still shows
  // its bonus, yet canBeEnhanced is false. Where a score is shown, sxv is added to it, so 10031
  // goes from 27 to 27 + 30 = 57. By type, 90031 has a grade and no number, but the Hero form
  // gives the same item a score of 768.
  const struct {
    GearForm form;
    std::int32_t item;
    const char* fields;
    Words words;
    bool offered;
  } cases[] = {
      {ByType, 10031, plain, {"装备评分:", "27", "无"}, false},
      {ByType, 10031, waiting, {"装备评分:", "27", "点化后开启"}, true},
      {ByType, 10031, enhanced, {"装备评分:", "57", "法力+30%"}, true},
      {ByType, 10041, plain, {"装备评分:", "36", "点化后开启"}, true},
      {ByType, 90031, waiting, {"B级", "-", "无"}, false},
      {ByType, 90031, enhanced, {"B级", "-", "法力+30%"}, true},
      {ByType, 90041, plain, {"A级", "-", "无"}, false},
      {ByType, 90041, enhanced, {"A级", "-", "法力+30%"}, false},
      {ByType, 90051, plain, {"S级", "-", "点化后开启"}, true},
      {Hero, 90031, waiting, {"装备评分:", "768", "点化后开启"}, true},
      {Row, 90041, plain, {"A级", "-", "点化后开启"}, true},
      {Row, 90041, waiting, {"A级", "-", "无"}, false},
  };
  for (const auto& [form, item, fields, words, offered] : cases) {
    const auto piece = rowOf(item, fields);
    // The form goes in through the constructor, so a case can't reuse the block of the one before.
    GearDetail block(880, {.form = form});
    block.show(piece);
    EXPECT_EQ(lines(block, {"text_pingfen", "pingfen_value_text", "sqsx_value_text"}), words)
        << item << fields;
    EXPECT_EQ(canBeEnhanced(*piece, form), offered) << item << fields;
  }
}

TEST_F(GearTest, AttributesAndSocketsFollowTheRow) {
  const Words sockets{"box1_text", "box2_text", "box3_text", "box4_text"};
  // The field zdv1 has a value but no zd1 beside it, so its line must stay away. In bs, 20016 is a
  // known gem and 7 is not, so 7 stands for both its name and its effect. The third socket is open
  // and empty, the fourth is closed.
  const auto piece =
      rowOf(10041, R"({"zd": 9, "zdv": 48, "zdv1": 7, "zd2": 2, "zdv2": 6, "bs": "20016,7"})");
  detail.show(piece);
  EXPECT_EQ(lines(detail, {"text_lname", "text_zd", "text_zd1", "text_zd2"}),
            (Words{"Lv.1【初】虎头盔", "攻击+48", "-", "武力+6"}));
  EXPECT_EQ(lines(detail, sockets), (Words{"1级赤玉\t 统帅+4", "7\t 7", "可镶嵌宝石", "未开孔"}));
  // Zeros are open, empty sockets. The fourth stays closed although a gem is listed for it, and
  // the fifth entry has no line at all; hence one canotSlet picture.
  piece->bs = "0,0,0,20016,20016";
  detail.show(piece);
  EXPECT_EQ(lines(detail, sockets), (Words{"可镶嵌宝石", "可镶嵌宝石", "可镶嵌宝石", "未开孔"}));
  EXPECT_EQ(drawn(detail, {"canotSlet"}).size(), 1u);
  EXPECT_FALSE(detail.collapsible());
  // A null row must wipe the card, not leave the last piece on it.
  detail.show(nullptr);
  EXPECT_EQ(wordsOf(detail), Words{});
}

TEST_F(GearTest, DarkGoldIsReadByPlaceAndDrawnWithWhatIsKnown) {
  // Entries are parted by "|" and their place matters. With 0 as second field the first and third
  // entries read as not locked, but the middle one reads as locked. In the first case the middle
  // "0" gives no line and 8.9 is cut to 8%. In the third, "9,1" is too short and is dropped, while
  // the unknown 25 and the zero value leave their lines without an ending.
  const std::pair<const char*, const char*> cases[] = {
      {"9,1,0,120|0|15,0,8.9,0", "【锁定】 攻击+120\n【非锁定】 暴击+8%\n"},
      {"9,0,5,120|1011,0,3",
       "【非锁定】 攻击+120\n【锁定】 使用拔剑出鞘后增加高级伤害加深:提升伤害12%\n"},
      {"9,1|1011,0,25||15,0,0,0", "【锁定】 使用拔剑出鞘后增加\n【非锁定】 暴击+\n"},
      {"|7,0,1|", "【锁定】 使用后增加初级伤害加深:提升伤害5%\n"},
  };
  const auto piece = rowOf(10041);
  for (const auto& [text, wanted] : cases) {
    piece->anjin = text;
    detail.show(piece);
    EXPECT_EQ(lines(detail, {"anjin_text"}), Words{wanted}) << text;
  }
}

TEST_F(GearTest, AsManyBonusesAreLitAsThePlayerInViewWearsParts) {
  // Gathers the names of texts in either highlight colour, so bonuses and part names come out
  // together in the order in which the card holds them.
  const auto lit = [&] {
    detail.show(rowOf(10641, R"({"effect": 1001, "effect_num": 4})"));
    Words names;
    for (const display::Text* text : textsOf(detail))
      if (text->style().colour == OLIVE_SET.worn || text->style().colour == OLIVE_SET.lit)
        names.push_back(text->name());
    return names;
  };
  // Only 10642 and 10649 count: the first piece has status 0 and 10646 is given to set 1002. Two
  // parts light two bonuses, and their own names, the second and the fourth.
  wears(me, 10641, 1001, 0);
  wears(me, 10642, 1001, 2);
  wears(me, 10646, 1002, 6);
  wears(me, 10649, 1001, 9);
  EXPECT_EQ(lit(), (Words{"xiaoguo_text1", "tao_name_2", "xiaoguo_text2", "tao_name_4"}));
  EXPECT_EQ(lines(detail, {"taozhuang_static_text2", "tao_name_4", "tao_name_5"}),
            (Words{"砂尘套装效果", "砂尘套装-戒指", "-"}));

  // From here the card must count the other player's parts. He wears one, so one bonus is lit and
  // nothing of the two counted before remains.
  session.isFriend = true;
  wears(session.getOtherData(), 10646, 1001, 6);
  EXPECT_EQ(lit(), (Words{"xiaoguo_text1", "tao_name_3"}));

  const double unfolded = detail.contentHeight();
  detail.collapsed(true);
  EXPECT_EQ(lit(), Words{});
  EXPECT_LT(detail.contentHeight(), unfolded);
}

TEST_F(GearTest, EverySetOfTheGalleryCanBeWornWholeAndAPagesFirstTwoTogether) {
  const auto& gallery = model::SuitFbLib::getInstance();
  std::size_t parts = 0;
  // Pages are numbered from 1 without gaps; the first number that has no page ends the loop.
  for (std::int32_t number = 1; const auto page = gallery.getData(number); ++number) {
    const auto names = core::split(page->namelist, ','), sets = core::split(page->infolist, '|');
    ASSERT_EQ(names.size(), sets.size());
    std::set<std::int32_t> taken;
    for (std::size_t set = 0; set < sets.size(); ++set) {
      // The first two sets of a page share one record of positions, so a position used by both
      // fails the insert below. It is emptied once, before the third set.
      if (set == 2) taken.clear();
      for (const std::string_view key : core::split(sets[set], ',')) {
        const auto part = model::SuitLib::getInstance().getItem(key);
        // This must stop the test, because part is dereferenced right after it.
        ASSERT_TRUE(part) << key;
        const auto item = model::ItemLib::getInstance().getItem(part->parts);
        EXPECT_EQ(part->name, names[set]);
        EXPECT_TRUE(item && item->isHeroGear() && taken.insert(item->position).second) << key;
        ++parts;
      }
    }
  }
  // A fixed total catches a gallery that ends early, which the loop alone would pass without
  // complaint.
  EXPECT_EQ(parts, 362u);
  EXPECT_EQ(gallery.getData(6)->infolist,
            "100601,100602,100603,100604|100701,100702,100703,100704,100705");
  EXPECT_EQ(gallery.getData(35)->lvname, "200级套装");
  EXPECT_EQ(model::SuitLib::getInstance().getSuitList(1089, 2'000'000'000).size(), 3u);
}

TEST_F(GearTest, AnIconHasThePartsOfItsStyle) {
  const char* rich = R"({"effect": 1001, "islock": 1, "sxv": 30})";
  const struct {
    int style, type;
    std::int32_t item;
    std::string frame, parts;
  } cases[] = {
      {1, 0, 10651, "AframeBox07", "set lock zb01 Lv.30"},
      {1, 1, 10651, "AframeBox07", "set zb01 Lv.30"},
      {1, 1, 21103, "AframeBox06", "set zb01"},
      {1, 1, 21104, "AframeBox04", "set zb01 Lv.1"},
      {2, 0, 20016, "AframeBox06", "1级赤玉 7"},
      {4, 0, 20016, "AframeBox06", "1级赤玉 7 统帅+4"},
      {5, 0, 10621, "AframeBox04", "zb01"},
      {6, 0, 10621, "AframeBox04", ""},
      {7, 0, 10621, "AframeBox04", "zb01"},
      {3, 0, 10621, "", ""},
  };
  for (const auto& [style, type, item, frame, parts] : cases) {
    IconQVpackitem icon(style, 158, 158, type);
    icon.setData(rowOf(item, rich));
    // The count reaches the texts of styles 2 and 4 only; the gear cases must come out without a
    // 7.
    icon.changeNum(7);
    // Each part found adds a space and its word, so the first case gives " set lock zb01 Lv.30".
    // The table leaves out the leading space, which is why the comparison puts it back.
    std::string found =
        std::string(icon.taozhuangbg ? " set" : "") + (icon.iconlock ? " lock" : "");
    if (icon.war_effect) found += " " + icon.war_effect->effect();
    for (const std::string& words : wordsOf(icon)) found += " " + words;
    EXPECT_EQ(found, parts.empty() ? "" : " " + parts) << style << ' ' << item;
    EXPECT_EQ(icon.bg ? icon.bg->frame() : "", frame) << style << ' ' << item;
  }
}

TEST_F(GearTest, ATapOnAnIconOpensThePlainCardOrTheGemsNextLevel) {
  std::string opened;
  auto& listener = stage.add<Component>();
  listener.addListener(core::OPEN_WINDOW,
                       [&](const auto& request) { opened = request.windowName; });
  listener.addListener(core::TOP_TIP_ALERT, [&](const auto& toast) { opened = toast.info_msg; });
  // The first item belongs to a set here, yet the icon opens qvzbinfowin, where openItemCard would
  // choose the set card. An empty string means that neither a window nor a toast may come.
  const std::tuple<int, std::int32_t, const char*> cases[] = {{1, 10651, "qvzbinfowin"},
                                                              {2, 20196, "qvbaoshileveupwin"},
                                                              {2, 20206, "这颗宝石已是最高等级"},
                                                              {1, 90051, ""},
                                                              {1, 21100, ""},
                                                              {4, 10651, ""}};
  for (const auto& [style, item, wanted] : cases) {
    auto& icon = stage.add<IconQVpackitem>(style);
    icon.setData(rowOf(item, R"({"effect": 1001})"));
    // Cleared for each icon, or a silent one would seem to have opened what the icon before it
    // did.
    opened = "";
    swipe({40, 40}, {100, 100}, std::chrono::milliseconds{50});
    EXPECT_EQ(opened, "") << "a drag is no tap";
    tap(*icon.bg);
    EXPECT_EQ(opened, wanted) << item;
    icon.dispose();
  }
}

}  // namespace
}  // namespace ui
