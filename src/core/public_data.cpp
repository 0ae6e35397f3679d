#include "core/public_data.h"

namespace core {
namespace {

// Editions whose servers stand apart have their own host behind the settings' "login" address, so
// only the paths and ports are chosen here.
std::string hostOf(const std::string& address) {
  const std::size_t scheme = address.find("://");
  const std::size_t begin = scheme == std::string::npos ? 0 : scheme + 3;
  return address.substr(begin, address.find_first_of(":/", begin) - begin);
}

}  // namespace

PublicData::PublicData(const Settings& settings) : settings_(settings) {
  if (!settings.platform.empty()) Loginplatform = settings.platform;
  if (!settings.edition.empty()) sifuform = settings.edition;
  msg_server_ip = hostOf(settings.login);
}

void PublicData::PlatformUrlConfig() {}

}  // namespace core
