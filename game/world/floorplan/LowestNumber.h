#pragma once
#include <algorithm>
#include <stdexcept>
#include <vector>

namespace world {

// Chooses an item at random: draws a number for each item, one after the other, and returns the item with the lowest.
template <class Item, class Draw>
const Item& WithLowestNumber(const std::vector<Item>& items, Draw draw) {
  if (items.empty()) throw std::runtime_error("There are no candidates to choose from");
  std::vector<decltype(draw(items.front()))> numbers;
  for (const Item& item : items) numbers.push_back(draw(item));
  const auto lowest = std::ranges::min_element(numbers) - numbers.begin();
  return items[static_cast<size_t>(lowest)];
}

}  // namespace world
