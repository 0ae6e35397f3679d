#include "practice_server/messages.h"

#include <algorithm>
#include <array>
#include <sys/socket.h>
#include <sys/time.h>

#include "core/convert.h"
#include "core/formatting.h"
#include "platform/digest.h"
#include "platform/json.h"
#include "platform/log.h"

namespace practice {
namespace {

using core::split;
using Parts = std::vector<std::string_view>;

// The stretch of a text from its part `first` to its part `last`, separators included.
std::string between(std::string_view first, std::string_view last) {
  return {first.data(), last.data() + last.size()};
}

// How many UTF-16 units a text has: one a character, and two beyond the basic plane.
std::size_t units(std::string_view text) {
  std::size_t count = 0;
  for (const char c : text) {
    const auto byte = static_cast<unsigned char>(c);
    if ((byte & 0xC0) != 0x80) count += byte >= 0xF0 ? 2 : 1;
  }
  return count;
}

void write(tests::Peer& peer, const std::string& line) {
  const std::string json = platform::writeJson({{"msg", line}});
  const std::string length = std::to_string(units(json));
  if (length.size() > 4) return platform::log("practice server: too long for a frame: ", line);
  // A client that doesn't read any more is given up.
  if (!peer.write("push" + std::string(4 - length.size(), '0') + length + json)) peer.hangUp();
}

constexpr std::size_t DIGEST = 32;
constexpr std::size_t LONGEST = 4096;  // bytes; a chat line that hasn't ended by then never will

bool beginsText(std::string_view bytes) {
  return std::ranges::any_of(std::array{"login,", "heart,", "semsg,", "bpmsg,", "ggmsg,"},
                             [&](const char* kind) { return bytes.starts_with(kind); });
}

bool endsSigned(std::string_view text) {
  return text.size() > DIGEST &&
         text.find_last_not_of("0123456789abcdef") == text.size() - DIGEST - 1 &&
         text[text.size() - DIGEST - 1] == ',';
}

// A client's texts have no separator: one ends where the next begins with a word such as "heart,".
// A player may type such a word, so a chat line ends only after its digest. Returns 0 while the
// first text is incomplete.
std::size_t lengthOfFirstText(std::string_view bytes) {
  const bool chat = bytes.starts_with("semsg,") || bytes.starts_with("bpmsg,");
  for (std::size_t end = 1; end <= bytes.size(); ++end)
    if ((end == bytes.size() || beginsText(bytes.substr(end))) &&
        (!chat || endsSigned(bytes.substr(0, end))))
      return end;
  return bytes.size() > LONGEST ? bytes.size() : 0;
}

// A client drops a line that has a field too many, so a bar inside one becomes a full-width bar.
std::string joined(const Parts& fields) {
  std::string line;
  for (const std::string_view field : fields) {
    if (!line.empty()) line += '|';
    for (const char c : field) line += c == '|' ? "｜" : std::string(1, c);
  }
  return line;
}

}  // namespace

Messages::Messages(const core::Settings& settings, World& world)
    : salt_(settings.chat_salt),
      neighbour_(world.player("neighbour").role),
      smallTalk_(world.news.at("small_talk")),
      server_([this](tests::Peer& peer) { serve(peer); }, settings.message_port) {}

void Messages::push(const std::string& line) {
  const std::lock_guard lock(guard_);
  for (const Listener& listener : listeners_) write(listener.peer, line);
}

void Messages::drop() {
  const std::lock_guard lock(guard_);
  for (const Listener& listener : listeners_) listener.peer.hangUp();
}

void Messages::serve(tests::Peer& peer) {
  const timeval patience{.tv_sec = 0, .tv_usec = 200'000};
  ::setsockopt(peer.socket(), SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
  std::unique_lock lock(guard_);
  const auto listener = listeners_.insert(listeners_.end(), Listener{peer});
  std::string unread;
  while (true) {
    lock.unlock();
    const std::string bytes = peer.read();
    lock.lock();
    if (bytes.empty()) break;
    unread += bytes;
    while (const std::size_t length = lengthOfFirstText(unread)) {
      hear(*listener, std::string_view(unread).substr(0, length));
      unread.erase(0, length);
    }
  }
  listeners_.erase(listener);
}

void Messages::hear(Listener& from, std::string_view text) {
  const Parts fields = split(text, ',');
  const std::string_view kind = fields.front();
  if (kind == "login" && fields.size() >= 4) {
    from.id = fields[2];
    const std::string name = core::escapeMarkup(between(fields[3], fields.back()));
    write(from.peer, joined({"5", "主公" + name + "驾到，三军肃立！"}));
  } else if (from.id.empty()) {
    platform::log("practice server: a message comes before the login");
  } else if (kind == "ggmsg" && fields.size() >= 3) {
    const std::string announcement = joined({"5", between(fields[2], fields.back())});
    for (const Listener& listener : listeners_) write(listener.peer, announcement);
  } else if ((kind == "semsg" && fields.size() >= 9) || (kind == "bpmsg" && fields.size() >= 10)) {
    passOn(from, fields);
  } else if (kind != "heart") {
    platform::log("practice server: no message is ", text);
  }
}

// kind, server, to whom, name, level, power, portrait, the guild if it is for one, what is said,
// the digest. What is said: id, four titles, nation, the guild again, the text; the digest leaves
// the guild out.
void Messages::passOn(Listener& from, const Parts& chat) {
  const bool guild = chat.front() == "bpmsg";
  const std::string whole = between(chat[guild ? 8 : 7], chat[chat.size() - 2]);
  const Parts said = split(whole, '|');
  const std::size_t last = guild ? 7 : 6;
  if (said.size() <= last) return platform::log("practice server: no chat line is ", whole);
  const std::string text = between(said[last], said.back());
  const std::string server(chat[1]);
  if (platform::md5(between(said[0], said[5]) + '|' + text + salt_ + server) != chat.back())
    return platform::log("practice server: a chat line has a wrong digest");
  if (said[0] != from.id)
    return platform::log("practice server: ", from.id, " speaks as ", said[0]);

  const std::string_view to = chat[2];
  Parts fields{to == "0" ? "2" : "3",
               chat[3],
               chat[6],
               chat[4],
               chat[5],
               said[0],
               said[1],
               said[2],
               said[3],
               said[5],
               text};
  if (guild) {  // everybody hears it: each client knows its own guild
    fields.front() = "0";
    fields.insert(fields.begin(), "4");
    fields.insert(fields.end() - 1, chat[7]);
  }
  const std::string line = joined(fields);
  // The speaker is left out, since his client shows his own line by itself.
  for (const Listener& listener : listeners_)
    if (listener.id != from.id && !listener.id.empty() && (to == "0" || to == listener.id))
      write(listener.peer, line);
  if (!guild) answer(from, to);
}

// The neighbour answers, so that a player who practises alone has somebody to talk to and to block.
// He falls silent while somebody plays him.
void Messages::answer(Listener& speaker, std::string_view to) {
  const auto his = [this](const char* key) { return core::toText(neighbour_.at(key)); };
  const auto title = [this](const char* key) {
    return core::toText(neighbour_.at("chenghao").at(key));
  };
  const bool played = std::ranges::count(listeners_, his("sid"), &Listener::id) > 0;
  if (played || (to != "0" && to != his("sid"))) return;
  const std::string attributes = his("abt");  // the fighting power comes last
  const std::string words = smallTalk_.at(speaker.answers++ % smallTalk_.size());
  write(speaker.peer, joined({to == "0" ? "2" : "3", his("username"), his("headurl"), his("level"),
                              split(attributes, ',').back(), his("sid"), title("1"), title("2"),
                              title("3"), his("zheny"), words}));
}

}  // namespace practice
