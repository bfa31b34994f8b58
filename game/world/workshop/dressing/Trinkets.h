#pragma once
#include "game/world/workshop/Mason.h"

namespace world {

// Things that are found in more than one level theme, and helpers that make them look worn. They use the mason's random
// generator.

engine::Colour Worn(Mason& mason, const char* colour, float darkest, float lightest);
engine::Vector3 Aside(Mason& mason, float farthest);  // random offset in x and z, up to that far each way

// Flat on a floor at y = 0:
constexpr float onSlabs = 0.035f;  // just above the highest slab
void AddDisc(Mason& mason, float radius, int corners, float height, engine::Colour colour, float glow = 0);
void AddPuddle(Mason& mason, float radius, engine::Colour colour, float glow = 0);
void AddBar(Mason& mason, engine::Vector3 size, engine::Vector3 centre, engine::Colour colour, float yaw = 0);

// On a floor or on rock:
void AddStone(Mason& mason, engine::Vector3 radii, engine::Vector3 place, engine::Colour colour, bool isSmooth = false);
void AddRubble(Mason& mason, engine::Vector3 middle);
void AddPebbles(Mason& mason);  // at the foot of a wall at +z
// Gems that grow out of the rock side by side, leaning apart.
void AddGems(Mason& mason, engine::Vector3 middle, float height, const char* colour, float glow);

}  // namespace world
