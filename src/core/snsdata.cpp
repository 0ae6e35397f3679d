/*
 * Takes the session's keys and the server's clock from the login reply; later replies only move
 * the clock.
 */
#include "core/snsdata.h"

#include <algorithm>

namespace core {

// An optional key that `role` lacks keeps the value from the previous login.
void snsdata::InitInfo(const Fields& role) {
  OPENID = OPENKEY = "";
  SERVER = role.text("gamepath");
  // Unlike the optional keys further down, a missing "resserv" falls back to a fixed folder.
  RES_SERVER = RES_SERVER_MAIN = role.has("resserv") ? role.text("resserv") : "./resource/";
  SID = role.text("sid");
  SSKEY = role.text("sskey");
  ServerTime = toUnsigned(role.json("stime"));
  LID = role.text("lid");
  if (role.has("lang")) {
    LANG = role.text("lang");
    // Only RES_SERVER gets the language: with "cn" and no "resserv" it is
    // "./resource/android/cn/", while RES_SERVER_MAIN stays "./resource/".
    RES_SERVER += "android/" + LANG + "/";
  }
  if (ONLINE_INTERVAL < 1) ONLINE_INTERVAL = 60;
  // With a server time of 1000 and an interval of 60, this is 1060.
  ONLINE_SENDTIME = ServerTime + static_cast<std::uint32_t>(ONLINE_INTERVAL);
  EVENT_LIST = "";
  const auto take = [&](const char* key, std::string& field) {
    if (role.has(key)) field = role.text(key);
  };
  take("facepath", FACE_PATH);
  take("noticepath", NOTICE_PATH);
  take("isupdate", IS_UPDATE);
  take("updatepath", UPDATE_PATH);
  take("iosupdatepath", IOS_UPDATE_PATH);
  take("uploadpath", UP_FACE_PATH);
  take("md5", UP_FACE_MD5);
  take("ssk", ssk);
}

void snsdata::resetServerTime(const Fields& reply) {
  if (reply.has("stime")) ServerTime = toUnsigned(reply.json("stime"));
}

}  // namespace core
