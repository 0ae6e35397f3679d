/*
 * Checks how VIP levels are read from a property list, looked up by number and given a daily gift
 * depending on the channel. The same text is read under two channels, and the second reading
 * leaves two levels, not four.
 */
#include "model/vip.h"

#include <gtest/gtest.h>

#include "core/public_data.h"
#include "support/documents.h"

namespace model {
namespace {

TEST(VipTest, ALevelIsReadByThePlacesOfItsStringsAndHasAGiftUnderSomeChannels) {
  core::PublicData shared{core::Settings()};
  QVVipList levels;
  const auto read = [&](const char* channel) {
    shared.Loginplatform = channel;
    // Values go by their place among the string elements, and the key between them isn't counted:
    // the third string is the price, the tenth the daily gift.
    readDocument(R"(<plist><dict>
        <key>1</key><dict><string/><string/><key>price</key><string>1200</string><string/>
          <string>2</string><string>a|b</string><string/><string/><string>3</string>
          <string>coin,0,10000</string></dict>
        <key>05</key><dict><string/><string/><string>many</string></dict></dict></plist>)",
                 [&](platform::XmlElement root) { levels.setData(root); });
  };
  read("za3");
  ASSERT_TRUE(levels.getData());
  const QVVipData first = *levels.getData();
  EXPECT_EQ(std::tuple(first.id, first.price, first.challenge, first.description, first.speednum),
            std::tuple(1, 1200, 2, "a|b", 3));
  EXPECT_EQ(first.getdayData, "coin,0,10000");
  // The entry is filed under the text 05, so looking up 5 misses it, although its id is 5 and
  // lastUpTo() finds it.
  EXPECT_EQ(levels.getData(5), nullptr);
  EXPECT_EQ(levels.lastUpTo(4), levels.getData());
  EXPECT_EQ(levels.lastUpTo(21)->id, 5);
  EXPECT_EQ(levels.lastUpTo(0), nullptr);
  EXPECT_EQ(levels.list.at("05").price, 0);

  read("sfonline");
  EXPECT_EQ(levels.list.size(), 2u);
  EXPECT_EQ(levels.getData()->getdayData, std::nullopt);
}

}  // namespace
}  // namespace model
