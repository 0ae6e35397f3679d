#pragma once

#include "core/game.h"
#include "core/single.h"
#include "ui/component.h"

namespace frame {

class WindowTable;

// A layer of the game; it lives as long as one entry into the game. It works in device pixels,
// counted from the corner of the game's area.
template <class T>
class Layer : public ui::Component, public core::Single<T> {};

// A layer that works in the points of the design.
template <class T>
class ScaledLayer : public Layer<T> {
 protected:
  ScaledLayer() { this->setScale(core::Game::getInstance().offsetScale); }
};

// Holds the bottom bar, which some pages hide.
class GameBottom final : public ScaledLayer<GameBottom> {
 public:
  explicit GameBottom(const WindowTable& table);
};

// For the one window that stands above all dialogs.
class SpriteFrame final : public ScaledLayer<SpriteFrame> {};

}  // namespace frame
