#pragma once
#include "engine/render/device/Image.h"
#include "tools/gallery/RenderOptions.h"

namespace gallery {

engine::Image DrawModels(const RenderOptions& options);   // side by side, facing the viewer
engine::Image DrawEffects(const RenderOptions& options);  // one row per effect, one column per moment
// Blueprints side by side, or a dungeon made of the built rooms in a folder.
engine::Image DrawRooms(const RenderOptions& options);

}  // namespace gallery
