#include "game/app/Services.h"

#include <algorithm>
#include <utility>

namespace app {

Services& Services::operator=(Services&& other) {
  Clear();
  slots = std::exchange(other.slots, {});
  made = std::exchange(other.made, {});
  return *this;
}

int Services::NextSlot() {
  static int count = 0;
  return count++;
}

void Services::Put(int place, std::shared_ptr<void> service) {
  const auto index = static_cast<size_t>(place);
  if (slots.size() <= index) slots.resize(index + 1);
  void* const old = std::exchange(slots[index], service.get());
  std::erase_if(made, [old](const auto& one) { return one.get() == old; });
  made.push_back(std::move(service));
}

void Services::Clear() {
  while (!made.empty()) {
    const auto last = std::move(made.back());
    made.pop_back();
    std::ranges::replace(slots, last.get(), nullptr);
  }
  slots.clear();
}

}  // namespace app
