#pragma once
#include <vector>

#include "engine/core/Record.h"

namespace world {

// The props that appear together in a room: one flag for each of the theme's prop names.
struct CombinationInfo {
  std::vector<bool> bitMask;

  bool operator==(const CombinationInfo&) const = default;
  MEMBERS(bitMask)
};

}  // namespace world

template <>
struct std::hash<world::CombinationInfo> {
  size_t operator()(const world::CombinationInfo& combination) const {
    return std::hash<std::vector<bool>>()(combination.bitMask);
  }
};
