#pragma once
#include <vector>

#include "engine/core/Ref.h"

namespace creatures {

class Hunter;

// Monsters that spawned together. When one of them notices the hero or gets hurt, it alarms the whole pack.
struct Pack {
  std::vector<engine::Ref<Hunter>> members;  // dead ones too, until they are reused

  void Alarm() const;
  bool IsLast(const Hunter& monster) const;  // are all others dead?
};

}  // namespace creatures
