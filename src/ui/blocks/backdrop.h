#pragma once

// A large picture file at the corner of a panel, behind all else that the panel holds. The file
// stays in memory only while the window is open. If it can't be had, the panel's own frame shows.
//
//   ui::Backdrop sky_{*this, "sky", "wings_sky", "jpg"};  // big/wings_sky.jpg

#include "ui/blocks/block.h"
#include "ui/blocks/picture_file.h"

namespace ui {

class Backdrop : public Block {
 public:
  // With an empty folder the file lies in the resource path itself.
  Backdrop(Window& owner, std::string panel, std::string name, std::string type,
           std::string folder = "big");

  bool pending() const { return pending_; }
  platform::Signal<> settled;  // the picture has come, or has failed

 private:
  PictureFile file_;
  bool pending_ = true;
};

}  // namespace ui
