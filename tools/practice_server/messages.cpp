#include "practice_server/messages.h"

#include <sys/socket.h>
#include <sys/time.h>

#include "platform/digest.h"
#include "platform/json.h"
#include "platform/log.h"

namespace practice {
namespace {

using Parts = std::vector<std::string>;

constexpr std::size_t LONGEST = 9999;  // its length is told in four digits

Parts split(std::string_view text, char separator) {
  Parts parts(1);
  for (const char c : text) {
    if (c == separator)
      parts.emplace_back();
    else
      parts.back() += c;
  }
  return parts;
}

std::string join(const Parts& parts, std::size_t begin, std::size_t end, char separator) {
  std::string text;
  for (std::size_t i = begin; i < end; ++i)
    text += (i == begin ? "" : std::string(1, separator)) + parts[i];
  return text;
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

// Nothing parts the texts of a client: each begins with its kind and the game server's number.
Parts partTexts(std::string_view bytes) {
  Parts texts;
  for (; !bytes.empty(); bytes.remove_prefix(1)) {
    bool begins = texts.empty();
    for (const char* kind : {"login,", "heart,", "semsg,", "bpmsg,", "ggmsg,"})
      begins = begins || (bytes.starts_with(kind) && bytes.size() > 6 && std::isdigit(bytes[6]));
    if (begins) texts.emplace_back();
    texts.back() += bytes.front();
  }
  return texts;
}

}  // namespace

Messages::Messages(const core::Settings& settings)
    : salt_(settings.chat_salt),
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
  while (true) {
    lock.unlock();
    const std::string bytes = peer.read();
    lock.lock();
    if (bytes.empty()) break;
    for (const std::string& text : partTexts(bytes)) hear(*listener, text);
  }
  listeners_.erase(listener);
}

void Messages::hear(Listener& from, const std::string& text) {
  const Parts fields = split(text, ',');
  const std::string& kind = fields.front();
  if (kind == "login" && fields.size() >= 4) {
    from.id = fields[2];
    write(from.peer, "5|主公" + join(fields, 3, fields.size(), ',') + "驾到，三军肃立！");
  } else if (kind == "ggmsg" && fields.size() >= 3) {
    const std::string announcement = "5|" + join(fields, 2, fields.size(), ',');
    for (const Listener& listener : listeners_) write(listener.peer, announcement);
  } else if ((kind == "semsg" && fields.size() >= 9) || (kind == "bpmsg" && fields.size() >= 10)) {
    passOn(from, fields);
  } else if (kind != "heart") {
    platform::log("practice server: no message is ", text);
  }
}

// kind, server, to whom, name, level, power, portrait, the guild if it is for one, the signed part,
// the digest. The signed part: id, four titles, nation, the guild again, the text.
void Messages::passOn(const Listener& from, const Parts& chat) {
  const bool guild = chat.front() == "bpmsg";
  Parts said = split(join(chat, guild ? 8 : 7, chat.size() - 1, ','), '|');
  if (guild && said.size() > 7) said.erase(said.begin() + 6);
  if (said.size() < 7 ||
      platform::md5(join(said, 0, said.size(), '|') + salt_ + chat[1]) != chat.back())
    return platform::log("practice server: a chat line with a wrong digest");

  const std::string& to = chat[2];
  std::string line = guild ? "4|0" : to == "0" ? "2" : "3";
  for (const std::string& field :
       {chat[3], chat[6], chat[4], chat[5], said[0], said[1], said[2], said[3], said[5]})
    line += '|' + field;
  if (guild) line += '|' + chat[7];
  line += '|' + join(said, 6, said.size(), '|');
  // The client itself shows what its player says.
  for (const Listener& listener : listeners_)
    if (&listener != &from && (to == "0" || to == listener.id)) write(listener.peer, line);
}

}  // namespace practice
