#pragma once

#include <any>
#include <optional>
#include <string>
#include <type_traits>

#include "core/events.h"
#include "net/reply.h"

namespace frame {

// A request's data as JSON, if it is JSON, a reply, a number or a text. None for a record or a
// struct.
std::optional<platform::Json> looseData(const std::any& data);
// The member "data" of a script's event, or else its "type", or else the whole event.
const platform::Json& dataMember(const platform::Json& event);
void logMisfit(const core::WindowRequest& request, const std::type_info& wanted);

// The data of a request as the kind that its window takes: a number, a text, `Fields`, a record, or
// a struct of its own, which a script can give as well if it has `static Data read(const Fields&)`.
// Where there is none, or none of that kind, the window gets an empty one.
template <class Data>
Data dataOf(const core::WindowRequest& request) {
  if (const auto* given = std::any_cast<Data>(&request.data)) return *given;
  if (!request.data.has_value()) return Data{};
  if constexpr (std::is_same_v<Data, core::Fields>)
    if (const auto* reply = std::any_cast<net::Reply>(&request.data)) return *reply;

  if (const auto loose = looseData(request.data)) {
    if constexpr (std::is_base_of_v<core::Fields, Data>)
      return Data(loose->contains("data") ? loose->at("data") : *loose);
    else if constexpr (std::is_integral_v<Data>)
      return static_cast<Data>(core::toInteger(dataMember(*loose)));
    else if constexpr (std::is_floating_point_v<Data>)
      return static_cast<Data>(core::toReal(dataMember(*loose)));
    else if constexpr (std::is_same_v<Data, std::string>)
      return core::toText(dataMember(*loose));
    else if constexpr (requires { Data::read(core::Fields()); })
      return Data::read(core::Fields(*loose));
  }
  logMisfit(request, typeid(Data));
  return Data{};
}

}  // namespace frame
