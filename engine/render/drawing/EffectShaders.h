#pragma once
#include <string_view>

// The shaders that draw floor marks, trails and sprites, as GLSL sources. All need SceneBlock::Source, and the fragment
// shaders also toneMapping::blending.
namespace engine::effectShaders {

extern const std::string_view depth;  // needed by markVertex and spriteVertex

extern const std::string_view mark;  // needed by both of these
extern const std::string_view markVertex, markFragment;

extern const std::string_view trailVertex, trailFragment;

extern const std::string_view spriteKinds;  // needed by both of these
extern const std::string_view spriteVertex, spriteFragment;

}  // namespace engine::effectShaders
