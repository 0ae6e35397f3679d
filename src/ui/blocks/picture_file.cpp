/*
 * Answers a request from the pictures already loaded, or else starts a load. `done` may therefore
 * run before `load` returns, and it gets an empty texture on failure.
 */
#include "ui/blocks/picture_file.h"

#include "resources/res_lib.h"

namespace ui {

void PictureFile::load(const std::string& name, const std::string& type,
                       resources::ResLoader::Done done) {
  load("", name, type, std::move(done));
}

void PictureFile::load(const std::string& folder, const std::string& name, const std::string& type,
                       resources::ResLoader::Done done) {
  // Drops the earlier request even if the answer comes at once, so that a late file can't replace
  // the newer picture.
  cancel();
  if (const auto* loaded = resources::RESManager::getInstance().getIMGLoader({"", name}))
    return done(loaded->getBitmap());
  if (!resources::ResLib::isPlainName(name)) return done({});
  const std::string path = (folder.empty() ? "" : folder + "/") + name + "." + type;
  loader_.load(resources::ResLib::getInstance().getCurResPath(path), done, [done] { done({}); });
}

}  // namespace ui
