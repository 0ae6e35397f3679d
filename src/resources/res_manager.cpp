/*
 * Runs loaders from a queue, as many at once as the model has room for, and files each that
 * succeeds under its key, where the getters look it up. A loader moves from the waiting map to the
 * loaded one; one that fails only drops out. Each ending makes room for the next load, and the
 * last one signals completion.
 */
#include "resources/res_manager.h"

namespace resources {

void RESManager::add(std::shared_ptr<ALoader> loader) {
  const std::string key = loader->key();
  // A second library under a loaded library's key is dropped, while other loaders go on and may
  // replace the entry.
  if (find<SWFLoader>(key) && dynamic_cast<SWFLoader*>(loader.get())) return;
  // A key that is already waiting keeps its first loader and isn't queued twice.
  if (loader->isLoaded())
    loaded_.insert_or_assign(key, std::move(loader));
  else if (waiting_.try_emplace(key, Waiting{std::move(loader), {}, {}}).second)
    queue_.push_back(key);
}

void RESManager::load() {
  if (queue_.empty()) return end();
  model.reset(static_cast<int>(queue_.size()));
  startLoads();
}

void RESManager::startLoads() {
  while (model.hasFree() && !queue_.empty()) {
    const std::string key = std::move(queue_.front());
    queue_.pop_front();
    Waiting& waiting = waiting_.at(key);
    // A copy of the pointer, so that the loader outlives its entry if it ends during load().
    const auto loader = waiting.loader;
    model.add(loader->loadData);
    waiting.completed = loader->completed.subscribe([this, key] {
      // Filed before ended(), which may signal completion: listeners must find the last file too.
      loaded_.insert_or_assign(key, waiting_.at(key).loader);
      makeTextures(key);
      ended(key);
    });
    waiting.failed = loader->failed.subscribe([this, key](const std::string&) { ended(key); });
    loader->load();
  }
}

void RESManager::ended(const std::string& key) {
  const auto waiting = waiting_.extract(key);  // keeps the calling loader alive until we return
  model.remove(waiting.mapped().loader->loadData);
  if (!queue_.empty()) return startLoads();
  // An empty queue isn't the end while others still load. With three loaders and room for two, the
  // first ending starts the third, the second does nothing more, and the third ends it all.
  if (waiting_.empty()) end();
}

void RESManager::end() {
  model.end();
  completed();
}

void RESManager::makeTextures(const std::string& key) {
  const auto frames = pictures_.getRESSWFBDData({"", key});
  if (!frames) return;
  std::vector<display::Texture>& textures = reslist_[key];
  // Empty frames are left out, so later ones move up: of A, none, B, the texture of B has index 1.
  for (const auto& frame : frames->units)
    if (frame) textures.emplace_back(display::Sheet::fromBitmap(frame->bd));
}

template <class Loader>
const Loader* RESManager::find(std::string_view key) const {
  const auto at = loaded_.find(key);
  return at == loaded_.end() ? nullptr : dynamic_cast<const Loader*>(at->second.get());
}

const IMGLoader* RESManager::getIMGLoader(const AssetData& asset) const {
  return find<IMGLoader>(asset.libId);
}

const SWFLoader* RESManager::getSWFLoader(const AssetData& asset) const {
  return find<SWFLoader>(asset.libId);
}

std::unique_ptr<display::Container> RESManager::getSkin(const AssetData& asset) const {
  const SWFLoader* loader = getSWFLoader(asset);
  return loader ? loader->library().getSkin(asset.className) : nullptr;
}

std::unique_ptr<display::Container> RESManager::getSprite(const AssetData& asset) const {
  const SWFLoader* loader = getSWFLoader(asset);
  return loader ? loader->library().getSprite(asset.className) : nullptr;
}

// Asks for the base class, so the loader's kind doesn't matter here.
const std::string* RESManager::getByteArray(std::string_view key) const {
  const auto* loader = find<ALoader>(key);
  return loader ? &loader->getByteArray() : nullptr;
}

std::vector<display::Texture> RESManager::getTextures(std::string_view key) const {
  const auto at = reslist_.find(key);
  return at == reslist_.end() ? std::vector<display::Texture>() : at->second;
}

}  // namespace resources
