#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/fields.h"

namespace login {

struct ServerData {
  enum State { MAINTENANCE = 0, BUSY = 3, FULL = 6, OPENING_SOON = 7 };

  std::string id, name;
  std::int32_t status = 0;
  std::string statustitle;
  std::string recommend;  // "1": the server is recommended
  std::int32_t serverindex = 1;

  bool closed() const { return status == MAINTENANCE || status == OPENING_SOON; }
  std::string number() const { return "S" + std::to_string(serverindex); }
};

// Keeps the reply's order. A build under review gets only its one server.
std::vector<ServerData> readServers(const core::Fields& reply);

// The server with this id, or else the last recommended one. For id 0, the first recommended one.
const ServerData* chooseServer(const std::vector<ServerData>& servers, std::int32_t id);

}  // namespace login
