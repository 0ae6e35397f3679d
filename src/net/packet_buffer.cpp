/*
 * Cuts a growing byte buffer into JSON messages by lengths that count UTF-16 units, while the
 * bytes are UTF-8. Whatever is incomplete stays for the next call.
 */
#include "net/packet_buffer.h"

#include <algorithm>

#include "net/reply.h"
#include "platform/utf8.h"

namespace net {
namespace {

constexpr std::size_t NOT_YET = std::string_view::npos;

// The bytes without a last character that has only partly arrived.
std::string_view wholeCharacters(std::string_view bytes) {
  for (std::size_t back = 1; back <= std::min<std::size_t>(3, bytes.size()); ++back) {
    const auto byte = static_cast<unsigned char>(bytes[bytes.size() - back]);
    // Looks back for the character's first byte. With E4 BD at the end, E4 is 2 back but needs 3
    // bytes, so both are held back.
    if ((byte & 0xC0) == 0x80) continue;
    const std::size_t needed = byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : byte >= 0xC0 ? 2 : 1;
    return needed > back ? bytes.substr(0, bytes.size() - back) : bytes;
  }
  return bytes;
}

std::size_t after(std::string_view text, std::size_t at, int units) {
  while (units > 0 && at < text.size()) units -= platform::nextCharacter(text, at) > 0xFFFF ? 2 : 1;
  // NOT_YET if the text ends before enough units have come; characters above U+FFFF count as two.
  return units > 0 ? NOT_YET : at;
}

int lengthIn(std::string_view digits) {
  const bool plain = digits.size() == 4 && digits.find_first_not_of("0123456789") == digits.npos;
  // Anything but four digits gives 0, hence an empty message, which is no JSON and counts as
  // damaged.
  return plain ? core::toInteger(digits) : 0;
}

}  // namespace

std::vector<core::Fields> PacketBuffer::getPackets() {
  std::vector<core::Fields> packets;
  const std::string_view text = wholeCharacters(bytes_);
  std::size_t begin = 0;
  while (true) {
    // In "abcd0002{}" the head ends at 8 and the message at 10.
    const std::size_t head = after(text, begin, 8);
    if (head == NOT_YET) break;
    const std::size_t digits = after(text, begin, 4);
    const std::size_t end = after(text, head, lengthIn(text.substr(digits, head - digits)));
    if (end == NOT_YET) break;
    auto packet = parseReply(text.substr(head, end - head));
    if (!packet) {
      clear();
      return {};
    }
    packets.emplace_back(std::move(*packet));
    begin = end;
  }
  // Comes last, since `text` is a view of these bytes.
  bytes_.erase(0, begin);
  return packets;
}

}  // namespace net
