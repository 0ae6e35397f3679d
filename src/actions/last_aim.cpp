#include "actions/last_aim.h"

#include <map>

namespace actions {

Step lastAim(const std::string& command, Step lead) {
  static std::map<std::string, Step> aims;
  aims.insert_or_assign(command, std::move(lead));
  return [command](const Reply& reply) {
    const Step aim = aims.at(command);  // a copy, since it may ask again
    aim(reply);
  };
}

}  // namespace actions
