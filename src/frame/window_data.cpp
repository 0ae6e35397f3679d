/*
 * Brings the loosely typed data of a window request into JSON, and picks from a script's event the
 * part that a window wants.
 */
#include "frame/window_data.h"

#include "platform/log.h"
#include "platform/type_name.h"

namespace frame {
namespace {

template <class... Kinds>
std::optional<platform::Json> asOneOf(const std::any& data) {
  // any_cast matches exact types only, without conversion: an int is taken, but a float or a short
  // leaves `json` empty.
  std::optional<platform::Json> json;
  const auto take = [&json](const auto* value) {
    if (value) json.emplace(*value);
  };
  (take(std::any_cast<Kinds>(&data)), ...);
  return json;
}

}  // namespace

std::optional<platform::Json> looseData(const std::any& data) {
  if (const auto* reply = std::any_cast<net::Reply>(&data)) return reply->json();
  if (const auto* fields = std::any_cast<core::Fields>(&data)) return fields->json();
  return asOneOf<platform::Json, int, unsigned, std::int64_t, std::size_t, double, std::string,
                 const char*>(data);
}

const platform::Json& dataMember(const platform::Json& event) {
  static const platform::Json NONE;
  if (!event.is_object()) return event;
  // "data" wins over "type", and an object with neither gives `NONE`. That one is static because
  // the caller gets a reference.
  return event.contains("data") ? event["data"] : event.contains("type") ? event["type"] : NONE;
}

void logMisfit(const core::WindowRequest& request, const std::type_info& wanted) {
  platform::log('"', request.windowName, "\" takes ", platform::fullName(wanted), ", not ",
                platform::fullName(request.data.type()));
}

}  // namespace frame
