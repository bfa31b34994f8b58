#pragma once
#include <string_view>

// The shaders that draw floor marks, trails and sprites, as GLSL sources. The vertex shaders need SceneBlock::source.
namespace engine::effectShaders {

extern const std::string_view depth;  // needed by markVertex and spriteVertex

extern const std::string_view mark;  // needed by both of these
extern const std::string_view markVertex, markFragment;

extern const std::string_view trailVertex, trailFragment;

extern const std::string_view spriteKinds;                   // needed by both of these
extern const std::string_view spriteVertex, spriteFragment;  // the latter also needs RenderQuality::ShaderSource

}  // namespace engine::effectShaders
