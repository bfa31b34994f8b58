#include "game/app/Services.h"

#include <algorithm>
#include <utility>

namespace app {

Services& Services::operator=(Services&& other) {
  Clear();
  slots = std::exchange(other.slots, {});
  owned = std::exchange(other.owned, {});
  return *this;
}

int Services::NextSlot() {
  static int count = 0;
  return count++;
}

void Services::Put(int index, std::shared_ptr<void> service) {
  const auto slotIndex = static_cast<size_t>(index);
  if (slots.size() <= slotIndex) slots.resize(slotIndex + 1);
  void* const previous = std::exchange(slots[slotIndex], {.service = service.get()}).service;
  std::erase_if(owned, [previous](const auto& existing) { return existing.get() == previous; });
  owned.push_back(std::move(service));
}

void Services::Clear() {
  while (!owned.empty()) {
    const auto last = std::move(owned.back());
    owned.pop_back();
    std::ranges::replace(slots, last.get(), Slot{}, &Slot::service);
  }
  slots.clear();
}

void* Services::At(int index) const {
  const auto slotIndex = static_cast<size_t>(index);
  if (slotIndex >= slots.size()) return nullptr;
  const Slot& slot = slots[slotIndex];
  const bool isDestroyed = slot.followed && !*slot.followed;
  return isDestroyed ? nullptr : slot.service;
}

}  // namespace app
