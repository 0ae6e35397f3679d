#include "core/public_data.h"

namespace core {
namespace {

std::string hostOf(const std::string& address) {
  const std::size_t scheme = address.find("://");
  const std::size_t begin = scheme == std::string::npos ? 0 : scheme + 3;
  return address.substr(begin, address.find_first_of(":/", begin) - begin);
}

}  // namespace

PublicData::PublicData(const Settings& settings) : settings_(settings) {
  if (!settings.platform.empty()) Loginplatform = settings.platform;
  if (!settings.edition.empty()) sifuform = settings.edition;
  msg_server_ip = settings.message_host.empty() ? hostOf(settings.login) : settings.message_host;
  if (settings.message_port != 0) msg_server_port = settings.message_port;
}

// All editions start from the settings' login address, and differ in paths and the message port.
// The doubled slash in the registration address of "yijie" is what its server expects.
void PublicData::PlatformUrlConfig() {
  const auto use = [&](const std::string& base, const char* serverList, std::int32_t messagePort) {
    regIP = loginIP = checkIP = base + "login/io.php";
    serverIP = base + serverList;
    upateIP = base + "login/notice.php";
    noticeIP = base + "game%serverid%/notice.php";
    forumIP = base + "forum/";
    if (settings_.message_port == 0) msg_server_port = messagePort;
  };
  const std::string login =
      settings_.login.ends_with('/') ? settings_.login : settings_.login + "/";
  if (Loginplatform == "za3" || Loginplatform == "me") {
    const std::string base = Loginplatform == "me" ? login + "me/" : login;
    const bool yijie = Loginplatform == "za3" && sifuform == "yijie";
    use(base, "login/serverNew.php", yijie ? 9526 : 9525);
    zoneIP = base + "login/zone.php";
    if (yijie) regIP = base + "login//io.php";
  }
  if (Payplatform == "test") use(login, "login/server.php", 9520);
}

}  // namespace core
