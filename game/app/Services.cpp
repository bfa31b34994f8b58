#include "game/app/Services.h"

#include <utility>

namespace app {

Services& Services::operator=(Services&& other) {
  Clear();
  entries = std::exchange(other.entries, {});
  order = std::exchange(other.order, {});
  return *this;
}

size_t Services::NextNumber() {
  static size_t count = 0;
  return count++;
}

void Services::Put(size_t number, Entry entry) {
  if (entries.size() <= number) entries.resize(number + 1);
  const Entry previous = std::exchange(entries[number], std::move(entry));  // destroyed at the end of this function
  std::erase(order, number);
  order.push_back(number);
}

void Services::Clear() {
  while (!order.empty()) {
    // While a service is being destroyed, it can still find the earlier ones, but not itself.
    const Entry last = std::exchange(entries[order.back()], {});
    order.pop_back();
  }
}

void* Services::At(size_t number) const {
  if (number >= entries.size()) return nullptr;
  const Entry& entry = entries[number];
  const bool isDestroyed = entry.ref && !*entry.ref;
  return isDestroyed ? nullptr : entry.service;
}

}  // namespace app
