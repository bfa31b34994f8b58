#pragma once
#include <string>
#include <vector>

#include "engine/render/device/RenderQuality.h"
#include "engine/render/drawing/DrawList.h"

namespace engine {

// The uniform block that all world shaders share: camera, light, fog, the chosen lamps, and settings for the final
// image.
class SceneBlock {
 public:
  static constexpr int maxLamps = 24;
  static constexpr float shadowReach = 26;  // width, height and depth covered by the shadow map, in units

  // The GLSL code that all world shaders begin with: the settings of the quality, the uniform block, and tone mapping.
  static std::string Source(const RenderQuality& quality);

  SceneBlock();
  void Fill(const DrawList& list, const RenderQuality& quality);
  const Matrix& ToClip() const { return toClip; }
  const Matrix& ToShadow() const { return toShadow; }

  // Chooses the lamps that light something in the view. If there are too many, it takes those nearest to the focus and
  // dims the furthest of them, so that none pops in or out.
  static void ChooseLamps(const DrawList& list, std::vector<Lamp>& chosen);

 private:
  GpuHandle buffer{GpuHandle::Kind::Buffer};
  Matrix toClip, toShadow;
  std::vector<Lamp> chosen;
};

}  // namespace engine
