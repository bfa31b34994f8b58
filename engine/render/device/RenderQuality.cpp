/*
 * Writes the quality settings as GLSL constants, to be joined with shader code.
 */
#include "engine/render/device/RenderQuality.h"

namespace engine {

std::string RenderQuality::ShaderSource() const {
  // The ".0" makes a float literal of the integer, such as 1024.0.
  return fmt::format(
      "const bool isMultisampled = {};\n"
      "const bool isHdr = {};\n"
      "const float shadowPixels = {}.0;\n"
      "const bool hasSmoothShadows = {};\n"
      "const bool simplifiesSprites = {};\n",
      isMultisampled, isHdr, shadowPixels, hasSmoothShadows, simplifiesSprites);
}

}  // namespace engine
