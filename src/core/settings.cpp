/*
 * Turns a JSON file into a Settings that starts from the built-in defaults. Each known key that is
 * present overwrites its member, and unknown keys are ignored. A value of the wrong kind doesn't
 * end the reading, but its message in `fault` makes the whole result be dropped at the end. So
 * `fault` must be empty on entry.
 */
#include "core/settings.h"

#include <fstream>
#include <sstream>

#include "platform/json.h"
#include "platform/log.h"

namespace core {

std::optional<Settings> Settings::read(const std::filesystem::path& file, std::string& fault) {
  std::ifstream in(file);
  std::ostringstream text;
  text << in.rdbuf();
  // An unopened file is never parsed, and `in` then also picks the message below.
  const std::optional<platform::Json> json =
      in ? platform::parseJson(text.view()) : std::optional<platform::Json>();
  if (!json || !json->is_object()) {
    fault = file.string() + (in ? " is not a JSON object" : " can't be read");
    return std::nullopt;
  }
  Settings settings;
  const auto take = [&](const platform::Json& from, const char* name, auto& field) {
    if (!from.contains(name)) return;
    // For example, a "message_port" written as the text "9525" throws here. Of several such
    // mistakes, the last one is reported.
    try {
      from.at(name).get_to(field);
    } catch (const platform::Json::exception&) {
      fault = file.string() + ": " + name + " has a value of the wrong kind";
    }
  };
  take(*json, "login", settings.login);
  take(*json, "message_host", settings.message_host);
  take(*json, "message_port", settings.message_port);
  take(*json, "platform", settings.platform);
  take(*json, "edition", settings.edition);
  take(*json, "os", settings.os);
  take(*json, "application_id", settings.application_id);
  take(*json, "version", settings.version);
  take(*json, "salt", settings.salt);
  take(*json, "constant", settings.constant);
  take(*json, "chat_salt", settings.chat_salt);
  take(*json, "channel_application", settings.channel_application);
  take(*json, "channel_key", settings.channel_key);
  if (json->contains("channel_user")) {
    const platform::Json& user = json->at("channel_user");
    // The four calls below then find no keys and change nothing.
    if (!user.is_object()) fault = file.string() + ": channel_user has a value of the wrong kind";
    take(user, "sdk", settings.channel_user.sdk);
    take(user, "app", settings.channel_user.app);
    take(user, "uin", settings.channel_user.uin);
    take(user, "sess", settings.channel_user.sess);
  }
  if (!fault.empty()) return std::nullopt;
  return settings;
}

}  // namespace core
