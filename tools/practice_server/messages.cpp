#include "practice_server/messages.h"

#include <sys/socket.h>
#include <sys/time.h>

#include "core/convert.h"
#include "platform/digest.h"
#include "platform/json.h"
#include "platform/log.h"

namespace practice {
namespace {

using core::split;
using Parts = std::vector<std::string_view>;

// From one part of a text to another, with what stands between them.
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

// Nothing parts the texts of a client but the kind with which each begins.
Parts partTexts(std::string_view bytes) {
  const auto begins = [](std::string_view text) {
    for (const char* kind : {"login,", "heart,", "semsg,", "bpmsg,", "ggmsg,"})
      if (text.starts_with(kind)) return true;
    return false;
  };
  Parts texts;
  while (!bytes.empty()) {
    std::size_t end = 1;
    while (end < bytes.size() && !begins(bytes.substr(end))) ++end;
    texts.push_back(bytes.substr(0, end));
    bytes.remove_prefix(end);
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
    for (const std::string_view text : partTexts(bytes)) hear(*listener, text);
  }
  listeners_.erase(listener);
}

void Messages::hear(Listener& from, std::string_view text) {
  const Parts fields = split(text, ',');
  const std::string_view kind = fields.front();
  if (kind == "login" && fields.size() >= 4) {
    from.id = fields[2];
    write(from.peer, "5|主公" + between(fields[3], fields.back()) + "驾到，三军肃立！");
  } else if (kind == "ggmsg" && fields.size() >= 3) {
    const std::string announcement = "5|" + between(fields[2], fields.back());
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
void Messages::passOn(const Listener& from, const Parts& chat) {
  const bool guild = chat.front() == "bpmsg";
  const std::string whole = between(chat[guild ? 8 : 7], chat[chat.size() - 2]);
  const Parts said = split(whole, '|');
  const std::size_t last = guild ? 7 : 6;
  if (said.size() <= last) return platform::log("practice server: no chat line is ", whole);
  const std::string text = between(said[last], said.back());
  const std::string server(chat[1]);
  if (platform::md5(between(said[0], said[5]) + '|' + text + salt_ + server) != chat.back())
    return platform::log("practice server: a chat line has a wrong digest");

  const std::string_view to = chat[2];
  std::string line = guild ? "4|0" : to == "0" ? "2" : "3";
  for (const std::string_view field :
       {chat[3], chat[6], chat[4], chat[5], said[0], said[1], said[2], said[3], said[5]})
    (line += '|') += field;
  if (guild) (line += '|') += chat[7];
  line += '|' + text;
  // The client itself shows what its player says.
  for (const Listener& listener : listeners_)
    if (&listener != &from && (to == "0" || to == listener.id)) write(listener.peer, line);
}

}  // namespace practice
