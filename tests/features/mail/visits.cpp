/*
 * Lists views of the mailbox and of the window for writing a letter. The mailbox is seen with its
 * usual content at several scroll positions, then empty, and then with one mail whose title, text
 * and attachments are all very long. For the last two, mailboxWith() supplies the rows in place of
 * the server's list.
 */
#include "features/mail/commands.h"
#include "support/play/visit.h"

namespace {

void openMailbox(Play& play) {
  play.tap("bar", "btYoujia");
}

std::function<void(Play&)> mailboxWith(std::string gifts) {
  return [gifts](Play& play) {
    // The reply must be prepared before the mailbox opens, because opening it is what sends
    // getGiftList. Empty gifts still give a valid reply with an empty array.
    play.answerNext("getGiftList", R"({"ret":0,"gifts":[)" + gifts + "]}");
    openMailbox(play);
  };
}

// Views that share a window are told apart by name. Scrolling stands in then, as it needs the list
// that open has brought up.
const Visits mailVisits{{
    {.window = "youxiang", .open = openMailbox},
    {.window = "youxiang",
     .name = "currencies",
     .open = openMailbox,
     .then = [](Play& play) { play.scroll("youxiang", 1390); }},
    {.window = "youxiang",
     .name = "end",
     .open = openMailbox,
     .then = [](Play& play) { play.scroll("youxiang", 3000); }},
    {.window = "youxiang", .name = "empty", .open = mailboxWith("")},
    {.window = "youxiang", .name = "longest", .open = mailboxWith(R"({"id":1,"fromid":9,"status":0,
         "title":"八百里快哉风自千里之外寄来的一封长信",
         "content":"一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十",
         "itemInfo":"coin,0,2000000000|money,0,99999|sw,0,99999|rongy,0,9|contr,0,9|grain,0,9|gredit,0,9|pespect,0,9|pack,77,9999|pack,21104,2|gem,20016,1|md5,11258,1|lh,21103,1|wjzb,90052,1|pack,21124,30"})")},
    {.window = "gerenliuyan", .data = mail::LetterRequest{10003}},
    {.window = "gerenliuyan",
     .name = "written",
     .data = mail::LetterRequest{10003},
     .then =
         [](Play& play) {
           // The field has to be tapped first, so that the typing goes into it.
           play.tap("gerenliuyan", "text_liuyan");
           // The two literals join into one text of 50 characters, five times the numbers from one
           // to ten.
           play.type(
               "一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十一"
               "二三四五六七八九十");
         }},
}};

}  // namespace
