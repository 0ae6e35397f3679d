/*
 * Fetches portraits one at a time from a queue that a timer works through, and reports each
 * outcome through loadcomplete or loaderror. The player's own portrait skips the queue. Fetched
 * pictures are written to files named after the day, and filelist_, which is also stored in the
 * client data, tells which of them exist. busy_ keeps a timer tick from starting a second load.
 */
#include "resources/res_list_loader.h"

#include <algorithm>

#include "core/client_data.h"
#include "core/convert.h"
#include "core/formatting.h"
#include "core/game.h"
#include "resources/source.h"

namespace resources {
namespace {

using namespace std::chrono_literals;

// At this pace, at most five queued loads start in a second.
constexpr platform::Duration PACE = 200ms;
constexpr std::size_t MOST_WAITING = 51;

}  // namespace

ResListLoader::ResListLoader(const platform::Clock& clock, platform::Timers& timers,
                             platform::Files& files, std::function<std::string()> self)
    : clock_(clock),
      files_(files),
      self_(std::move(self)),
      nettimer_(timers, PACE, [this] { loadNext(); }) {
  const platform::Json kept = core::ClientData::getInstance().getObject(listName());
  if (kept.is_object()) filelist_ = core::toText(kept.value("list", platform::Json("")));
}

void ResListLoader::addLoaderInfo(const std::string& key, double sid) {
  // The key becomes part of a file's name.
  if (key.find_first_of("/\\") != std::string::npos) return loaderror(key);
  // The player's own portrait is loaded at once by a loader kept for its key, and isn't written to
  // a file.
  if (core::toText(sid) == self_())
    return own_[key].load(
        core::getHeadUrl(sid),
        [this, key](const display::Texture& picture) { loadcomplete(key, picture); },
        [this, key] { loaderror(key); });
  const std::string id = today() + key;
  // Checked before the limit, so that asking again for a waiting portrait isn't an error when the
  // queue is full.
  if (std::any_of(resDic_.begin(), resDic_.end(), [&](auto& one) { return one.id == id; })) return;
  if (resDic_.size() >= MOST_WAITING) return loaderror(key);
  resDic_.push_back({id, key, sid});
  // Needed after each addition, because loadNext stops the timer once it finds the queue empty.
  nettimer_.start();
}

void ResListLoader::deleteLoaderInfo(const std::string& key) {
  // Only waiting entries can be removed; the one being loaded has already left the queue.
  std::erase_if(resDic_, [id = today() + key](const Portrait& one) { return one.id == id; });
}

void ResListLoader::loadNext() {
  if (busy_) return;
  if (resDic_.empty()) return nettimer_.stop();
  const Portrait portrait = std::move(resDic_.front());
  resDic_.pop_front();
  // Set before the load starts, since both handlers clear it.
  busy_ = true;
  const bool kept =
      core::Game::getInstance().osIndex == core::Game::ANDROID && getFile(portrait.id);
  loader_.load(
      kept ? Source::inStorage(cacheFile(portrait.id)) : core::getHeadUrl(portrait.sid),
      [this, kept, key = portrait.key](const display::Texture& picture) {
        busy_ = false;
        // A picture that came from storage isn't written again.
        if (!kept) keep(key, picture);
        loadcomplete(key, picture);
      },
      [this, key = portrait.key] {
        busy_ = false;
        loaderror(key);
      });
}

void ResListLoader::keep(const std::string& key, const display::Texture& picture) {
  const std::string file = platform::encodePng(picture.sheet->pixels());
  // Listed only after the file has been written, so a failed write is simply fetched again later.
  if (files_.write(cacheFile(today() + key), file)) saveFileClientData(key);
}

void ResListLoader::saveFileClientData(const std::string& key) {
  const std::string id = today() + key;
  // Keeps an id from being added to the list twice.
  if (getFile(id)) return;
  filelist_ += id + ",";
  core::ClientData::getInstance().setObject(listName(),
                                            platform::Json::object({{"list", filelist_}}));
}

bool ResListLoader::getFile(const std::string& id) const {
  // The comma closes the id: one that ends in 1 doesn't match one that ends in 12.
  return filelist_.find(id + ",") != std::string::npos;
}

std::string ResListLoader::today() const {
  return core::getToday(clock_);
}

std::string ResListLoader::cacheFile(const std::string& id) const {
  // The day stands in both the folder and the id, so files from an earlier day are no longer
  // matched.
  return "tarvophoto/" + today() + "/" + id + ".png";
}

}  // namespace resources
