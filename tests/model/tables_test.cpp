/*
 * Checks that Tables empties its libraries before a second reading and does not read kept
 * documents twice.
 */
#include "model/tables.h"

#include <gtest/gtest.h>

namespace model {
namespace {

struct Library {
  int filled = 0;
  void freedata() { filled = 0; }
};

TEST(TablesTest, AReturnToTheLoginFillsAfreshWhatItEmptied) {
  Tables tables;
  Library& library = tables.add<Library>();
  int readings = 0;  // of a document that is kept
  tables.document("Game_thlbxml", [&](platform::XmlElement root) {
    EXPECT_FALSE(root.children().empty());
    ++readings;
  });
  // An unknown document name is refused when it is registered, before anything is read.
  EXPECT_THROW(tables.document("Game_thlb", [](auto) {}), std::logic_error);
  tables.read();
  EXPECT_EQ(readings, 1);
  library.filled = 1;
  tables.readAgain();
  // The 0 shows that freedata was called on the library.
  EXPECT_EQ(library.filled, 0);
  EXPECT_EQ(readings, 1);
}

}  // namespace
}  // namespace model
