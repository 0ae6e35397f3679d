#include "ui/blocks/picture_file.h"

#include "resources/res_lib.h"

namespace ui {

void PictureFile::load(const std::string& name, const std::string& type,
                       resources::ResLoader::Done done) {
  cancel();
  if (const auto* loaded = resources::RESManager::getInstance().getIMGLoader({"", name}))
    return done(loaded->getBitmap());
  if (!resources::ResLib::isPlainName(name)) return done({});
  loader_.load(resources::ResLib::getInstance().getCurResPath(name + "." + type), done,
               [done] { done({}); });
}

}  // namespace ui
