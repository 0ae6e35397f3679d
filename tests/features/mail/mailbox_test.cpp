/*
 * Checks the mailbox against hand-written replies: how a mail's attachments and words are read,
 * what the summary line counts, and what claiming, deleting, writing and redeeming send and
 * report. open() asks for the list and answers it with the rows it is given. Commands are called
 * directly or through the windows' buttons; toasts, commands and events are then read as joined
 * strings, so an empty part proves that nothing of that kind happened.
 */
#include "features/mail/commands.h"
#include "features/mail/record.h"
#include "features/profile/commands.h"
#include "support/dialog_fixture.h"

namespace {

struct MailboxTest : DialogFixture {
  MailboxTest() : DialogFixture({"youxiang", "gerenliuyan", "libaocdk"}) {}

  void open(const std::string& gifts) {
    mail::getYoujianData();
    answer(R"({"ret":0,"gifts":[)" + gifts + "]}");
    filesCome();
  }
  std::string summary() { return texts({"info_text"}); }
};

TEST_F(MailboxTest, AttachmentsAreReadAsTriples) {
  // Each attachment is kind, id and count. The second coin entry replaces the first, so the amount
  // is 500 and not 501. The unknown exp is ignored and gem is dropped for lack of a count, which
  // leaves the md5 gear and the pack item as the two items; only the first of these is something
  // to wear.
  const mail::YoujianDataQV mixed(
      reply(R"({"itemInfo":"coin,0,1,md5,11141,1|exp,0,9|coin,0,500|pack,7,2|gem,1"})"));
  EXPECT_EQ(mixed.amounts, (std::array{0, 500, 0, 0, 0, 0, 0, 0}));
  EXPECT_TRUE(mixed.itemid_list.size() == 2 && mixed.wearnum == 1);
  EXPECT_EQ(mixed.item_type(), mail::YoujianDataQV::ITEMS);
}

TEST_F(MailboxTest, ABossMailHasItsWordsAndALetterThatOnlyLooksLikeOneKeepsItsOwn) {
  const std::string general = "斩将之赏|主公阵前斩将，敌军望风而逃。首级已验明，赏金随信奉上。";
  // Only content that begins with the word boss and a number is replaced by the standard words,
  // whatever the title says. In the last two letters boss comes after other text, so they keep
  // their title and content.
  const std::tuple<const char*, const char*, std::string> CASES[] = {
      {"x,1", "boss,1", general},
      {"boss,305", "boss,305", general},  // this boss has no words of its own
      {"来信", "打boss,来吗", "来信|打boss,来吗"},
      {"来信", "今晚打boss,8", "来信|今晚打boss,8"}};
  for (const auto& [title, content, words] : CASES) {
    const mail::YoujianDataQV letter(
        core::Fields(platform::Json{{"title", title}, {"content", content}}));
    EXPECT_EQ(letter.titletex + "|" + letter.content, words);
  }
}

TEST_F(MailboxTest, TheSummaryCountsWhatIsLeft) {
  // The times come as numbers and as text. Mail 2 has the latest, so it must stand first, and the
  // first delete button belongs to it.
  open(R"({"id":1,"sendtime":100,"itemInfo":"coin,0,5"},{"id":2,"sendtime":"200","title":"新"},
          {"id":3,"sendtime":50,"itemInfo":"coin,0,5"})");
  EXPECT_EQ(texts({"title_text"}) + summary(), "新 尚有3封邮件未领取 ");
  tapOn("btn_delete");
  EXPECT_EQ(commands() + summary(), "s_email_delete&t=1&id=2 共有邮件2封 ");
  forgetCommands();
  core::send(mail::YOUXIANG_UPDATE, 1, 1);
  EXPECT_EQ(summary(), "尚有1封邮件未领取 ");
}

TEST_F(MailboxTest, AfterAnErrorItDoesNotSayThatThereIsNoMail) {
  mail::getYoujianData();
  answer(R"({"errorNum":9000})");
  filesCome();
  // The error must also end the waiting, and the summary stays blank instead of claiming an empty
  // mailbox.
  EXPECT_FALSE(busy());
  EXPECT_EQ(summary(), " ");
}

TEST_F(MailboxTest, ClaimingAllNeedsRoomOnlyForGearThatIsStillUnclaimed) {
  open(
      R"({"id":1,"itemInfo":"md5,11141,1|ajzb,11141,1"},{"id":2,"status":1,"itemInfo":"md5,11141,1"})");
  info.pack_max = me.packlib_new.getPackEquipNum() + 2;
  tapOn("lingqubtu");
  EXPECT_EQ(toasts() + commands(), "8 行囊已满|");
  ++info.pack_max;
  tapOn("lingqubtu");
  EXPECT_EQ(commands(), "type=5000&ac=opengiftall ");

  // A refusal may still bring money, which is taken over, but no mail is marked as claimed, so the
  // button can be used again.
  answer(R"({"ret":3,"money":5})");
  EXPECT_EQ(info.money, 5);
  EXPECT_EQ(summary(), "尚有1封邮件未领取 ") << "a refusal leaves the rows";
  tapOn("lingqubtu");
  // An answer without a result code counts as success and marks the rows as claimed; they stay in
  // the list.
  answer("{}");
  EXPECT_EQ(summary(), "共有邮件2封 ");
}

TEST_F(MailboxTest, OnlyASingleClaimCreditsTheGuildAndAMessageKeepsTheMail) {
  info.clanid = 3;
  mail::openGiftAll();
  answer(R"({"ret":0,"contr":5})");
  // Throws away the events of the first claim, so that only those of the single one are compared.
  sent();
  mail::openGift(4);
  EXPECT_EQ(commands(), "type=5000&ac=opengift&id=4 ");
  answer(R"({"ret":0,"id":4,"contr":7,"items":"10","money":0,"msg":"x"})");
  // Just the 7 of the single claim; if the 5 from claiming all had been credited too, this would
  // be 12.
  EXPECT_EQ(info.clan_my_gongxian, 7);
  // Because the answer has a msg, no YouXiangUpdate goes out and the mail is not marked as
  // claimed. The msg itself gives no toast.
  EXPECT_EQ(toasts() + sentOf({"YouXiangUpdate", "update_ry_sw"}), "update_ry_sw ");
  mail::openGift(4);
  answer(R"({"errorNum":9000,"ret":1})");
  EXPECT_EQ(toasts(), "8 行囊已满|");
}

TEST_F(MailboxTest, APromptIsNeverSentAndAnErrorIsNoSuccess) {
  info.coin = 30'000;
  core::openWindow("gerenliuyan", mail::LetterRequest{9});
  // Nothing has been typed, so the field shows only its prompt. That must not be sent as a letter,
  // nor the other one as a code; both windows stay open.
  tapOn("btn_baochun");
  core::openWindow("libaocdk");
  tapOn("btn_queding");
  EXPECT_EQ(toasts() + commands(), "8 请输入留言|8 请输入礼包码|");
  EXPECT_TRUE(dialog("gerenliuyan") && dialog("libaocdk"));

  for (const char* json : {R"({"errorNum":9000})", R"({"ret":2})"}) {
    profile::cdkgift("x");
    answer(json);
  }
  // Two bad replies but a single toast: the one with errorNum must bring neither this message nor
  // the one for success.
  EXPECT_EQ(toasts(), "8 礼包码有误，或已经用过|");
}

}  // namespace
