/*
 * Parses a plist with title rows of types 0 to 8 and checks that types 1 to 7 each fill a list of
 * their own.
 */
#include "model/titles.h"

#include <gtest/gtest.h>

#include "platform/xml.h"

namespace {

std::string titleRow(int type) {
  const std::string number = std::to_string(type);
  return "<key>" + number + "</key><dict><string/><string/><string>N</string><string>D</string>" +
         "<string>" + number + "</string></dict>";
}

TEST(TitlesTest, EachTypeHasItsListAndAnUnknownOneIsDropped) {
  std::string rows, fault;
  for (int type = 0; type <= 8; ++type) rows += titleRow(type);
  const auto document =
      platform::XmlDocument::parse("<plist><dict>" + rows + "</dict></plist>", fault);
  model::QVChenghaoList table;
  table.setData(document->root());
  // The second load must not add to the first, or the lists would hold two titles each.
  table.freedata();
  table.setData(document->root());

  int type = 0;
  // The lists stand in the order of the types, not of their names: type 3 belongs to listTypa4,
  // type 7 to listTypa5.
  for (const auto* list :
       {&table.listTypa1, &table.listTypa2, &table.listTypa4, &table.listTypa3wei,
        &table.listTypa3shu, &table.listTypa3wu, &table.listTypa5}) {
    ASSERT_EQ(list->size(), 1);
    const model::QVChenghaoData& title = list->front();
    EXPECT_EQ(title.id, ++type);
    EXPECT_EQ(title.name + title.description + title.title, "NDundefined");
  }
}

}  // namespace
