#pragma once
#include "engine/render/device/Image.h"
#include "tools/gallery/Wish.h"

namespace gallery {

engine::Image DrawModels(const Wish& wish);   // side by side, each with its face to the viewer
engine::Image DrawEffects(const Wish& wish);  // a row for each, a moment in each column
engine::Image DrawScreen(const Wish& wish);   // a template, as the player would see it
engine::Image DrawRooms(const Wish& wish);    // blueprints side by side, or a floor made of the built rooms in a folder

}  // namespace gallery
