/*
 * Asks SDL for the two folders, and falls back to the working directory where SDL returns null.
 */
#include "platform/folders.h"

#include <SDL2/SDL_filesystem.h>
#include <SDL2/SDL_stdinc.h>
#include <memory>

namespace platform {
namespace {

std::filesystem::path taken(char* path) {
  // Frees SDL's string only after the returned path has copied it.
  const std::unique_ptr<char, decltype(&SDL_free)> owner(path, &SDL_free);
  return path ? path : ".";
}

}  // namespace

std::filesystem::path applicationFolder() {
  return taken(SDL_GetBasePath());
}

std::filesystem::path storageFolder() {
  return taken(SDL_GetPrefPath("", "Morvane"));
}

}  // namespace platform
