/*
 * Hands an address to SDL once its characters, its beginning and, on a Linux desktop, the presence
 * of xdg-open have been checked, in that order; the first failure ends it.
 */
#include "platform/browser.h"

#include <SDL_misc.h>
#include <algorithm>
#include <cstdlib>
#include <sstream>
#include <unistd.h>

namespace platform {
namespace {

// On a desktop without the program that knows the browser, SDL reports success all the same.
bool browserKnown() {
#if defined(__linux__) && !defined(__ANDROID__)
  const char* path = std::getenv("PATH");
  // `getenv` gives null where PATH isn't set, and a string can't be made from that. The empty text
  // has no folders, so the answer is false.
  std::istringstream folders(path ? path : "");
  for (std::string folder; std::getline(folders, folder, ':');)
    if (::access((folder + "/xdg-open").c_str(), X_OK) == 0) return true;
  return false;
#else
  return true;
#endif
}

}  // namespace

bool openInBrowser(const std::string& address) {
  const bool plain = std::all_of(address.begin(), address.end(),
                                 [](unsigned char c) { return c > ' ' && c != 0x7F; });
  constexpr const char* SCHEMES[] = {"http://", "https://", "market://", "itms-apps://"};
  const auto begins = [&](const char* scheme) { return address.starts_with(scheme); };
  return plain && std::ranges::any_of(SCHEMES, begins) && browserKnown() &&
         SDL_OpenURL(address.c_str()) == 0;
}

}  // namespace platform
