#pragma once
#include "engine/scene/KnownName.h"

namespace engine {

// The name of an image in content/icons.
struct IconKind {
  static constexpr const char* what = "icon";
  static bool Knows(const std::string& name);
};
using IconName = KnownName<IconKind>;

}  // namespace engine
