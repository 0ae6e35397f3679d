/*
 * Reads and writes small objects in the device's storage, each with its value under "list". Shown
 * guides share one comma-separated text, while each city has an object of its own.
 */
#include "model/guide_flags.h"

#include "core/client_data.h"
#include "core/game.h"
#include "model/jdata.h"

namespace model::JuqingLib {
namespace {

constexpr const char* FLAGS = "localjuqingdata";
constexpr const char* CITY = "qvtycjRStr";

core::Fields load(const std::string& name) {
  return core::Fields(core::ClientData::getInstance().getObject(name));
}

void store(const std::string& name, platform::Json list) {
  core::ClientData::getInstance().setObject(name, {{"list", std::move(list)}});
}

}  // namespace

bool canJuqing(const std::string& key) {
  // Each key is stored after a comma, so the first, as in ",boss", begins at position 1. With
  // nothing stored the search finds nothing, and the guide may be shown.
  return load(FLAGS).text("list").find(key, 1) == std::string::npos;
}

void saveClientData(const std::string& key) {
  // The check keeps a key from being appended twice.
  if (canJuqing(key)) store(FLAGS, load(FLAGS).text("list") + "," + key);
}

platform::Json getQVTycjjRstring(const std::string& city) {
  const core::Fields kept = load(CITY + city);
  return kept.has("list") ? kept.json("list") : platform::Json::object();
}

void setQVTycjjRstring(platform::Json map, const std::string& city) {
  store(CITY + city, std::move(map));
}

void clearTycjjRstring(const std::string& city) {
  // Here the full name is built, with server and role ids in front; load and store pass the short
  // one.
  core::ClientData::getInstance().clearObject(core::Game::getInstance().serverid +
                                              JData::getInstance().getMe().info.sid + CITY + city);
}

}  // namespace model::JuqingLib
