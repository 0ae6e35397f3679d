#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace core {

// What differs between one place where the client runs and another. The practice server reads the
// same file. A member that the file doesn't name keeps the value here.
struct Settings {
  std::string login = "http://127.0.0.1:7100/";
  std::string message_host;  // empty: the host of `login`
  int message_port = 0;      // 0: that of the edition
  std::string platform;      // the channel's code
  std::string edition;
  std::string os;  // empty: what the device reports
  std::string application_id;
  std::string version;
  std::string salt;  // the two texts that commands are signed with
  std::string constant;
  std::string chat_salt;
  struct {
    std::string sdk, app, uin, sess;
  } channel_user;

  static std::optional<Settings> read(const std::filesystem::path& file, std::string& fault);
};

}  // namespace core
