#pragma once
#include <string_view>

// The GLSL sources of the shaders that draw models and the fog behind them. All but shadowFragment
// and fogFragment need SceneBlock::Source. The vertex shaders of models also need modelInput::source.
namespace engine::modelShaders {

extern const std::string_view shadowVertex, shadowFragment;  // into the shadow map
extern const std::string_view litVertex, litFragment;        // into the image
extern const std::string_view fogVertex, fogFragment;

}  // namespace engine::modelShaders
