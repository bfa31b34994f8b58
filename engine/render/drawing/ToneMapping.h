#pragma once
#include <string_view>

// GLSL functions that turn the light of the world into colours on the screen.
//
// Light can have any brightness. With HDR, the world's shaders draw light, and the PostProcessor converts the finished
// image. Without, the shaders convert each colour themselves. That saves a processor a tenth of its time, but the light
// of effects and bloom can then only be added approximately.
//
//   ToneMapped()    converts light, except for gamma correction
//   Drawn()         what to draw for a surface that sends out this light; with HDR, the light itself
//   LightOf()       the opposite: the light of a drawn surface
//   DrawnEffect()   like Drawn, for effects, which are blended with what is behind them
//   Blend()         draws such an effect
namespace engine::toneMapping {

extern const std::string_view source;    // for all shaders of the world, as part of SceneBlock::Source
extern const std::string_view blending;  // Blend, for the fragment shaders of effects

}  // namespace engine::toneMapping
