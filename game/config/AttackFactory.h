#pragma once
#include <array>
#include <memory>

#include "game/combat/Area.h"

namespace config {

struct AttackFactory {
  // What the parameters mean depends on the shape: a radius and an opening, or two widths and a length.
  static std::shared_ptr<const combat::Area> GetArea(AreaTypeEnum type, const std::array<float, 3>& parameters);
};

}  // namespace config
