/*
 * Answers the requests to the login server. kindOf sorts a request by its path and `md`, and
 * answer builds the reply for that kind. An empty kind has to be sorted out before answer, which
 * treats whatever it doesn't recognise as a login. Credentials become an account name in
 * accountOf, and enter turns that name and a server id into roles, each admitted through `admit_`.
 */
#include "practice_server/login.h"

namespace practice {
namespace {

Json refusal(const char* why) {
  return {{"ret", 1}, {"msg", why}};
}

// The order of the keys is their rank, and an empty value counts as missing.
std::string firstOf(const Values& values, std::initializer_list<const char*> keys) {
  for (const char* key : keys)
    if (std::string value = valueOf(values, key); !value.empty()) return value;
  return "";
}

}  // namespace

std::string Login::kindOf(std::string_view path, const Values& values) {
  if (path.ends_with("/login/notice.php")) return "notice";
  if (path.ends_with("/notice.html")) return "page";
  if (path.ends_with("/login/serverNew.php") || path.ends_with("/login/server.php"))
    return "servers";
  if (!path.ends_with("/login/io.php") && !path.ends_with("/login//io.php")) return "";
  const std::string md = valueOf(values, "md");
  // "checklogin" becomes "check", "join" and "login" stay as they are, and any other `md` gives an
  // empty kind.
  return md == "checklogin" ? "check" : md == "join" || md == "login" ? md : "";
}

std::string Login::answer(const std::string& kind, const Values& values, bool isGet) {
  if (kind == "notice") return platform::writeJson(world_.login["notice"]);
  if (kind == "page") return world_.login["page"];
  if (kind == "join") return platform::writeJson(join(values));
  if (kind == "servers") {
    // A copy, so that `players` is kept from the client but stays in the world, where enter needs
    // it.
    Json list = world_.login["servers"];
    for (Json& server : list) server.erase("players");
    return platform::writeJson({{"serverlist", list}});
  }
  const std::string account = accountOf(values);
  // A check by GET gets a bare word, any other a JSON object with the `uid`.
  if (kind == "check" && isGet) return account.empty() ? "FAIL" : "SUCCESS";
  return platform::writeJson(account.empty()   ? refusal("帐号或密码不正确")
                             : kind == "check" ? Json{{"ret", 0}, {"uid", account}}
                                               : enter(account, valueOf(values, "serverid")));
}

Json Login::join(const Values& values) {
  const std::string account = valueOf(values, "email"), password = valueOf(values, "pwd");
  if (account.size() < 6 || account.size() > 16) return refusal("帐号须为6至16位");
  if (password.size() < 6 || password.size() > 16) return refusal("密码须为6至16位");
  if (password != valueOf(values, "pwd2")) return refusal("两次输入的密码不一致");
  // emplace changes nothing if the account exists, so the first password stays valid.
  if (!passwords_.emplace(account, password).second) return refusal("此帐号已有人使用");
  return {{"ret", 0}};
}

// Registered accounts are looked up by name and password. For a channel, the first filled key of
// each list gives user and proof, and `sns` goes before the user: user 7 of channels "a" and "b"
// has the accounts "a:7" and "b:7".
std::string Login::accountOf(const Values& values) const {
  if (valueOf(values, "t") == "self") {
    const auto known = passwords_.find(valueOf(values, "email"));
    return known != passwords_.end() && known->second == valueOf(values, "pwd") ? known->first : "";
  }
  const std::string user =
      firstOf(values, {"uin", "Uid", "username", "channelId", "token", "email"});
  const std::string proof =
      firstOf(values, {"sess", "Token", "sign", "accessToken", "token", "email"});
  return user.empty() || proof.empty() ? "" : valueOf(values, "sns") + ":" + user;
}

// Success gives an array of roles, even for a single one, and a refusal gives an object with
// `ret`. Servers with a status from 1 to 5 are open.
Json Login::enter(const std::string& account, const std::string& id) {
  for (const Json& server : world_.login["servers"]) {
    if (server["id"] != id) continue;
    if (server["status"] == 0 || server["status"] > 5) return refusal("此区暂不开放");
    // The server's id is part of the name, so one account has a separate role on each such server.
    if (!server.contains("players"))
      return Json::array({admit_(world_.ownRole(account + "@" + id))});
    Json roles = Json::array();
    for (const Json& name : server["players"]) roles.push_back(admit_(world_.player(name)));
    return roles;
  }
  return refusal("没有这个区服");
}

}  // namespace practice
