/*
 * Tests the window in which a chat line is written, in played sessions. compose() opens it for a
 * channel, types and sends; the tests then look at the messages that have come back into the
 * player's data, or at the toasts and the alert that kept the line from going out.
 */
#include "display/entry_field.h"
#include "model/town/own_guild.h"
#include "support/played_fixture.h"

namespace {

struct ComposerTest : PlayedFixture {
  // Sending closes the window when the line is accepted and leaves it open otherwise, so callers
  // check shows() afterwards.
  void compose(const std::string& channel, const std::string& words) {
    open("sendmsgwin", channel);
    tap("sendmsgwin", "input_text");
    type(words);
    tap("sendmsgwin", "send_btn");
  }
};

TEST_F(ComposerTest, ALineLosesItsBlanksAndComesBackWithThePoll) {
  enter();
  compose("liuyan", "Select 天 下");
  EXPECT_FALSE(shows("sendmsgwin"));
  EXPECT_EQ(info().gamemsg.at(0).at("msg"), "Select天下.");
  compose("gm", "救命");
  EXPECT_EQ(info().newgmmsg.size(), 1u);
  compose("friendliuyan", "安好");
  EXPECT_EQ(info().friendmsg.at(0).at("msg"), "安好.");
  logged();  // no window answers the name that this channel opens
  compose("clan", "集合");
  EXPECT_FALSE(shows("sendmsgwin"));
  EXPECT_EQ(me().clanlib->msg.at(0).at("msg"), "集合..");
}

// Blanks are removed before the words are checked: "h a n d le" becomes "handle", which contains
// the forbidden "and". The line of blanks alone gives neither toast nor command. The pack holds
// one shell, so the second line on the top channel meets the alert.
TEST_F(ComposerTest, WhatCannotBeSentKeepsItOpen) {
  enter({.orders = {R"(veteran {"packdata": "425,1"})"}});
  for (const char* words : {"  ", "h a n d le", "a+b'"}) compose("liuyan", words);
  EXPECT_EQ(toasts() + commands(), "话中不能含有：and|话中不能含有：'|");

  compose("top", "告示");
  EXPECT_EQ(info().labamsg.at(0).at("msg"), "告示..");
  compose("top", "再一条");
  EXPECT_NE(text("alert").find("传音海螺不足"), std::string::npos);
  EXPECT_TRUE(shows("sendmsgwin"));
  expectToAgreeWithTheServer();
}

// Each of these characters takes three bytes, so the limit of 100 characters cuts the 120 typed
// ones at byte 300.
TEST_F(ComposerTest, TheFieldWrapsAHundredCharactersAndATouchFindsItsLine) {
  enter();
  open("sendmsgwin", std::string("gm"));
  auto& field = part<display::EntryField>("sendmsgwin", "input_text");
  std::string words;
  for (int n = 0; n < 120; ++n) words += "字";
  tap(field);
  type(words);
  EXPECT_EQ(field.text(), words.substr(0, 300));
  EXPECT_EQ(dynamic_cast<display::Text&>(*field.children().front()).lineCount(), 4u);

  // 99 characters leave room for one more. With 26 to a line, three full lines hold 78 and the
  // last holds 21. The touch in the middle of the field falls behind the 13th of these, so the
  // mark stands at character 78 + 13 = 91.
  field.setText(words.substr(0, 297));
  tap(field);  // its middle lies in the last line
  type("!");
  EXPECT_EQ(field.text().find('!') / 3, 3 * 26 + 13u);
}

}  // namespace
