#include "features/team/commands.h"

#include "actions/steps.h"

namespace team {

using namespace actions;

void team_login() {
  Command("zd_login")
      .done([](const Reply& reply) {
        info().zuduicount = static_cast<std::int32_t>(reply.list("list").size());
        core::send(TEAM_LISTS, reply);
        core::openPage("qvzudui");
      })
      .otherwise([] { core::openPage("qvzudui", 2); })
      .send();
}

}  // namespace team
