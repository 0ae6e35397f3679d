#include "resources/res_manager.h"

namespace resources {

void RESManager::add(std::shared_ptr<ALoader> loader) {
  const std::string key = loader->key();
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
    const auto loader = waiting.loader;
    model.add(loader->loadData);
    waiting.completed = loader->completed.subscribe([this, key] {
      loaded_.insert_or_assign(key, waiting_.at(key).loader);
      ended(key);
    });
    waiting.failed = loader->failed.subscribe([this, key](const std::string&) { ended(key); });
    loader->load();
  }
}

void RESManager::ended(const std::string& key) {
  const auto waiting = waiting_.extract(key);  // its loader is what calls
  model.remove(waiting.mapped().loader->loadData);
  if (!queue_.empty()) return startLoads();
  if (waiting_.empty()) end();
}

void RESManager::end() {
  model.end();
  completed();
}

const IMGLoader* RESManager::getIMGLoader(const AssetData& asset) const {
  const auto at = loaded_.find(asset.libId);
  return at == loaded_.end() ? nullptr : dynamic_cast<const IMGLoader*>(at->second.get());
}

const std::string* RESManager::getByteArray(std::string_view key) const {
  const auto at = loaded_.find(key);
  return at == loaded_.end() ? nullptr : &at->second->getByteArray();
}

}  // namespace resources
