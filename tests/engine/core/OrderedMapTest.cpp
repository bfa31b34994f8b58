/*
 * Checks the order of OrderedMap and its errors for duplicate and missing keys.
 */
#include "engine/core/OrderedMap.h"

TEST(OrderedMapTest, KeepsInsertionOrder) {
  engine::OrderedMap<std::string, int> map;
  map.Add("b", 1);
  map.Add("a", 2);
  map.Add("c", 3);
  EXPECT_TRUE(map.Remove("b"));
  // The key was removed before, so it is created anew at the end.
  map.GetOrCreate("b") = 4;

  std::string keys;
  for (auto& [key, value] : map) keys += key;
  EXPECT_EQ(keys, "acb");
  EXPECT_EQ(map.At("c"), 3);
}

TEST(OrderedMapTest, DuplicateAndMissingKeysThrow) {
  engine::OrderedMap<int, int> map;
  map.Add(1, 1);
  EXPECT_THROW(map.Add(1, 2), std::invalid_argument);
  EXPECT_THROW(map.At(2), std::out_of_range);
  EXPECT_EQ(map.At(1), 1);
}
