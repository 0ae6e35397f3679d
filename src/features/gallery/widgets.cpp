/*
 * Fills one gallery section with sample buttons, panels and texts, placed on the shelf in the
 * order of the code. The Section constant at the end ties the filling function to its key and
 * title.
 */
#include "features/gallery/shelf.h"
#include "ui/window.h"

namespace gallery {
namespace {

void fillWidgets(Shelf& shelf) {
  shelf.heading("按钮");
  for (const char* face : {"AbuttonCommonRed", "AbuttonCommonBlue", "AbuttonCommonYellow"}) {
    // The return type has to be spelled as a reference. A plain auto would return a copy, while
    // press and enabledEx below must act on the button that stands on the shelf.
    const auto button = [&](const char* caption, const char* label) -> auto& {
      auto made = std::make_unique<ui::BrelNewButton>(face, label);
      made->resize(220, 100);
      made->fontSize(45);
      return shelf.place(caption, std::move(made));
    };
    button("平常", "整 理");
    Shelf::press(button("按下", "整 理"));
    button("禁用", "已穿戴").enabledEx(false);
    button("长文", "一键出售全部");
  }

  shelf.heading("面板");
  for (const char* frame : {"AframeBoxEx", "AframeBox13", "AframeBox02", "AframeBox10"})
    shelf.place<ui::BrelPanel>(frame, frame, 220, 170);

  shelf.heading("文字");
  shelf.place<ui::BrelNewText>("正文", 300, 70, 0xFFEEC9, 0x1A0D08, 42, "宁教我负天下人");
  shelf.place<ui::BrelNewText>("题字", 300, 70, 0xE2BD73, 0x1A0D08, 62, "三顾茅庐")
      .setFont("title");
  shelf.place<ui::BrelNewText>("数字", 300, 70, 0xFFEEC9, 0x1A0D08, 50, "128,460")
      .setFont("figures");
  auto& paper = shelf.place<ui::BrelPanel>("纸上长文", "AframeBox10", Shelf::WIDTH, 190);
  // Being 60 narrower than the paper and moved 30 to the right, the text keeps a margin of 30 on
  // both sides.
  auto& words = paper.add<ui::BrelNewText>(Shelf::WIDTH - 60, 150, 0x4A2F1A, ui::NO_OUTLINE, 38);
  words.moveTo(30, 20);
  words.setAlign(display::HAlign::Left);
  words.setMarkup(
      "主公麾下已有<font color='#a05f14'>十二员</font>大将。每日午时与戌时可往聚贤庄招募，"
      "集齐<font color='#6b3fa0'>三十枚</font>将魂即可升星；所余材料皆存于行囊之中。");
}

const Section widgetsSection{10, "widgets", "基础", fillWidgets};

}  // namespace
}  // namespace gallery
