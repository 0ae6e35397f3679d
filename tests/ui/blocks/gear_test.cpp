#include "support/block_fixture.h"
#include "ui/blocks/attribute_line.h"
#include "ui/blocks/gear_detail.h"

namespace ui {
namespace {

struct GearTest : BlockFixture {
  GearDetail& detail = stage.add<GearDetail>();

  Words lines(std::size_t from, std::size_t count = 99) const {
    Words words = wordsOf(detail);
    words.erase(words.begin(), words.begin() + std::min(from, words.size()));
    words.resize(std::min(count, words.size()));
    return words;
  }
};

TEST_F(GearTest, ALineTellsTheNextValueOnlyWhileThereIsOne) {
  AttributeLine line(500);
  line.show({5, 12.5, Attribute::PERCENT}, 15);
  EXPECT_EQ(wordsOf(line), (Words{"气血", "12.5%", "→", "15%"}));
  line.show({9, 120});
  EXPECT_EQ(wordsOf(line), (Words{"攻击", "120"}));
  EXPECT_EQ((Attribute{9, -3}.text()), "攻击-3");
}

TEST_F(GearTest, ScoreAndEnhancementGoByWearerAndQuality) {
  const char *plain = "{}", *waiting = R"({"sxid": 7})", *enhanced = R"({"sxid": 7, "sxv": 30})";
  const struct {
    std::int32_t item;
    const char* fields;
    std::string score, special;
    bool offered;
  } cases[] = {
      {10031, plain, "装备评分:27", "无", false},
      {10031, waiting, "装备评分:27", "点化后开启", true},
      {10031, enhanced, "装备评分:57", "法力+30%", true},
      {10041, plain, "装备评分:36", "点化后开启", true},
      {90031, waiting, "B级", "无", false},
      {90031, enhanced, "B级", "法力+30%", true},
      {90041, enhanced, "A级", "法力+30%", false},
      {90051, plain, "S级", "点化后开启", true},
  };
  for (const auto& [item, fields, score, special, offered] : cases) {
    const auto piece = rowOf(item, fields);
    detail.show(piece);
    EXPECT_EQ(lines(1, 2), (Words{score, "神器属性：" + special})) << item << fields;
    EXPECT_EQ(canBeEnhanced(*piece), offered) << item << fields;
  }
}

TEST_F(GearTest, AttributesAndSocketsFollowTheRow) {
  const auto piece =
      rowOf(10041, R"({"zd": 9, "zdv": 48, "zdv1": 7, "zd2": 2, "zdv2": 6, "bs": "20016,7"})");
  detail.show(piece);
  EXPECT_EQ(lines(3),
            (Words{"攻击+48", "武力+6", "1级赤玉  统帅+4", "7  7", "可镶嵌宝石", "未开孔"}));
  piece->bs = "0,0,0,20016,20016";
  detail.show(piece);
  EXPECT_EQ(lines(5), (Words{"可镶嵌宝石", "可镶嵌宝石", "可镶嵌宝石", "未开孔"}));
  EXPECT_EQ(drawn(detail, {"canotSlet"}).size(), 1u);
  EXPECT_FALSE(detail.collapsible());
  detail.show(nullptr);
  EXPECT_EQ(lines(0), Words{});
}

TEST_F(GearTest, DarkGoldIsReadByPlaceAndWhatIsDamagedIsLeftOut) {
  detail.darkGoldBonus = [](std::int32_t id) { return id == 3 ? "8%伤害" : ""; };
  const std::pair<const char*, Words> cases[] = {
      {"9,1,0,120|0|15,0,8.9,0", {"【锁定】 攻击+120", "【非锁定】 暴击+8%"}},
      {"9,0,5,120|1011,0,3", {"【非锁定】 攻击+120", "【锁定】 使用拔剑出鞘后增加8%伤害"}},
      {"9,1|1011,0,4||15,0,8,0", {"【非锁定】 暴击+8%"}},
      {"|7,0,3|", {}},
  };
  const auto piece = rowOf(10041);
  for (const auto& [text, wanted] : cases) {
    piece->anjin = text;
    detail.show(piece);
    EXPECT_EQ(lines(8), wanted) << text;
  }
}

TEST_F(GearTest, AsManyEffectsAreLitAsPartsAreWornAndTheSetMayBePutAway) {
  detail.setOf = [](const auto&) {
    return GearSet{"龙", {{"甲", "一"}, {"乙", "二", true}, {"丙", "三"}, {"丁", "四", true}}};
  };
  detail.show(rowOf(10041));
  const double without = detail.height();
  detail.show(rowOf(10041, R"({"effect": 1})"));
  Words bright;
  const auto texts = textsOf(detail);
  for (const display::Text* text : std::span(texts).last(8))
    if (text->style().colour != 0x888888) bright.push_back(text->text());
  EXPECT_EQ(bright, (Words{"一", "龙-乙", "二", "龙-丁"}));

  EXPECT_TRUE(detail.collapsible() && detail.height() > without);
  detail.collapsed(true);
  EXPECT_EQ(detail.height(), without);
}

}  // namespace
}  // namespace ui
