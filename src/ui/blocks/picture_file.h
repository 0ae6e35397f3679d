#pragma once

// A large picture that is a file of the resource path: at once if the start-up has loaded it, else
// when it has come, and then for as long as somebody shows it. Only the last request counts. The
// texture is empty where the file can't be had.
//
//   ui::PictureFile hero_;
//   hero_.load("jiaose_" + face, "png", [this](const display::Texture& hero) { place(hero); });
//   portrait_.load("big", general.picture, "png", show);  // big/<picture>.png

#include <string>

#include "resources/loaders.h"

namespace ui {

class PictureFile {
 public:
  void load(const std::string& name, const std::string& type, resources::ResLoader::Done done);
  // The name may come from a server: one that could lead out of the folder gives no picture.
  void load(const std::string& folder, const std::string& name, const std::string& type,
            resources::ResLoader::Done done);
  void cancel() { loader_.dispose(); }

 private:
  resources::ResLoader loader_;
};

}  // namespace ui
