/*
 * Turns the server list of a reply into `ServerData` and finds the entry to preselect.
 * `readServers` keeps all entries, or at most one if `shenhe_show_serverid` is not 0.
 * `chooseServer` returns a pointer into the vector it is given, or null if nothing fits, so that
 * vector must outlive the pointer.
 */
#include "features/login/servers.h"

#include "core/public_data.h"

namespace login {

std::vector<ServerData> readServers(const core::Fields& reply) {
  const std::int32_t reviewed = core::PublicData::getInstance().shenhe_show_serverid;
  std::vector<ServerData> servers;
  for (const core::Fields& entry : reply.list("serverlist")) {
    ServerData server{entry.text("id"), entry.text("name"), entry.integer("status"),
                      entry.text("statustitle"), entry.text("recommend")};
    if (entry.has("serverindex")) server.serverindex = entry.integer("serverindex");
    if (reviewed == 0) {
      servers.push_back(std::move(server));
    } else if (entry.integer("id") == reviewed) {
      // The fixed status and "1" make this server open and recommended, whatever the reply says of
      // it.
      return {{server.id, server.name, ServerData::BUSY, server.statustitle, "1"}};
    }
  }
  return servers;
}

// Merged servers share an id: of those the last one counts.
const ServerData* chooseServer(const std::vector<ServerData>& servers, std::int32_t id) {
  const ServerData *wanted = nullptr, *recommended = nullptr;
  for (const ServerData& server : servers) {
    if (id != 0 && core::toInteger(server.id) == id) wanted = &server;
    // With servers 4 and 9 recommended, id 0 keeps 4, while an id that is not in the list ends
    // with 9.
    if (server.recommend == "1" && (id != 0 || !recommended)) recommended = &server;
  }
  return wanted ? wanted : recommended;
}

}  // namespace login
