/*
 * Turns picture names into textures and puts the placeholder wherever none is found. `picture`
 * looks in one atlas only and logs a miss; BrelNewImage searches further, shows the placeholder
 * meanwhile, and requests the file, whose arrival ends in `swap`.
 */
#include "ui/widgets/pictures.h"

#include "core/public_data.h"
#include "core/snsdata.h"
#include "resources/res_lib.h"
#include "ui/window.h"

namespace ui {
namespace {

using resources::ResLib;

display::Texture standIn() {
  return ResLib::getInstance().getTexture(atlasOf(nullptr), "AframeBoxEx");
}

// Tries the interface's atlas, an atlas named like the picture, the loader's bitmaps and the
// pictures already loaded, in that order. If all fail the texture is empty, and `miss` is not
// called.
display::Texture atHand(const std::string& name) {
  const ResLib& art = ResLib::getInstance();
  if (auto texture = art.getTexture(atlasOf(nullptr), name)) return texture;
  if (auto texture = art.getTexture(name, name)) return texture;
  if (const auto* file = resources::RESManager::getInstance().getIMGLoader({"", name}))
    return file->getBitmap();
  return art.loadedPicture(name);
}

display::Texture orStandIn(display::Texture texture) {
  return texture ? std::move(texture) : standIn();
}

}  // namespace

const std::string& atlasOf(const Window* owner) {
  return owner ? owner->prefix : core::PublicData::getInstance().game_ui;
}

display::Texture picture(std::string_view name) {
  return picture(atlasOf(nullptr), name);
}

display::Texture picture(std::string_view atlas, std::string_view name) {
  if (auto texture = ResLib::getInstance().getTexture(atlas, name)) return texture;
  ResLib::getInstance().miss(atlas, name);
  return standIn();
}

brelImage::brelImage(display::Texture texture) : Image(orStandIn(std::move(texture))) {
  setBorderTouchable(false);
}

BrelNewImage::BrelNewImage(const std::string& name, int width, int height,
                           const std::string& folder, const std::string& type)
    : Image(orStandIn(atHand(name))) {
  if (width > 0) setWidth(width);
  if (height > 0) setHeight(height);
  // A hit here means that the base already shows the real picture. Then, as for an empty name,
  // nothing is requested and LoadUIComplete is not called.
  if (name.empty() || atHand(name)) return;
  ResLib& art = ResLib::getInstance();
  if (type != "atf") {
    loading_ = art.getTextureDynamicUI(
        name, [this](const display::Texture& picture) { swap(picture); }, type, folder);
  } else if (ResLib::isPlainName(name)) {
    // The file becomes an atlas under the picture's own name, which is why the callback asks for
    // (name, name).
    const std::string path = core::snsdata::getInstance().RES_PATH + folder + "/" + name;
    loading_ = art.loadRes(name, path + std::string(ResLib::textureSuffix()), path + ".xml",
                           [this, name] { swap(ResLib::getInstance().getTexture(name, name)); });
  }
}

// An empty texture leaves the placeholder in place and LoadUIComplete uncalled.
void BrelNewImage::swap(const display::Texture& picture) {
  if (!picture) return;
  setTexture(picture);
  if (LoadUIComplete) LoadUIComplete();
}

}  // namespace ui
