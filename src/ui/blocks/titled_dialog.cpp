#include "ui/blocks/titled_dialog.h"

#include "core/language.h"
#include "ui/game_area.h"

namespace ui {
namespace {

constexpr double BANNER_RISE = 86;  // the middle of its board lies on the frame's edge

}  // namespace

TitledDialog::TitledDialog(std::string_view titleKey, std::string closeId, std::string_view banner)
    : title_(banner_.add<BrelNewText>(440, 104, 0xFFEEC9, 0x3A0D08, 80,
                                      core::Language::getstr(titleKey))) {
  banner_.add(std::make_unique<brelImage>(picture(banner)), 0);
  title_.setName("title");
  title_.setFont("title");
  title_.setWrap(false);
  title_.setAutoShrink(true);
  title_.moveTo((banner_.width() - title_.width()) / 2, BANNER_RISE - title_.height() / 2);

  // Banner and button are placed after the fitting: they stick out of the frame, and would push the
  // dialog off the middle.
  fitted.listen([this, closeId = std::move(closeId)] {
    BrelPanel& frame = *ui<BrelPanel>("rootWin");
    const double width = frame.area().width;
    const double scale = std::min(1.0, (width - 210) / banner_.width());  // beside the button
    banner_.setScale(scale);
    banner_.moveTo((width - banner_.width()) / 2, -BANNER_RISE * scale);
    frame.put(banner_);
    // On a low screen a high dialog moves down as far as it can, so that its banner stays whole.
    const double lowest = gameArea().height - frame.area().height;
    frame.setY(std::max(frame.y(), std::min(BANNER_RISE * scale, lowest)));
    if (closeId.empty()) return;
    if (!has(closeId)) addCloseButton(frame, closeId);
    onTap(*ui(closeId), [this] { hide(); });
  });
}

void TitledDialog::addCloseButton(BrelPanel& frame, const std::string& id) {
  auto& button = frame.add<BrelNewButton>("close_btn");
  button.setName(id);
  button.moveTo(frame.area().width - 94, -40);
  UIDic.emplace(button.name(), display::Watch<DisplayObject>(button));
}

}  // namespace ui
