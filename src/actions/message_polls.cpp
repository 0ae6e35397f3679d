/*
 * Polls the server for messages and files each reply in the player's record. A poll sends the
 * stored timeline, and its reply moves that timeline on, so the next poll continues from there.
 * MessageFiling lives for one reply: it prepares the lists, files the rows channel by channel, and
 * then tells the views. Loudspeaker lines, notices, task lines and most rumours share the history
 * `labamsg`, which is also where repeats are looked for. Friend messages have a poll of their own,
 * without a timeline.
 */
#include <algorithm>
#include <ranges>

#include "actions/message_hub.h"
#include "actions/steps.h"
#include "core/language.h"
#include "model/records.h"
#include "model/town/bosses.h"
#include "model/town/own_guild.h"

namespace actions {
namespace {

using core::Fields;
using core::Language;
using platform::Json;

// Rumours of the kinds 1 to 37 are filed, except 36; a row of kind 0, 36 or 38 is skipped.
constexpr int LAST_HEARSAY = 37, NO_HEARSAY = 36;

Json messageEntry(const Fields& row, std::initializer_list<const char*> keys) {
  Json entry{{"fromid", row.json("fromid")}, {"senddate", row.json("senddate")}};
  for (const char* key : keys) entry[key] = row.json(key);
  return entry;
}

Json chatEntry(const Fields& row) {
  return messageEntry(row, {"msg", "toid", "vip", "type", "fromname", "headurl"});
}

// Tickers and history read the time as "sendtime", while the server's row calls it "addtime".
Json tickerEntry(const Fields& row, const char* type) {
  Json entry = messageEntry(row, {"msg", "vip", "fromname", "headurl"});
  entry.update({{"type", type}, {"sendtime", row.json("addtime")}});
  return entry;
}

// For rows without a player as sender: the sender's name comes from the language table, and the
// portrait stays empty.
Json systemEntry(const Fields& row, const std::string& text, std::string_view senderKey) {
  Json entry = messageEntry(row, {});
  entry.update({{"type", "laba"},
                {"msg", text},
                {"fromname", Language::getstr(senderKey)},
                {"headurl", ""}});
  return entry;
}

// Of kind 9, the value is a boss of the older town. One that isn't known shows its id.
std::string hearsayValue(const Fields& row) {
  const auto boss = row.integer("type") == 9
                        ? model::MapBossXmlLib::getInstance().getBoss(row.integer("value"))
                        : nullptr;
  return boss ? boss->name : row.text("value");
}

// Each kind's text has only its own placeholders, so all can be offered.
Json hearsayEntry(const Fields& row) {
  const int kind = row.integer("type");
  // Kind 18 carries text in "item" that is shown as it stands; for the other kinds it is an id to
  // look up.
  const std::string item =
      kind == 18 ? row.text("item") : model::ItemLib::getInstance().id2name(row.integer("item"));
  const std::string text =
      Language::getstr("hearsaymsg_" + std::to_string(kind), {{"player", row.text("player")},
                                                              {"item", item},
                                                              {"level", row.text("item")},
                                                              {"name", row.text("value")},
                                                              {"value", hearsayValue(row)},
                                                              {"value1", row.text("value2")}});
  Json entry = systemEntry(row, text, "text_chuanwen");
  entry.update({{"subtype", kind}, {"sendtime", row.json("addtime")}, {"subid", "100"}});
  return entry;
}

// Files the reply to one poll in the player's record.
class MessageFiling {
 public:
  enum Mode { Replace, Merge };

  MessageFiling(Reply reply, Mode mode) : reply_(std::move(reply)), merges_(mode == Merge) {}

  void run() {
    // One past the reply's timeline: after 1200, the next poll asks from 1201.
    me_.msgtimeline = reply_.real("timeline") + 1;
    // `labamsg` stands for all four histories: while it is null, even a merging poll starts them
    // afresh.
    if (!merges_ || me_.labamsg.is_null())
      me_.labamsg = me_.gmmsg = me_.gamemsg = me_.topmsg = Json::array();
    // These hold what is new to the player, so a replacing poll leaves their contents alone.
    for (Json* list : {&me_.newgmmsg, &me_.newgamemsg, &me_.newfriendmsg})
      if (list->is_null()) *list = Json::array();

    // Runs before the other channels that write to `labamsg`, because its test depends on whether
    // that history was empty beforehand.
    const bool heardLoudspeaker = fileLoudspeakers();
    for (const Fields& row : lastFirst("gmmsg"))
      fileChat(messageEntry(row, {"msg", "fromname", "headurl"}), me_.gmmsg, me_.newgmmsg);
    for (const Fields& row : lastFirst("gamemsg"))
      fileChat(chatEntry(row), me_.gamemsg, me_.newgamemsg);
    fileNotices();
    fileTasks();
    for (const Fields& row : lastFirst("clanmsg")) fileGuildLine(tickerEntry(row, "clan"));
    fileHearsay();

    if (merges_ && heardLoudspeaker) core::send(ON_XINXI_BTN_MESSAGE);
    // Judged by the rows in the reply, not by those filed, so a poll that brought only repeats
    // still sends ON_READ_MESSAGE. A merging poll without rows sends neither event.
    if (broughtRows())
      core::send(ON_READ_MESSAGE, Fields());
    else if (!merges_)
      core::send(ON_OLD_MESSAGE);
  }

 private:
  bool fileLoudspeakers() {
    // Fixed before the loop: if the history starts out empty, all the rows of this reply are filed
    // without being compared with each other.
    const bool testsRows = merges_ && !me_.labamsg.empty();
    bool filed = false;
    for (const Fields& row : lastFirst("labamsg")) {
      // Either match is enough to skip the row, the same text or the same time.
      if (testsRows &&
          (isKnown("msg", row.text("msg")) || isKnown("sendtime", row.text("addtime"))))
        continue;
      fileHistory(tickerEntry(row, "laba"), feedsTickers() ? &me_.newwordMsg : nullptr);
      filed = true;
    }
    return filed;
  }

  void fileNotices() {
    for (const Fields& row : lastFirst("noticemsg"))
      if (!isRepeated(row.text("msg")))
        fileHistory(tickerEntry(row, "notice"), feedsTickers() ? &me_.newtopMsg : nullptr);
  }

  void fileTasks() {
    for (const Fields& row : lastFirst("taskmsg")) {
      if (isRepeated(row.text("content"))) continue;
      Json entry = systemEntry(row, row.text("content"), "text_xitong");
      if (merges_) entry["fromid"] = "99";
      // Task lines reach the ticker only from a merging poll that isn't the first; a replacing
      // poll just files them.
      fileHistory(entry, merges_ && feedsTickers() ? &me_.newtopMsg : nullptr);
    }
  }

  void fileHearsay() {
    // A merging poll takes rumours in the reply's own order, the other channels being reversed in
    // both modes.
    for (const Fields& row : merges_ ? reply_.list("chuanwen") : lastFirst("chuanwen")) {
      const int kind = row.integer("type");
      if (kind < 1 || kind > LAST_HEARSAY || kind == NO_HEARSAY) continue;
      const Json entry = hearsayEntry(row);
      if (isRepeated(entry["msg"])) continue;
      // These kinds scroll past once and aren't kept in the history. A replacing poll drops them
      // altogether, without counting them in `havemsg`.
      const bool isForTickerOnly = kind == 6 || kind == 7 || kind == 8 || kind == 10;
      if (!isForTickerOnly) {
        fileHistory(entry, nullptr);
      } else if (merges_) {
        ++me_.havemsg;
        me_.newtopMsg.push(Fields(entry));
      }
    }
  }

  void fileChat(const Json& entry, Json& history, Json& news) {
    ++me_.havemsg;
    history.push_back(entry);
    // The lines of the first poll are old ones, so they go into the history but don't count as
    // news.
    if (!isFirstPoll_) news.push_back(entry);
  }

  void fileGuildLine(const Json& entry) {
    ++me_.havemsg;
    model::made(getMe().clanlib).msg.push_back(entry);
  }

  void fileHistory(const Json& entry, model::NoticeList* ticker) {
    ++me_.havemsg;
    me_.labamsg.push_back(entry);
    if (ticker) ticker->push(Fields(entry));
  }

  std::vector<Fields> lastFirst(std::string_view key) const {
    std::vector<Fields> rows = reply_.list(key);
    std::ranges::reverse(rows);
    return rows;
  }
  // Entries under `key` are compared as text, so a time matches whether it came as a number or as
  // a string.
  bool isKnown(const char* key, const std::string& text) const {
    return std::ranges::any_of(me_.labamsg, [&](const Json& entry) {
      return entry.contains(key) && core::toText(entry[key]) == text;
    });
  }
  bool isRepeated(const std::string& text) const { return merges_ && isKnown("msg", text); }
  // Only a merging first poll holds the tickers back; a replacing poll feeds them even then.
  bool feedsTickers() const { return !merges_ || !isFirstPoll_; }
  bool broughtRows() const {
    constexpr const char* LISTS[] = {"labamsg", "gmmsg",   "gamemsg", "noticemsg",
                                     "taskmsg", "clanmsg", "chuanwen"};
    return std::ranges::any_of(LISTS,
                               [this](const char* key) { return !reply_.list(key).empty(); });
  }

  const Reply reply_;
  const bool merges_;
  model::UserInfo& me_ = info();
  // Read when the object is built, which must be before `run` moves the timeline on. `me_` has to
  // stay declared above it, since members are initialised in that order. It looks at the stored
  // timeline, so a later full poll isn't a first one although it asks from 0.
  const bool isFirstPoll_ = me_.msgtimeline == 0;
};

void pollMessages(double timeline, const std::string& channel, MessageFiling::Mode mode) {
  Command("getmessage", 5000)
      .with("timeline", timeline)
      .with("t", channel)
      .answered([mode](const Reply& reply) { MessageFiling(reply, mode).run(); })
      .send();
}

}  // namespace

void VadodiCenter::getMessage(const std::string& t, std::int32_t full) {
  // With `full` at 0 the reply covers only what came since the last poll, yet it still replaces
  // the histories.
  pollMessages(full == 0 ? info().msgtimeline : 0, t, MessageFiling::Replace);
}

void VadodiCenter::getMessageBySystem(const std::string& t) {
  pollMessages(info().msgtimeline, t, MessageFiling::Merge);
}

void VadodiCenter::getFriendMessage() {
  Command("getfriendmessage", 5000)
      .with("fid", model::JData::getInstance().getMyData().info.sid)
      .always([](const Reply& reply) {
        // A reply without the list keeps the old messages, while an empty array clears them.
        if (reply.json("friendmsg").is_array()) {
          const std::vector<Fields> rows = reply.list("friendmsg");
          info().friendmsg = Json::array();
          for (const Fields& row : rows | std::views::reverse)
            info().friendmsg.push_back(chatEntry(row));
        }
        // Sent in either case, so that a waiting view is always released.
        core::send(ON_READ_FRIEND_MESSAGE);
      })
      .send();
}

}  // namespace actions
