/*
 * Stores values through ClientData and checks what survives a restart, a change of role, the
 * passing of time, a damaged file, a full disk and a kill in mid-write. The folder, clock and role
 * belong to the fixture and outlast the ClientData, so restart() can put a new one over the same
 * file and show what really reached the disk. stored() goes past the object and reads the file
 * itself, which tells values held in memory from values written.
 */
#include "core/client_data.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "core/game.h"
#include "platform/inbox.h"
#include "platform/log.h"
#include "support/environment.h"
#include "support/full_disk.h"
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

  // The old object goes before the new one is built, so the new one knows just what the file
  // holds. The role is asked for through a callback, so a test may change it without a restart.
  void restart() {
    data.reset();
    data.emplace(clock, files, [this] { return role; });
  }
  // A missing file and one that can't be parsed both come out as null, so a comparison with Json()
  // also shows that no file is there.
  Json stored() {
    return platform::parseJson(files.read(platform::Folder::Storage, FILE_NAME).value_or(""))
        .value_or(Json());
  }

  static constexpr const char* FILE_NAME = "tarvo_2013.json";
};

TEST_F(ClientDataTest, EachRoleHasItsOwnValuesInTheGame) {
  // No role is set yet, so this lands under the plain name. With server 12 and role 345 the same
  // name becomes "12345lastserverid", and the 7 is out of sight.
  data->setObject("lastserverid", {{"value", 7}});
  game.serverid = "12";
  role = "345";
  EXPECT_EQ(data->getObject("lastserverid"), Json());
  data->setObject("lastserverid", {{"value", 8}});
  // The final false keeps the role out of the key, so the value can still be found at the end,
  // when the role is gone.
  data->setObject("localsounddata", {{"ob", "close"}}, 0, false);
  restart();
  EXPECT_EQ(data->getObject("lastserverid"), Json({{"value", 8}}));
  EXPECT_EQ(data->getObject("lastserverid", false), Json({{"value", 7}}));
  // Clearing works on the plain name even while a role is set: the role's 8 stays and the shared 7
  // goes.
  data->clearObject("lastserverid");
  EXPECT_EQ(data->getObject("lastserverid"), Json({{"value", 8}}));
  role.reset();
  EXPECT_EQ(data->getObject("lastserverid"), Json());
  EXPECT_EQ(data->getObject("12345lastserverid"), Json({{"value", 8}}));
  EXPECT_EQ(data->getObject("localsounddata"), Json({{"ob", "close"}}));
}

TEST_F(ClientDataTest, ValuesLastUntilTheirMomentAndThoseWithoutOneForEver) {
  const auto in = [&](platform::Duration time) {
    return std::chrono::duration<double, std::milli>(clock.wall() + time).count();
  };
  data->setObject("short", 1, in(std::chrono::seconds{1}));
  {
    // In this notation CST-8 lies eight hours ahead of Greenwich, so midnight on 1 February there
    // is 16:00 on 31 January in Greenwich.
    const EnvironmentValue home{"TZ", "CST-8"};
    data->setObject("lasting", 2);
    EXPECT_EQ(stored()["lasting"]["time"], 1'896'105'600'000) << "1 February 2030, 0:00 there";
  }
  EXPECT_EQ(data->getObject("short"), 1);
  // The clock now stands exactly on the stored moment, and the value already counts as gone.
  // Reading doesn't take it out of the file, though.
  clock.advance(std::chrono::seconds{1});
  EXPECT_EQ(data->getObject("short"), Json());
  EXPECT_TRUE(stored().contains("short"));
  // This is in 2033, past the 2030 date stored with the value, which must be returned all the
  // same.
  clock.setWall(std::chrono::seconds{2'000'000'000});
  const EnvironmentValue abroad{"TZ", "EST5"};
  EXPECT_EQ(data->getObject("lasting"), 2);
}

TEST_F(ClientDataTest, WritesOnlyWhatIsNew) {
  data->setObject("a", "same");
  // With the file taken away behind the object's back, a second write of the same value would
  // bring it back and be noticed.
  files.remove(FILE_NAME);
  data->setObject("a", "same");
  EXPECT_EQ(stored(), Json());
  data->clearObject("a");
  data->setObject("b", "new");
  EXPECT_EQ(stored().size(), 1U);
}

TEST_F(ClientDataTest, ADamagedFileIsNamedAndLeftUntilThereIsABetterOne) {
  // Broken JSON, valid JSON that is no object, and an empty file: loading logs one line for each
  // and leaves the bytes alone until the next setObject.
  for (const std::string damaged : {"{\"a\":", "[1]", ""}) {
    files.write(FILE_NAME, damaged);
    lines.clear();
    restart();
    EXPECT_EQ(lines.size(), 1U);
    EXPECT_EQ(data->getObject("a"), Json());
    EXPECT_EQ(files.read(platform::Folder::Storage, FILE_NAME), damaged);
    data->setObject("a", 1);
    restart();
    EXPECT_EQ(data->getObject("a"), 1);
  }
  // An entry needs both parts: the first is no object, the second has no time and the third no
  // value.
  files.write(FILE_NAME, R"({"a": 1, "b": {"value": 2}, "c": {"time": 2e12}})");
  restart();
  for (const char* name : {"a", "b", "c"}) EXPECT_EQ(data->getObject(name), Json());
}

TEST_F(ClientDataTest, OnAFullDiskTheEarlierValueStays) {
  data->setObject("account", "old");
  {
    const FullDisk full(10);
    data->setObject("account", "new");
    data->setObject("other", "new");
  }
  // The first pass asks the object that failed to write, the second a new one that has read the
  // file; both must know the earlier state.
  for (int run = 0; run < 2; ++run) {
    EXPECT_EQ(data->getObject("account"), "old");
    EXPECT_EQ(data->getObject("other"), Json());
    restart();
  }
  data->setObject("account", "new");
  restart();
  EXPECT_EQ(data->getObject("account"), "new");
}

TEST_F(ClientDataTest, AKillHalfWayThroughAWriteLosesNothing) {
  data->setObject("account", "old");
  // Limits in bytes, less than the 100 characters of the value, so the write can't be completed.
  for (const rlim_t written : {0, 1, 50}) {
    const pid_t child = ::fork();
    ASSERT_GE(child, 0);
    if (child == 0) {
      const rlimit end{written, written};  // the system kills whoever writes beyond it
      ::setrlimit(RLIMIT_FSIZE, &end);
      data->setObject("account", std::string(100, 'x'));
      ::_exit(0);
    }
    int status = 0;
    ::waitpid(child, &status, 0);
    // Death by a signal proves that the child was stopped while writing and didn't get as far as
    // _exit.
    EXPECT_TRUE(WIFSIGNALED(status));
    restart();
    EXPECT_EQ(data->getObject("account"), "old");
  }
  // Whatever the killed writers left behind must not hinder a later write.
  data->setObject("account", "new");
  restart();
  EXPECT_EQ(data->getObject("account"), "new");
}

}  // namespace
}  // namespace core
