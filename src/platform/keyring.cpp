/*
 * Keeps secrets in the desktop's keyring through libsecret, each found by its owner and name. The
 * public methods pass their work to attempt, which connects to the service, runs the work and
 * turns a reported error into false. A Patience made for each attempt supplies the cancellable
 * that every blocking call in it shares, so connecting and working draw on the same second.
 * Running out of time counts as an error like any other, and switches the keyring off for the life
 * of the object.
 */
#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <filesystem>
#include <libsecret/secret.h>
#include <mutex>
#include <thread>

#include "platform/log.h"
#include "platform/secrets.h"

namespace platform {
namespace {

// Cancels a call that takes too long: to a service that doesn't answer, or to one that puts a
// question to the player.
class Patience {
 public:
  ~Patience() {
    {
      // Set under the lock, or the watcher could miss it between its check and its sleep, and the
      // join would last the rest of the second.
      const std::lock_guard lock(guard_);
      over_ = true;
    }
    ended_.notify_one();
    // Joined before the cancellable is given back, since the watcher may still be cancelling it.
    watch_.join();
    g_object_unref(call_);
  }
  GCancellable* call() const { return call_; }

 private:
  void watch() {
    std::unique_lock lock(guard_);
    // False only if the second has passed with over_ still unset; an early end or a spurious
    // wake-up cancels nothing.
    if (!ended_.wait_for(lock, std::chrono::seconds(1), [this] { return over_; }))
      g_cancellable_cancel(call_);
  }

  GCancellable* const call_ = g_cancellable_new();
  std::mutex guard_;
  std::condition_variable ended_;
  bool over_ = false;
  // Declared last: members are initialised in this order, and the thread uses the others at once.
  std::thread watch_{[this] { watch(); }};
};

class DesktopKeyring final : public Keyring {
 public:
  explicit DesktopKeyring(std::string owner) : owner_(std::move(owner)) {}
  ~DesktopKeyring() override { secret_schema_unref(schema_); }

  std::optional<std::string> get(const std::string& name) override {
    std::optional<std::string> secret;
    attempt([&](SecretService* service, GCancellable* call, GError** error) {
      g_autolist(SecretItem) items = search(service, name, call, error);
      // A failed search gives a null list, so the loop is skipped and the caller gets none, just
      // as for an unknown name. Items without a loaded secret are passed over until one has it.
      for (auto* item = items; item && !secret; item = item->next) {
        g_autoptr(SecretValue) value = secret_item_get_secret(SECRET_ITEM(item->data));
        gsize size = 0;
        if (const char* text = value ? secret_value_get(value, &size) : nullptr)
          secret.emplace(text, size);
      }
      return true;
    });
    return secret;
  }

  bool set(const std::string& name, const std::string& secret) override {
    return attempt([&](SecretService* service, GCancellable* call, GError** error) {
      g_autoptr(SecretCollection) ring = secret_collection_for_alias_sync(
          service, SECRET_COLLECTION_DEFAULT, SECRET_COLLECTION_NONE, call, error);
      // A missing or locked collection means false. Being locked sets no error, so later calls
      // still ask the service.
      if (!ring || secret_collection_get_locked(ring)) return false;
      g_autoptr(GHashTable) attributes = describe(name);
      g_autoptr(SecretValue) value =
          secret_value_new(secret.data(), static_cast<gssize>(secret.size()), "text/plain");
      // REPLACE overwrites an item with the same attributes, so setting a name twice leaves one
      // secret.
      g_autoptr(SecretItem) item = secret_item_create_sync(
          ring, schema_, attributes, "Morvane", value, SECRET_ITEM_CREATE_REPLACE, call, error);
      return item != nullptr;
    });
  }

  bool erase(const std::string& name) override {
    return attempt([&](SecretService* service, GCancellable* call, GError** error) {
      g_autolist(SecretItem) items = search(service, name, call, error);
      bool erased = true;
      for (auto* item = items; item && erased; item = item->next)
        erased = !secret_item_get_locked(SECRET_ITEM(item->data)) &&
                 secret_item_delete_sync(SECRET_ITEM(item->data), call, error);
      return erased;
    });
  }

 private:
  // A service that failed once isn't asked again in this run: the player would wait each time.
  template <class Call>
  bool attempt(const Call& call) {
    if (!serves_) return false;
    const Patience patience;
    g_autoptr(GError) error = nullptr;
    g_autoptr(SecretService) service =
        secret_service_get_sync(SECRET_SERVICE_OPEN_SESSION, patience.call(), &error);
    const bool done = service && call(service, patience.call(), &error);
    // The error decides, not the work's own answer: get returns true even after a failed search.
    if (!error) return done;
    log("the keyring doesn't serve: ", error->message);
    return serves_ = false;
  }

  GHashTable* describe(const std::string& name) const {
    return secret_attributes_build(schema_, "owner", owner_.c_str(), "name", name.c_str(), nullptr);
  }

  // Locked items are found too, but without their secrets, so the player is never asked to unlock.
  GList* search(SecretService* service, const std::string& name, GCancellable* call,
                GError** error) const {
    g_autoptr(GHashTable) attributes = describe(name);
    return secret_service_search_sync(
        service, schema_, attributes,
        static_cast<SecretSearchFlags>(SECRET_SEARCH_ALL | SECRET_SEARCH_LOAD_SECRETS), call,
        error);
  }

  const std::string owner_;
  bool serves_ = true;
  SecretSchema* const schema_ = secret_schema_new("morvane.Secret", SECRET_SCHEMA_NONE, "owner",
                                                  SECRET_SCHEMA_ATTRIBUTE_STRING, "name",
                                                  SECRET_SCHEMA_ATTRIBUTE_STRING, nullptr);
};

}  // namespace

std::unique_ptr<Keyring> systemKeyring(std::string owner) {
  // Asked without a session bus, the library would start one.
  std::error_code ignored;
  // Either the variable or the socket file is enough. The error code keeps exists from throwing,
  // and a path that can't be examined counts as absent, which gives a null keyring.
  if (!std::getenv("DBUS_SESSION_BUS_ADDRESS") &&
      !std::filesystem::exists(std::filesystem::path(g_get_user_runtime_dir()) / "bus", ignored))
    return nullptr;
  return std::make_unique<DesktopKeyring>(std::move(owner));
}

}  // namespace platform
