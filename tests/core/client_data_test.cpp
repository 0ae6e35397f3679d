#include "core/client_data.h"

#include <gtest/gtest.h>

#include "core/game.h"
#include "platform/inbox.h"
#include "platform/log.h"
#include "support/temporary_folder.h"

namespace core {
namespace {

using platform::Json;

struct ClientDataTest : testing::Test {
  TemporaryFolder folder;
  platform::Inbox inbox;
  platform::Files files{folder.path, folder.path / "kept", inbox};
  platform::VirtualClock clock;
  Game game;
  std::optional<std::string> role;
  std::optional<ClientData> data;
  std::vector<std::string> lines;

  ClientDataTest() {
    platform::setLogSink([this](std::string_view line) { lines.emplace_back(line); });
    restart();
  }
  ~ClientDataTest() override { platform::setLogSink({}); }

  void restart() {
    data.reset();
    data.emplace(clock, files, [this] { return role; });
  }
};

TEST_F(ClientDataTest, EachRoleHasItsOwnValuesInTheGame) {
  data->setObject("lastserverid", {{"value", 7}});
  game.serverid = "12";
  role = "345";
  EXPECT_EQ(data->getObject("lastserverid"), Json());
  data->setObject("lastserverid", {{"value", 8}});
  data->setObject("localsounddata", {{"ob", "close"}}, 0, false);
  restart();
  EXPECT_EQ(data->getObject("lastserverid"), Json({{"value", 8}}));
  EXPECT_EQ(data->getObject("lastserverid", false), Json({{"value", 7}}));
  data->clearObject("lastserverid");
  EXPECT_EQ(data->getObject("lastserverid"), Json({{"value", 8}}));
  role.reset();
  EXPECT_EQ(data->getObject("lastserverid"), Json());
  EXPECT_EQ(data->getObject("12345lastserverid"), Json({{"value", 8}}));
  EXPECT_EQ(data->getObject("localsounddata"), Json({{"ob", "close"}}));
}

}  // namespace
}  // namespace core
