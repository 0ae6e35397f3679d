#pragma once

#include <memory>
#include <optional>
#include <string>

namespace platform {

class Files;

// The device's own keyring. It answers at once or not at all, and never asks the player anything.
class Keyring {
 public:
  virtual ~Keyring() = default;
  virtual std::optional<std::string> get(const std::string& name) = 0;
  virtual bool set(const std::string& name, const std::string& secret) = 0;
  virtual bool erase(const std::string& name) = 0;  // true as well where there was none
};

// The desktop's secret service; null where there is none. Clients that keep storages of their own,
// and so are different `owner`s, don't see each other's secrets.
std::unique_ptr<Keyring> systemKeyring(std::string owner);

// Secrets by name, such as a remembered password: in the keyring, or, when that is unavailable, in
// an encrypted file in the storage. Where neither works nothing is remembered.
class SecretStore {
 public:
  // Without a keyring everything is in the file, as tests want it.
  explicit SecretStore(Files& files, std::unique_ptr<Keyring> keyring = nullptr)
      : files_(files), keyring_(std::move(keyring)) {}

  std::optional<std::string> get(const std::string& name) const;
  bool set(const std::string& name, const std::string& secret);  // true if it is remembered
  bool erase(const std::string& name);

 private:
  Files& files_;
  std::unique_ptr<Keyring> keyring_;
};

}  // namespace platform
