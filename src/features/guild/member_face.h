#pragma once

// A member's face in the panel "face" of a row, with the tally of his position if he is an officer.

#include "core/fields.h"
#include "ui/blocks/block.h"
#include "ui/blocks/face_button.h"

namespace guild {

class MemberFace : public ui::Block {
 public:
  explicit MemberFace(ui::Window& row, ui::FaceButton::LookAt lookAt = {});

  void show(const core::Fields& member);

 private:
  ui::FaceButton* face_ = nullptr;
  display::Image* tally_ = nullptr;
};

}  // namespace guild
