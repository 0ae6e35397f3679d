/*
 * Turns the events of fights and the lines of the chats into coloured markup and keeps the newest
 * lines of each channel. Most callers hand over plain segments: `addLine` escapes them through
 * `markup`, and `addPiece` stores the line, trims the page and then signals the channel, so that a
 * listener finds the finished page in `text`. Received chat lines are first split and filtered by
 * block list and guild, and they also feed the list of senders that each page keeps.
 */
#include "features/battle/war_log.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"

namespace battle {
namespace {

using core::Language;
using Segments = std::vector<WarSpekTextItem::Segment>;

constexpr std::string_view BLACK = "0", RED = "ff0000";
constexpr std::string_view OWN_SIDE = "fe3f0a", OTHER_SIDE = "108822", SKILL = "01829e";
constexpr std::string_view SENDER = "0000ff", TITLE = "ff00ff";

// Line breaks become blanks, as each piece has to stay one line of the log. Only the text is
// escaped, not the colour, so the colour has to come from the code and not from a player.
std::string markup(const WarSpekTextItem::Segment& segment) {
  std::string text = core::escapeMarkup(segment.text);
  std::ranges::replace_if(
      text, [](char c) { return c == '\n' || c == '\r'; }, ' ');
  return "<font color='#" + std::string(segment.colour) + "' size='35'>" + text + "</font>";
}

// The sender's nation in its colour, with which every chat line begins.
Segments nationTag(std::int32_t nation) {
  constexpr std::pair<const char*, const char*> NATIONS[] = {
      {"0d6bd7", "qv_ac_733"}, {"0ca30c", "qv_ac_734"}, {"db1c0b", "qv_ac_735"}};
  // Nation 2 takes entry 1, `0ca30c`. Any other number than 1 to 3 gives no tag, and the line
  // begins with the name.
  if (nation < 1 || nation > 3) return {};
  const auto [colour, key] = NATIONS[nation - 1];
  return {{colour, "【" + Language::getstr(key) + "】"}};
}

void addTitles(Segments& line, std::initializer_list<std::string> titles) {
  for (const std::string& title : titles)
    if (!title.empty()) line.push_back({TITLE, "[" + title + "]"});
}

}  // namespace

std::string_view WarSpekTextItem::getPinzhiColor(std::int32_t quality) {
  constexpr std::string_view COLOURS[] = {WHITE, "108822", "0000aa", "bb00bb", "fe3f0a", "fe3f0a"};
  // Quality 3 reads entry 2, `0000aa`; 5 and 6 share a colour.
  return quality >= 1 && quality <= 6 ? COLOURS[quality - 1] : WHITE;
}

void WarSpekTextItem::addLine(Channel channel, const Segments& segments) {
  std::string line;
  for (const Segment& segment : segments) line += markup(segment);
  addPiece(channel, std::move(line));
}

void WarSpekTextItem::addPiece(Channel channel, std::string line) {
  std::vector<std::string>& pieces = pages_[at(channel)].pieces;
  pieces.push_back(std::move(line));
  // A page starts with one empty piece, by which `isEmpty` knows it. That piece counts here too
  // and is the first to go, when the 25th piece arrives. `PIECES` must stay above 1, or a page
  // with a line would pass for empty.
  if (pieces.size() > PIECES) pieces.erase(pieces.begin());
  changed(channel);
}

std::string WarSpekTextItem::text(Channel channel) const {
  return core::join(pages_[at(channel)].pieces, "&#xA;");
}

void WarSpekTextItem::addWarStarText(const std::string& names) {
  addLine(Channel::Battle, {{WHITE, Language::getstr("qv_ac_748")},
                            {"ff8800", names},
                            {WHITE, Language::getstr("qv_ac_749")}});
}

// Lines for an opponent's action have fewer blanks between their words than those of the own side.
void WarSpekTextItem::addWarText(const std::string& attacker, const std::string& skill,
                                 const std::string& target, const std::string& damage,
                                 bool opponentActs) {
  const std::string gap = opponentActs ? "" : " ";
  // The colours go by side, not by role, so the two names swap theirs when the opponent acts.
  addLine(Channel::Battle,
          {{opponentActs ? OTHER_SIDE : OWN_SIDE, attacker},
           {BLACK, " " + Language::getstr("qv_ac_742") + gap},
           {SKILL, skill},
           {BLACK, (opponentActs ? "  " : " ") + Language::getstr("qv_ac_743") + gap},
           {opponentActs ? OWN_SIDE : OTHER_SIDE, target},
           {BLACK, gap + Language::getstr("qv_ac_744") + gap},
           {RED, damage},
           {BLACK, gap + Language::getstr("qv_ac_745")}});
}

void WarSpekTextItem::addWarFantanText(const std::string& attacker, const std::string& amount,
                                       bool ownSide) {
  addLine(Channel::Battle, {{ownSide ? OWN_SIDE : OTHER_SIDE, attacker},
                            {BLACK, Language::getstr("qv_ac_746")},
                            {RED, amount},
                            {BLACK, Language::getstr("qv_ac_747")}});
}

void WarSpekTextItem::addGetDataErr() {
  addLine(Channel::Battle, {{BLACK, Language::getstr("qv_ac_741")}});
}

void WarSpekTextItem::addSelfText(Channel channel, const std::string& text,
                                  const std::string& partner) {
  if (text.empty()) return;
  const model::UserInfo& me = actions::info();
  Segments line = nationTag(me.zhenying);
  if (channel == Channel::Private) {
    line.push_back({SENDER, Language::getstr("qv_ac_736")});
    line.push_back({BLACK, Language::getstr("qv_ac_737")});
    line.push_back({SENDER, partner});
  } else {
    line.push_back({BLACK, me.myName});
    addTitles(line, {me.chenghao1, me.chenghao2, me.chenghao3, me.chenghao4});
  }
  line.push_back(
      {BLACK, (channel == Channel::World ? "说：" : Language::getstr("qv_ac_738")) + text});
  addLine(channel, line);
}

void WarSpekTextItem::addWordText(std::string_view received) {
  std::vector<std::string> fields = core::splitToKeep(received, '|');
  const std::int32_t code = core::toInteger(fields[0]);
  if ((code == 6 || code == 7) && fields.size() > 1)  // a system notice, which may hold markup
    return addPiece(Channel::World, markup({RED, Language::getstr("qv_ac_739")}) +
                                        "<font size='35'>" + core::changeHtmlText(fields[1]) +
                                        "</font>");
  // Codes 2 to 4 are the channel numbers themselves. The check below must come before any use of
  // `at(channel)`, which would index outside the pages for a code such as 0 or 5.
  const auto channel = static_cast<Channel>(code);
  const bool guild = channel == Channel::Guild;
  if (code < 2 || code > 4 || fields.size() != (guild ? 13 : 11)) return;

  // Aligns both forms with the enum below. A guild line loses 2 of its 13 fields and keeps the ten
  // named ones and the text. Another line loses 1 of 11, so its text sits at 9, the place of
  // `GUILD`; hence `GUILD` is read for guild lines only, and the text is taken from the back.
  fields.erase(fields.begin(), fields.begin() + (guild ? 2 : 1));
  enum { NAME, FACE, LEVEL, POWER, ID, TITLE_1, TITLE_2, TITLE_3, NATION, GUILD };
  const model::ChatSender sender{fields[ID],   fields[ID],    fields[LEVEL],
                                 fields[NAME], fields[POWER], fields[FACE]};
  // A blocked sender's line is dropped, but the sender is still listed, so as to be unblocked.
  if (model::SiliaoLib::isHave(model::SiliaoLib::keyOf(sender.id)))
    return addSender(channel, sender);
  if (guild && core::toInteger(fields[GUILD]) != actions::info().clanid) return;

  Segments line = nationTag(core::toInteger(fields[NATION]));
  line.push_back({SENDER, sender.username});
  if (channel != Channel::Private)
    addTitles(line, {fields[TITLE_1], fields[TITLE_2], fields[TITLE_3]});
  const char* says = channel == Channel::Private ? "qv_ac_740" : "qv_ac_738";
  line.push_back({BLACK, Language::getstr(says) + fields.back()});
  addLine(channel, line);
  addSender(channel, sender);
}

void WarSpekTextItem::addSender(Channel channel, model::ChatSender sender) {
  std::vector<model::ChatSender>& list = pages_[at(channel)].senders;
  // A known sender keeps the old place and the data of the earlier line. As this comes before the
  // trimming, a repeated sender pushes nobody out of a full list.
  if (std::ranges::count(list, sender.id, &model::ChatSender::id)) return;
  if (list.size() == SENDERS) list.erase(list.begin());
  list.push_back(std::move(sender));
}

// Refers to the live list, which the next received line may change; a caller that needs it for
// longer has to copy it.
const std::vector<model::ChatSender>& WarSpekTextItem::senders(Channel channel) const {
  return pages_[at(channel)].senders;
}

}  // namespace battle
