/*
 * Checks how PublicData puts together its web addresses and the message server from the login
 * address, the platform, the edition and the kind of payment. PlatformUrlConfig() does the work,
 * so the fields that choose a case have to be set before it is called.
 */
#include "core/public_data.h"

#include <gtest/gtest.h>

namespace core {
namespace {

Settings at(std::string login) {
  Settings settings;
  settings.login = std::move(login);
  return settings;
}

TEST(PublicDataTest, EachEditionHasItsAddresses) {
  // With "test" as the payment, registration and server list move out of the "me" folder, but the
  // zones stay in it.
  const struct {
    const char *platform, *edition, *pay;
    const char *registration, *serverList, *zones;
    int port;
  } CASES[] = {
      {"za3", "yijie", "null", "login//io.php", "login/serverNew.php", "login/zone.php", 9526},
      {"za3", "other", "null", "login/io.php", "login/serverNew.php", "login/zone.php", 9525},
      {"me", "yijie", "null", "me/login/io.php", "me/login/serverNew.php", "me/login/zone.php",
       9525},
      {"me", "yijie", "test", "login/io.php", "login/server.php", "me/login/zone.php", 9520},
  };
  for (const auto& [platform, edition, pay, registration, serverList, zones, port] : CASES) {
    PublicData data(at("https://game.example:7100"));
    data.Loginplatform = platform;
    data.sifuform = edition;
    data.Payplatform = pay;
    // The second call must give the same addresses; one that appended to the first result would
    // fail here.
    for (int time = 0; time < 2; ++time) data.PlatformUrlConfig();
    const std::string base = "https://game.example:7100/";
    EXPECT_EQ(data.regIP, base + registration);
    EXPECT_EQ(data.serverIP, base + serverList);
    EXPECT_EQ(data.zoneIP, base + zones);
    // The server's number is still a placeholder at this point.
    EXPECT_TRUE(data.noticeIP.ends_with("game%serverid%/notice.php")) << data.noticeIP;
    // Without a host in the settings, that of the login address is used, stripped of scheme and
    // port.
    EXPECT_EQ(data.msg_server_ip, "game.example");
    EXPECT_EQ(data.msg_server_port, port);
  }
}

TEST(PublicDataTest, AnUnknownChannelHasNoneAndTheSettingsComeFirst) {
  Settings settings = at("http://127.0.0.1:7100/");
  settings.platform = "elsewhere";
  {
    PublicData data(settings);
    data.PlatformUrlConfig();
    // Joined together, the three are empty just when each of them is.
    EXPECT_EQ(data.loginIP + data.regIP + data.zoneIP, "");
    EXPECT_EQ(data.msg_server_port, 9503);
  }
  settings.platform = "za3";
  settings.message_host = "push.example";
  settings.message_port = 5000;
  PublicData data(settings);
  data.PlatformUrlConfig();
  // A host and port from the settings win over those worked out from the login address.
  EXPECT_EQ(data.msg_server_ip, "push.example");
  EXPECT_EQ(data.msg_server_port, 5000);
}

}  // namespace
}  // namespace core
