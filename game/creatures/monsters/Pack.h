#pragma once
#include <vector>

#include "engine/core/Ref.h"

namespace creatures {

class BaseMonster;

// Monsters that spawned together. When one of them notices the hero or gets hurt, it alarms the whole pack.
struct Pack {
  std::vector<engine::Ref<BaseMonster>> Members;  // dead ones too, until they are reused

  void Alarm() const;
  bool IsLast(const BaseMonster& monster) const;  // are all others dead?
};

}  // namespace creatures
