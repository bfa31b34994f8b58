#pragma once
#include <string>

namespace engine {

// How much work goes into drawing. The defaults are for graphics cards.
struct RenderQuality {
  float worldScale = 1;        // resolution of the world, relative to the target; below 1, it is stretched to fit
  bool isMultisampled = true;  // several samples for each pixel make edges smooth; needs HDR
  bool isHdr = true;           // see ToneMapping.h

  int shadowPixels = 1024;         // width and height of the shadow map
  bool hasSmoothShadows = true;    // takes four points of the shadow map for each pixel instead of one
  int bloomLevels = 5;             // the number of surfaces used for bloom, from 1 to 5; see PostProcessor
  int bloomScale = 2;              // how much smaller each of them is than the one before, or than the world
  bool simplifiesSprites = false;  // leaves out mist, and draws soft edges that are only almost right
  bool movesBehindWindows = true;  // if false, the world stands still while a window darkens it
  double shortestFrame = 0.004;    // in seconds; limits the frame rate

  std::string ShaderSource() const;  // declares the settings that shaders need, as GLSL constants
  bool operator==(const RenderQuality&) const = default;
};

// For machines without a graphics card, where the processor has to draw. Halving the world's pixel count, for example,
// is worth the loss of sharpness there.
constexpr RenderQuality processorQuality{.worldScale = 0.7f,
                                         .isMultisampled = false,
                                         .isHdr = false,
                                         .shadowPixels = 512,
                                         .hasSmoothShadows = false,
                                         .bloomLevels = 2,
                                         .bloomScale = 4,
                                         .simplifiesSprites = true,
                                         .movesBehindWindows = false,
                                         .shortestFrame = 1.0 / 30};

}  // namespace engine
