#pragma once
#include <string_view>

// The GLSL sources of the shaders that draw models. All but shadowFragment need SceneBlock::source, which declares the
// camera and the lights. The vertex shaders also need modelInput::source, and litFragment RenderQuality::ShaderSource.
namespace engine::modelShaders {

extern const std::string_view shadowVertex, shadowFragment;  // into the shadow map
extern const std::string_view litVertex, litFragment;        // into the image

}  // namespace engine::modelShaders
