#pragma once
#include "engine/render/device/Image.h"
#include "tools/gallery/Wish.h"

namespace gallery {

engine::Image DrawModels(const Wish& wish);   // side by side, facing the viewer
engine::Image DrawEffects(const Wish& wish);  // one row per effect, one column per moment
engine::Image DrawScreen(const Wish& wish);   // a screen's template, as the player would see it
engine::Image DrawRooms(const Wish& wish);    // blueprints side by side, or a floor made of the built rooms in a folder

}  // namespace gallery
