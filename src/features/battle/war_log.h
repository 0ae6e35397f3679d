#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "model/block_list.h"
#include "net/reply.h"
#include "platform/signal.h"

namespace battle {

inline constexpr std::string_view WHITE = "ffffff";  // the colour of plain words in the log

// What the log box can show; the numbers are those that the page is opened with.
enum class Channel { Battle = 1, World = 2, Private = 3, Guild = 4 };

// Which lines the end of a fight brings, beside those of its rewards.
enum class EndKind {
  Plain = 0,
  Arena = 1,
  NationArena = 2,
  TeamArena = 3,
  Stronghold = 4,
  Tournament = 5,
  MineBossWon = 88,
  Idle = 99
};
enum class Result { None, Won, Lost };

// The battle log and the three chats, as markup. Each keeps its newest lines only, so memory
// doesn't grow over days. Players' texts are escaped, so they can't inject markup.
class WarSpekTextItem {
 public:
  static constexpr std::size_t PIECES = 24, SENDERS = 12;

  // A stretch of plain text in a colour of six hexadecimal digits, or "0" for black.
  struct Segment {
    std::string_view colour;
    std::string text;
  };
  void addLine(Channel channel, const std::vector<Segment>& segments);
  platform::Signal<Channel> changed;

  void addWarStarText(const std::string& names);
  void addKuafuiWarStarText(const std::string& label) { addWarStarText(label); }
  void addWarText(const std::string& attacker, const std::string& skill, const std::string& target,
                  const std::string& damage, bool opponentActs);
  void addWarFantanText(const std::string& attacker, const std::string& amount,
                        bool ownSide = true);
  void addGetDataErr();
  // Writes the last lines of a fight, and also credits the rewards in `reply`: see end_text.cpp.
  void addWarEndText(Result result, const net::Reply& reply, EndKind mode = EndKind::Plain,
                     std::int32_t bossId = 0, bool draw = false);

  void addSelfText(Channel channel, const std::string& text, const std::string& partner);
  void addWordText(std::string_view line);  // takes a line of the message server

  std::string text(Channel channel) const;
  bool isEmpty(Channel channel) const { return pages_[at(channel)].pieces.size() == 1; }
  std::string getWarText() const { return text(Channel::Battle); }
  std::string getWordText() const { return text(Channel::World); }
  std::string getPrivateText() const { return text(Channel::Private); }
  std::string getJuntunText() const { return text(Channel::Guild); }
  const std::vector<model::ChatSender>& senders(Channel channel) const;  // the oldest first

  static std::string_view getPinzhiColor(std::int32_t quality = 1);

 private:
  struct Page {
    std::vector<std::string> pieces{""};  // one for each line; `text` joins them with line feeds
    std::vector<model::ChatSender> senders;
  };
  void addPiece(Channel channel, std::string markup);
  void addSender(Channel channel, model::ChatSender sender);
  static std::size_t at(Channel channel) { return static_cast<std::size_t>(channel) - 1; }

  std::array<Page, 4> pages_;
};

}  // namespace battle
