/*
 * Parses server text, repairing its UTF-8 only if the first try fails, and reads the result code,
 * with NaN as none.
 */
#include "net/reply.h"

#include <cmath>

#include "platform/utf8.h"

namespace net {

int Reply::ret() const {
  return has("ret") && !std::isnan(real("ret")) ? integer("ret") : NO_CODE;
}

std::optional<platform::Json> parseReply(std::string_view text) {
  if (auto json = platform::parseJson(text)) return json;
  return platform::parseJson(platform::toUtf8(platform::fromUtf8(text)));
}

}  // namespace net
