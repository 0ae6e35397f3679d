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
  int message_port = 0;      // 0: the edition's port
  std::string platform;      // the channel's code
  std::string edition;
  std::string os;  // empty: what the device reports
  std::string application_id;
  std::string version;
  // The two texts that commands are signed with, and that for chat lines: the server knows them
  // too.
  std::string salt =
      "/&q)lO1D9(L'X@)+2c0gCH{GWl&n1#4~:oK!SQekzoC{qz^M%A3tNN.h1pfDyCGuS=&W1@vw}2Tsknp=";
  std::string constant = "e7ea82d23d2091ace8829e4f31371b0d";
  std::string chat_salt = "jonvxkcI2v2m62mUxoHBdrJwQn8qvF";
  // What one edition starts its channel's SDK with.
  std::string channel_application = "31907";
  std::string channel_key = "7044feb303e20799e637779ff760c18a";
  struct ChannelUser {
    std::string sdk, app, uin, sess;
  } channel_user;

  static std::optional<Settings> read(const std::filesystem::path& file, std::string& fault);
};

}  // namespace core
