/*
 * Checks that secrets survive from one store to the next, in a keyring if it serves and otherwise
 * in an encrypted file with its key beside it. Each test has its own folder, and the log is
 * collected so that tests can search it for leaked secrets. A keyring made of a plain map can be
 * locked in mid-test, which shows how the store settles differences between keyring and file.
 */
#include "platform/secrets.h"

#include <chrono>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include "platform/files.h"
#include "platform/inbox.h"
#include "platform/log.h"
#include "support/environment.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

namespace fs = std::filesystem;

// A keyring that the player locks and unlocks.
struct Ring {
  std::map<std::string, std::string> secrets;
  bool locked = false;
};
class RingKeyring final : public Keyring {
 public:
  // The store owns the keyring, so the map and the lock live outside it, where the test can still
  // reach them.
  explicit RingKeyring(Ring& ring) : ring_(ring) {}
  std::optional<std::string> get(const std::string& name) override {
    const auto secret = ring_.secrets.find(name);
    // Locked and unknown give the same answer, so the caller can't tell them apart.
    if (ring_.locked || secret == ring_.secrets.end()) return {};
    return secret->second;
  }
  bool set(const std::string& name, const std::string& secret) override {
    // While locked, nothing changes and the result says so, which is what sends the store to its
    // file.
    if (!ring_.locked) ring_.secrets[name] = secret;
    return !ring_.locked;
  }
  bool erase(const std::string& name) override {
    if (!ring_.locked) ring_.secrets.erase(name);
    return !ring_.locked;
  }

 private:
  Ring& ring_;
};

struct SecretsTest : testing::Test {
  TemporaryFolder folder;
  Inbox inbox;
  Files files{"", folder.path, inbox};
  std::string logged;

  SecretsTest() {
    setLogSink([this](std::string_view line) { logged.append(line) += '\n'; });
  }
  ~SecretsTest() override { setLogSink({}); }

  // A missing file reads as "" too, so an empty box means that nothing was written.
  std::string box() const { return files.read(Folder::Storage, "secrets/box").value_or(""); }
};

TEST_F(SecretsTest, AFileKeepsThemHiddenForTheNextRun) {
  // Every line makes a new store, so an answer can't come from the memory of an earlier one.
  EXPECT_FALSE(SecretStore(files).get("login"));
  EXPECT_TRUE(SecretStore(files).set("login", "open sesame"));
  EXPECT_TRUE(SecretStore(files).set("other", std::string("\xFF\0", 2)));
  EXPECT_EQ(SecretStore(files).get("login"), "open sesame");
  EXPECT_EQ(SecretStore(files).get("other"), std::string("\xFF\0", 2));
  EXPECT_EQ(box().find("sesame"), std::string::npos);
  const auto rights = [&](auto path) { return fs::status(folder.path / path).permissions(); };
  EXPECT_EQ(rights("secrets"), fs::perms::owner_all);
  for (const auto file : {"secrets/box", "secrets/key"})
    EXPECT_EQ(rights(file), fs::perms::owner_read | fs::perms::owner_write) << file;
  EXPECT_TRUE(SecretStore(files).erase("login"));
  EXPECT_FALSE(SecretStore(files).get("login"));
  EXPECT_TRUE(SecretStore(files).get("other"));
}

TEST_F(SecretsTest, ATamperedFileGivesNothingAndCanBeReplaced) {
  SecretStore store(files);
  ASSERT_TRUE(store.set("login", "open sesame"));
  const auto whole = box();
  // At every fifth byte the file is tried twice, with one bit flipped and then cut off there; at 0
  // the cut leaves it empty. Neither may yield a secret or part of one.
  for (std::size_t i = 0; i < whole.size(); i += 5) {
    auto tampered = whole;
    tampered[i] ^= 1;
    ASSERT_TRUE(files.write("secrets/box", tampered));
    EXPECT_FALSE(store.get("login")) << i;
    ASSERT_TRUE(files.write("secrets/box", whole.substr(0, i)));
    EXPECT_FALSE(store.get("login")) << i;
  }
  ASSERT_TRUE(files.write("secrets/box", whole));
  // The box is whole again but its key is gone, so it can't be read. The next set() must start
  // afresh instead of failing on it.
  ASSERT_TRUE(files.remove("secrets/key"));
  EXPECT_FALSE(store.get("login"));
  EXPECT_EQ(logged.find("sesame"), std::string::npos);
  EXPECT_TRUE(store.set("login", "again"));
  EXPECT_EQ(store.get("login"), "again");
}

TEST_F(SecretsTest, TheLastWordCountsWhetherOrNotTheKeyringServes) {
  Ring ring;
  SecretStore store(files, std::make_unique<RingKeyring>(ring));
  EXPECT_TRUE(store.set("login", "first"));
  EXPECT_EQ(box(), "") << "the keyring alone has it";
  ring.locked = true;
  EXPECT_FALSE(store.get("login"));
  // The locked keyring still holds "first", so this goes to the file, and must win even after the
  // keyring opens again.
  EXPECT_TRUE(store.set("login", "second"));
  EXPECT_EQ(store.get("login"), "second");
  ring.locked = false;
  EXPECT_EQ(store.get("login"), "second");
  EXPECT_TRUE(store.set("login", "third"));
  EXPECT_EQ(store.get("login"), "third");
  ring.locked = true;
  // The keyring can't drop "third" while locked. The store has to remember the erasure itself, or
  // the old secret would return on unlocking.
  EXPECT_TRUE(store.erase("login"));
  ring.locked = false;
  EXPECT_FALSE(store.get("login")) << "the keyring still has it, but it was erased";
}

TEST_F(SecretsTest, WhereNothingWorksNothingIsRemembered) {
  // A file with the folder's name keeps the store from making its folder, and no keyring was
  // given, so set() has nowhere to go and must say so.
  std::ofstream(folder.path / "secrets") << "in the way";
  SecretStore store(files);
  EXPECT_FALSE(store.set("login", "open sesame"));
  EXPECT_FALSE(store.get("login"));
  EXPECT_EQ(logged.find("sesame"), std::string::npos);
}

TEST_F(SecretsTest, ASessionBusThatNeverAnswersDoesNotHoldTheClientUp) {
  sockaddr_un address{AF_UNIX, {}};
  const std::string path = folder.path / "bus";
  // One byte is left for the closing zero, which the initialisation above has already put there.
  path.copy(address.sun_path, sizeof address.sun_path - 1);
  const int bus = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
  ASSERT_EQ(::bind(bus, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  // Nobody ever accepts. The system completes connections by itself and queues them, so a client
  // connects and then waits for an answer that doesn't come.
  ASSERT_EQ(::listen(bus, 5), 0);
  const EnvironmentValue silent("DBUS_SESSION_BUS_ADDRESS", "unix:path=" + path);

  const auto start = std::chrono::steady_clock::now();
  SecretStore store(files, systemKeyring("test"));
  // With the bus silent, the secret must end up in the file, and the limit below covers all the
  // calls together.
  EXPECT_TRUE(store.set("login", "open sesame"));
  EXPECT_EQ(store.get("login"), "open sesame");
  EXPECT_FALSE(store.get("other"));
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(15));
  ::close(bus);
}

}  // namespace
}  // namespace platform
