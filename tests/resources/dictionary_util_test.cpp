/*
 * Checks that keys and values of a map come out in matching order, so that the same index in both
 * lists belongs to one entry.
 */
#include "resources/dictionary_util.h"

#include <gtest/gtest.h>
#include <map>
#include <string>

namespace resources {
namespace {

TEST(DictionaryUtilTest, ATableGivesItsKeysAndItsValuesInOneOrder) {
  std::map<std::string, int> table;
  EXPECT_TRUE(DictionaryUtil::isEmpty(table));
  // Entered in reverse: the map sorts by key, so "first" and its 1 lead.
  table = {{"second", 2}, {"first", 1}};
  EXPECT_FALSE(DictionaryUtil::isEmpty(table));
  EXPECT_EQ(DictionaryUtil::getKeys(table), (std::vector<std::string>{"first", "second"}));
  EXPECT_EQ(DictionaryUtil::getValues(table), (std::vector{1, 2}));
}

}  // namespace
}  // namespace resources
