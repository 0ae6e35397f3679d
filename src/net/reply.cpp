#include "net/reply.h"

#include "platform/utf8.h"

namespace net {

std::optional<platform::Json> parseReply(std::string_view text) {
  if (auto json = platform::parseJson(text)) return json;
  return platform::parseJson(platform::toUtf8(platform::fromUtf8(text)));
}

}  // namespace net
