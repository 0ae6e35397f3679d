/*
 * Keeps named secrets in the device's keyring and falls back to an encrypted box file when that
 * fails. A change reads the whole box, tries the keyring if there is one, and writes the box
 * again; a look-up asks the box first, because its entries are newer than the keyring's. The box
 * is a JSON object stored as CBOR and sealed with a random key that lies in a file beside it.
 */
#include "platform/secrets.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "platform/files.h"
#include "platform/json.h"
#include "platform/log.h"

namespace platform {
namespace {

constexpr auto KEY_FILE = "secrets/key";
constexpr auto BOX_FILE = "secrets/box";

// AES-256-GCM. The box file holds the nonce (ONCE), the authentication tag (SEAL) and the
// ciphertext.
constexpr std::size_t KEY = 32, ONCE = 12, SEAL = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;

unsigned char* at(std::string& text, std::size_t place) {
  return reinterpret_cast<unsigned char*>(text.data()) + place;
}

bool fillRandomly(std::string& text, std::size_t size) {
  return RAND_bytes(at(text, 0), static_cast<int>(size)) == 1;
}

// Text of 100 bytes gives a box of 128: the nonce in 0 to 11, the tag in 12 to 27, the ciphertext
// from 28.
std::optional<std::string> hide(std::string key, std::string text) {
  const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  std::string box(ONCE + SEAL + text.size(), '\0');
  int size = static_cast<int>(text.size());
  // The nonce must be new for each box, since GCM breaks when one repeats under the same key. The
  // tag exists only after the final step.
  if (fillRandomly(box, ONCE) &&
      EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, at(key, 0), at(box, 0)) &&
      EVP_EncryptUpdate(cipher.get(), at(box, ONCE + SEAL), &size, at(text, 0), size) &&
      EVP_EncryptFinal_ex(cipher.get(), at(box, box.size()), &size) &&
      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, SEAL, at(box, ONCE)))
    return box;
  return {};
}

std::optional<std::string> reveal(std::string key, std::string box) {
  // A shorter box would make the subtraction below wrap around.
  if (key.size() != KEY || box.size() < ONCE + SEAL) return {};
  const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  std::string text(box.size() - ONCE - SEAL, '\0');
  int size = static_cast<int>(text.size());
  // The final step succeeds only if the tag matches, so altered text is not returned.
  if (EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, at(key, 0), at(box, 0)) &&
      EVP_DecryptUpdate(cipher.get(), at(text, 0), &size, at(box, ONCE + SEAL), size) &&
      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, SEAL, at(box, ONCE)) &&
      EVP_DecryptFinal_ex(cipher.get(), at(text, text.size()), &size) > 0)
    return text;
  return {};
}

// Reads the secrets that the keyring couldn't store. A name with a null value was erased while the
// keyring was unavailable, and hides the old secret that the keyring may still hold.
Json readBox(const Files& files) {
  const auto box = files.read(Folder::Storage, BOX_FILE);
  if (!box) return Json::object();
  const auto text = reveal(files.read(Folder::Storage, KEY_FILE).value_or(""), *box);
  // With exceptions off, broken CBOR gives a discarded value, which is no object.
  const Json kept = text ? Json::from_cbor(*text, true, false) : Json();
  if (kept.is_object()) return kept;
  log("damaged and ignored: ", BOX_FILE);
  return Json::object();
}

bool writeBox(Files& files, const Json& kept) {
  if (kept.empty()) return files.remove(BOX_FILE);
  auto key = files.read(Folder::Storage, KEY_FILE).value_or("");
  // The new key is stored before the box, so that no box depends on an unsaved key.
  if (key.size() != KEY) {
    key.resize(KEY);
    if (!fillRandomly(key, KEY) || !files.write(KEY_FILE, key)) return false;
  }
  // CBOR takes any bytes for a text; JSON would not.
  std::string text;
  Json::to_cbor(kept, text);
  const auto box = hide(key, text);
  return box && files.write(BOX_FILE, *box);
}

}  // namespace

// A null entry ends the look-up, so an erased secret doesn't come back from the keyring.
std::optional<std::string> SecretStore::get(const std::string& name) const {
  const Json kept = readBox(files_);
  if (const auto secret = kept.find(name); secret != kept.end())
    return secret->is_string() ? std::optional(secret->get<std::string>()) : std::nullopt;
  return keyring_ ? keyring_->get(name) : std::nullopt;
}

// Once the keyring has the secret, an older entry in the box must go, or `get` would prefer it.
bool SecretStore::set(const std::string& name, const std::string& secret) {
  Json kept = readBox(files_);
  if (keyring_ && keyring_->set(name, secret))
    kept.erase(name);
  else
    kept[name] = secret;
  return writeBox(files_, kept);
}

bool SecretStore::erase(const std::string& name) {
  Json kept = readBox(files_);
  if (!keyring_ || keyring_->erase(name))
    kept.erase(name);
  else
    kept[name] = nullptr;
  return writeBox(files_, kept);
}

}  // namespace platform
