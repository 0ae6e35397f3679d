#pragma once

#include "display/text.h"
#include "support/recording_painter.h"
#include "support/screen_fixture.h"
#include "ui/widgets/pictures.h"

// Tells what a block shows, whatever it is made of.
struct BlockFixture : ScreenFixture {
  using Words = std::vector<std::string>;

  // The texts that can be seen and aren't empty, in the order in which they are drawn.
  static std::vector<const display::Text*> textsOf(const display::DisplayObject& object) {
    std::vector<const display::Text*> all;
    if (!object.visible()) return all;
    if (const auto* text = dynamic_cast<const display::Text*>(&object))
      if (!text->text().empty()) all.push_back(text);
    if (const auto* container = dynamic_cast<const display::Container*>(&object))
      for (const display::DisplayObject* child : container->children())
        std::ranges::copy(textsOf(*child), std::back_inserter(all));
    return all;
  }
  static Words wordsOf(const display::DisplayObject& object) {
    Words words;
    for (const display::Text* text : textsOf(object)) words.push_back(text->text());
    return words;
  }

  // Which of these pictures it draws, as often and in the order as it does. Not for frames, which
  // are drawn in pieces.
  static Words drawn(const display::DisplayObject& object, const Words& names,
                     std::string_view atlas = "cn_newui") {
    Words found;
    RecordingPainter painter;
    for (const RecordingPainter::Piece& piece : painter.record(object))
      for (const std::string& name : names) {
        const display::Texture texture = ui::picture(atlas, name);
        if (piece.sheet.lock() == texture.sheet &&
            texture.area.contains({piece.pixels.x + piece.pixels.width / 2,
                                   piece.pixels.y + piece.pixels.height / 2}))
          found.push_back(name);
      }
    return found;
  }

  // Turns in which the stage is drawn, as it is while something changes.
  void watch(platform::Duration time) {
    const std::chrono::milliseconds step{10};
    for (platform::Duration gone{0}; gone < time; gone += step)
      RecordingPainter().record(stage), pass(step);
  }
  bool atRest() const {
    const std::chrono::milliseconds soon{60};  // longer than a frame of any movie
    return !toolkit.motion.moving() && timers.untilNext(soon) == soon;
  }

  static model::PackItemLibQV::Row rowOf(std::int32_t item, const char* fields = "{}") {
    platform::Json all = platform::Json::parse(fields);
    all["itemid"] = item;
    auto row = std::make_shared<model::PackItemDataQV>();
    row->setData(core::Fields(std::move(all)));
    return row;
  }
};
