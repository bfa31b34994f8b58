#pragma once
#include <cstddef>
#include <span>
#include <utility>

namespace foundation {

// The central step of quicksort: chooses one of the items as the pivot, moves lower and equal ones before it and
// greater ones after it, and returns the pivot's new index. There must be at least one item. `valueOf` returns what is
// compared.
template <class Item, class ValueOf>
size_t Partition(std::span<Item> items, ValueOf valueOf) {
  const auto value = [&](size_t index) { return valueOf(items[index]); };

  // The pivot is the median of the first, the middle and the last item.
  const size_t first = 0, middle = (items.size() - 1) / 2, last = items.size() - 1;
  const bool isDescending = value(first) > value(last);
  const size_t lowerEnd = isDescending ? last : first, greaterEnd = isDescending ? first : last;
  size_t median = middle;
  if (value(middle) < value(lowerEnd)) median = lowerEnd;
  if (value(middle) > value(greaterEnd)) median = greaterEnd;
  std::swap(items[first], items[median]);

  // From now on, the items are in this order:
  //
  //   lower or equal ones,  the pivot,  those not compared yet,  greater ones
  size_t pivot = 0, firstGreater = items.size();
  while (pivot + 1 < firstGreater) {
    const size_t next = pivot + 1;
    if (value(next) <= value(pivot)) {
      std::swap(items[pivot], items[next]);
      pivot = next;
    } else {
      --firstGreater;
      std::swap(items[next], items[firstGreater]);
    }
  }
  return pivot;
}

}  // namespace foundation
