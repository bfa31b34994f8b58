#include "engine/render/device/RenderQuality.h"

namespace engine {

std::string RenderQuality::ShaderSource() const {
  return fmt::format("const bool isMultisampled = {};\n", isMultisampled);
}

}  // namespace engine
