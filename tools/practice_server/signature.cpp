#include "practice_server/signature.h"

#include "platform/digest.h"

namespace practice {

// The body is QUERY&ssk=KEY& _userid=DIGEST, with a blank before "_userid". The digest covers all
// that precedes it, the salt, and the key once more. `pid` covers the whole body.
std::optional<Refusal> checkSignature(const core::Settings& settings, const Keys& keys,
                                      const Values& address, std::string_view body) {
  if (valueOf(address, "sn") != keys.session)
    return Refusal{OTHER_SESSION, "sn is not this session's key"};
  if (valueOf(address, "pid") !=
      platform::md5(settings.constant + valueOf(address, "lv") + std::string(body)))
    return Refusal{GARBLED, "pid does not fit lv and the body"};

  constexpr std::string_view DIGEST = "& _userid=";
  const std::size_t end = std::min(body.rfind(DIGEST), body.size());
  const std::string query(body.substr(0, end));
  if (!query.ends_with("&ssk=" + keys.rolling))
    return Refusal{OTHER_SESSION, "ssk is not the key of the last reply"};
  const std::string digest = platform::md5(query + settings.salt + keys.rolling);
  if (body.substr(end) != std::string(DIGEST) + digest)
    return Refusal{GARBLED, "_userid does not fit the command"};
  return std::nullopt;
}

}  // namespace practice
