/*
 * Gives the setters of Game different values before reading any of them back, so that a setter
 * that writes to a neighbour's field shows up as a wrong number.
 */
#include "core/game.h"

#include <gtest/gtest.h>
#include <tuple>

namespace core {
namespace {

TEST(GameTest, EachSetterChangesItsOwnValue) {
  Game game;
  game.setosIndex(1);
  game.setoffsetScale(2);
  game.setoffsetScaleX(3);
  game.setoffsetScaleY(4);
  game.setscreenWidth(5);
  game.setscreenHeight(6);
  game.setstaticWidth(7);
  game.setstaticHeight(8);
  game.setfullScreenWidth(9);
  game.setfullScreenHeight(10);
  game.setVersionnumber("1.1.0");
  game.setIsRes(true);
  EXPECT_EQ(std::tuple(game.osIndex, game.offsetScale, game.offsetScaleX, game.offsetScaleY),
            std::tuple(1, 2, 3, 4));
  EXPECT_EQ(std::tuple(game.screenWidth, game.screenHeight, game.staticWidth, game.staticHeight),
            std::tuple(5, 6, 7, 8));
  // The flag given to setIsRes is read from is_regeng_res, and the text given to setVersionnumber
  // comes back through clientVersion().
  EXPECT_EQ(std::tuple(game.fullScreenWidth, game.fullScreenHeight, game.is_regeng_res),
            std::tuple(9, 10, true));
  EXPECT_EQ(game.clientVersion(), "1.1.0");
}

}  // namespace
}  // namespace core
