#pragma once

// A friend's visiting card, 910 by 190 points. His face opens his details.
//
//   ui::RowList<friends::IconQVfrienditem, model::FriendData> list_{*this, "container"};

#include "model/friends.h"
#include "ui/blocks/face_button.h"
#include "ui/item_window.h"

namespace friends {

class IconQVfrienditem : public ui::GameItemWindow {
 public:
  IconQVfrienditem() { loadUIXml(); }

  void setData(const model::FriendData& record);

 private:
  void onInitUIComplete() override;

  model::FriendData friend_;
  ui::FaceButton* face_ = nullptr;
};

}  // namespace friends
