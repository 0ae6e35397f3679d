/*
 * Sends a gift code to the server and shows one of two messages, depending on whether the reply's
 * `ret` is 0.
 */
#include "features/profile/commands.h"

#include "actions/steps.h"
#include "core/language.h"

namespace profile {

void cdkgift(const std::string& code) {
  actions::Command("codegift")
      .with("code", code)
      .answered([](const net::Reply& reply) {
        core::alertWindowQV(core::Language::getstr(reply.ret() == 0 ? "qv_ac_72" : "qv_ac_71"));
      })
      .send();
}

}  // namespace profile
