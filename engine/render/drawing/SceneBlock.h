#pragma once
#include <string_view>
#include <vector>

#include "engine/render/drawing/DrawList.h"

namespace engine {

// What all shaders of one picture of the world share: the camera, the light that is everywhere, the chosen lamps.
class SceneBlock {
 public:
  static constexpr int lampCount = 12;
  static constexpr float shadowReach = 26;  // how much of the ground the shadow map covers, and how far up and down
  static constexpr int shadowPixels = 1024;
  static const std::string_view source;  // its declaration, for shaders

  SceneBlock();
  void Fill(const DrawList& list);
  const Matrix& ToClip() const { return toClip; }
  const Matrix& ToShadow() const { return toShadow; }

  // The lamps nearest to the focus, each dimmed as the first one left out comes near.
  static void ChooseLamps(const std::vector<Lamp>& lamps, Vector3 focus, std::vector<Lamp>& chosen);

 private:
  GpuHandle buffer{GpuHandle::Kind::Buffer};
  Matrix toClip, toShadow;
  std::vector<Lamp> chosen;
};

}  // namespace engine
