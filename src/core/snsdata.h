#pragma once

#include <cstdint>
#include <string>

#include "core/fields.h"
#include "core/single.h"

namespace core {

// The keys of the session: where the server is, what every command is signed with, what time it is
// there. Made before any login, filled by each, and never replaced.
struct snsdata : Single<snsdata> {
  std::string RES_PATH = "./pro_res/";
  std::string XML_PATH = "./setting/";
  std::string SERVER;
  std::string RES_SERVER;
  std::string RES_SERVER_MAIN;
  std::string SID;
  std::string SSKEY;
  std::uint32_t ServerTime = 0;  // in seconds; stands still between replies
  std::string LID;
  std::string VERSION = "1.0.1";
  std::int32_t VERSIONNUMBER = 69;
  std::string LANG = "cn";
  std::int32_t ONLINE_INTERVAL = 60;
  std::uint32_t ONLINE_SENDTIME = 0;
  std::string EVENT_LIST;
  std::string OPENID;
  std::string OPENKEY;
  std::string NOTICE_PATH;
  std::string FACE_PATH;
  std::string IS_UPDATE;
  std::string UPDATE_PATH;
  std::string IOS_UPDATE_PATH;
  std::uint32_t OnlineTime = 0;
  std::string UP_FACE_PATH;
  std::string UP_FACE_MD5;
  std::string ssk;        // the rolling key: a reply may bring the next one
  double updatetime = 0;  // when the player last did something, in milliseconds since the start of
                          // the application; 0 until game data has been asked for

  void InitInfo(const Fields& role);
  void resetServerTime(const Fields& reply);
};

}  // namespace core
