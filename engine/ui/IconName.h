#pragma once
#include "engine/scene/AssetName.h"

namespace engine {

// The name of an image in content/icons.
struct IconKind {
  static constexpr const char* what = "icon";
  static bool Exists(const std::string& name);
};
using IconName = AssetName<IconKind>;

}  // namespace engine
