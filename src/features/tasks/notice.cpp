/*
 * Gives the notices on the board their common parts: a framed picture, a labelled button and
 * lookups of textures. A derived notice fills them in, and a tap on the button comes back to it
 * through onMouseAddClick.
 */
#include "features/tasks/notice.h"

#include "core/language.h"
#include "model/items.h"
#include "resources/res_lib.h"
#include "ui/widgets/button.h"

namespace tasks {

void Notice::onInitUIComplete() {
  ui::BrelPanel& place = *ui<ui::BrelPanel>("picture");
  // picture_ is null until this line has run, so showPicture may be called only once the layout is
  // complete.
  picture_ = &place.add<ui::FramedPicture>(place.area().width, place.area().height);
  write("reward_label", core::Language::getstr("qv_ac_809") + ":");
  onTap("claim_btn", [this] { onMouseAddClick(); });
}

void Notice::showPicture(const std::string& frame, display::Texture picture) {
  picture_->show(frame, std::move(picture));
}

void Notice::showButton(std::string_view labelKey, bool enabled) {
  write("claim_btn", core::Language::getstr(labelKey));
  ui<ui::BrelNewButton>("claim_btn")->enabledEx(enabled);
}

display::Texture Notice::taskPicture(const std::string& number) {
  return resources::ResLib::getInstance().getTexture("cn_newui1", "task" + number);
}

display::Texture Notice::goodsPicture(std::int32_t item) {
  const auto definition = model::ItemLib::getInstance().getItem(item);
  if (!definition) return {};
  return resources::ResLib::getInstance().getTexture("item", definition->resname);
}

}  // namespace tasks
