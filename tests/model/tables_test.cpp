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
  int kept = 0;
  tables.document("Game_thlbxml", [&](platform::XmlElement root) {
    kept += static_cast<int>(root.children().size());
  });
  EXPECT_THROW(tables.document("Game_thlb", [](auto) {}), std::logic_error);
  tables.read();
  EXPECT_EQ(kept, 18);
  library.filled = 1;
  tables.readAgain();
  EXPECT_EQ(library.filled, 0);
  EXPECT_EQ(kept, 18);
}

}  // namespace
}  // namespace model
