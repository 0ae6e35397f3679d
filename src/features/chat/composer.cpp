/*
 * Takes one line of text from the player and sends it to the channel whose name the dialog was
 * opened with. On submit the text loses its blanks, is checked for refused words and for
 * emptiness, and for "top" the pack must hold the notice item. What passes goes to the message
 * hub, and for three of the channels it is also put into the player's own lists, so that it shows
 * without waiting for the server.
 */
#include <algorithm>

#include "actions/message_hub.h"
#include "actions/steps.h"
#include "core/entry_events.h"
#include "core/formatting.h"
#include "core/language.h"
#include "display/entry_field.h"
#include "display/toolkit.h"
#include "frame/window_table.h"
#include "model/records.h"
#include "model/town/own_guild.h"
#include "platform/utf8.h"
#include "ui/blocks/titled_dialog.h"

namespace chat {
namespace {

using core::Language;

// What the older chat's server doesn't take. The first that occurs is named.
constexpr const char* REFUSED_WORDS[] = {
    "'", "and", "exec", "insert", "select",   "delete", "update",  "count", "*",
    "%", "chr", "mid",  "master", "truncate", "char",   "declare", "+",     "&"};
constexpr std::int32_t NOTICE_ITEM = 425;

// Blanks go from the middle as well as the ends, so "a b" becomes "ab". The text is widened to
// whole characters first, because a blank outside ASCII takes several bytes in UTF-8.
std::string withoutBlanks(const std::string& text) {
  std::u32string characters = platform::fromUtf8(text);
  std::erase_if(characters, [](char32_t c) {
    return core::isWhitespace(platform::toUtf8({&c, 1}));
  });
  return platform::toUtf8(characters);
}

// Shows the player his own line at once.
void addNewMessageByLocal(const std::string& kind, const std::string& text) {
  constexpr double NOTICE_DELAY = 300;
  model::UserInfo& me = actions::info();
  const double now = core::snsdata::getInstance().ServerTime;
  const core::Fields echo(
      platform::Json{{"type", kind},
                     {"msg", text + "."},
                     {"fromid", me.sid},
                     {"vip", me.vip},
                     {"senddate", core::getTodayEx(display::Toolkit::get().clock)},
                     {"fromname", me.myName},
                     {"headurl", me.headUrl},
                     {"sendtime", kind == "notice" ? now + NOTICE_DELAY : now}});
  // A guild line goes only into the guild's list. The others go into labamsg and also into the
  // queue for their kind.
  if (kind == "clan") {
    model::made(actions::getMe().clanlib).msg.push_back(echo.json());
  } else {
    me.labamsg.push_back(echo.json());
    (kind == "notice" ? me.newtopMsg : me.newwordMsg).push(echo);
  }
  // The event comes last, so that whoever answers it finds the line already in the lists.
  core::send(actions::ON_READ_MESSAGE, core::Fields(platform::Json{{"msg", echo.json()}}));
}

// The older chat's dialog, for one line to one of its six channels. No screen opens it.
class SendMessageWindowEx final : public ui::FormDialog {
 public:
  SendMessageWindowEx() : FormDialog("Atitle_chuanhua") { loadUIXml(); }

  // The dialog is reused, so the text of the last use is cleared. The field must exist by now,
  // which means that the layout has to be complete.
  void setData(const std::string& type) {
    type_ = type;
    field_->setText("");
  }

 private:
  void onInitUIComplete() override {
    constexpr double INSET = 24;
    ui::BrelPanel& frame = *ui<ui::BrelPanel>("input_text_bg");
    // The inset is taken off on both sides: a frame 600 wide gets a field of 552. The frame owns
    // the field, and field_ only points to it.
    field_ = &frame.add<display::EntryField>(frame.area().width - 2 * INSET,
                                             frame.area().height - 2 * INSET,
                                             display::TextStyle{.size = 30});
    field_->setName("input_text");
    field_->moveTo(INSET, INSET);
    field_->setMultiLine();
    field_->setLimit(100);
    setTexts({{"send_btn", "ui_wancheng"}});
    onTap("send_btn", [this] { submit(); });
    addListener(core::INTER_GAME_EXIT_GAME, [this] { field_->setVisible(false); });
    addListener(core::INTER_GAME_BACK_GAME, [this] { field_->setVisible(true); });
  }

  void submit() {
    // The blanks go first, so the checks see the text as it will be sent: "in sert" is refused as
    // "insert".
    const std::string text = withoutBlanks(field_->text());
    // The list's order decides which word is named: "a+b'c" is refused for the quote, though the
    // plus comes earlier in the text. A word also counts inside a longer one, as "and" does in
    // "candy".
    for (const char* word : REFUSED_WORDS)
      if (text.find(word) != std::string::npos)
        return actions::alertWindow(Language::getstr("text_teshufuhao") + word);
    if (text.empty()) return;
    // This only checks that the item is there, and takes nothing from the pack. Like the refusals
    // above, it returns before hide(), so the player keeps his text.
    if (type_ == "top" && !actions::getMe().checkPackItemCount(NOTICE_ITEM, 1))
      return tellOfMissingItem();
    // The full stop is added after the checks, or else an empty text would no longer be empty.
    handOver(text + ".");
    hide();
  }

  // Only "laba", "top" and "clan" are echoed locally, and "top" is echoed under the kind "notice".
  // A type that isn't listed sends nothing, and submit() closes the dialog all the same.
  void handOver(const std::string& line) const {
    actions::VadodiCenter& hub = actions::VadodiCenter::getInstance();
    if (type_ == "liuyan") {
      hub.sendGameMessage(line);
    } else if (type_ == "gm") {
      hub.sendGmMessage(line);
    } else if (type_ == "laba") {
      hub.sendLabaMessage(line);
      addNewMessageByLocal("laba", line);
    } else if (type_ == "top") {
      hub.sendNoticeMessage(line);
      addNewMessageByLocal("notice", line);
    } else if (type_ == "friendliuyan") {
      hub.sendFriendGameMessage(model::JData::getInstance().getMyData().info.sid, line);
      core::openWindow("msgfriendwin");
    } else if (type_ == "clan") {
      hub.sendClanMessage(line);
      addNewMessageByLocal("clan", line);
    }
  }

  static void tellOfMissingItem() {
    const std::string item = model::ItemLib::getInstance().id2name(NOTICE_ITEM);
    actions::VadodiCenter::getInstance().alertWindow(
        Language::getstr("text_itemless", {{"item", item}}) + "\n" + Language::getstr("text_make1"),
        "item_425");
  }

  std::string type_;
  display::EntryField* field_ = nullptr;
};

using namespace frame::steps;
const frame::Windows composerRows{[](frame::WindowTable& table) {
  // The type is set and the field cleared before the dialog is shown.
  table.reuse<SendMessageWindowEx>("sendmsgwin").once(add).then(setData, name, show);
}};

}  // namespace
}  // namespace chat
