#pragma once
#include "game/world/workshop/Mason.h"

namespace world {

// Small things that lie about on rock and along walls. Each stands on its place; where only chance tells how it looks,
// the mason's does.
void AddStone(Mason& mason, engine::Vector3 radii, engine::Vector3 place, engine::Colour colour);
void AddRubble(Mason& mason, engine::Vector3 middle);
void AddBeam(Mason& mason, engine::Vector3 size, engine::Vector3 place, float yaw);
// Gems that grow out of the rock side by side, leaning apart.
void AddGems(Mason& mason, engine::Vector3 middle, float height, const char* colour, float glow);
void AddCandles(Mason& mason, engine::Vector3 middle, int count);
void AddSkull(Mason& mason, engine::Vector3 place, float yaw);
void AddMushrooms(Mason& mason, engine::Vector3 middle);
void AddMoss(Mason& mason, engine::Vector3 middle);
void AddSnow(Mason& mason, engine::Vector3 middle);
// A pipe that lies there, with its middle at the place.
void AddPipe(Mason& mason, engine::Vector3 middle, float radius, float length, float yaw);

// Sideways by chance, up to so far each way.
engine::Vector3 Aside(Mason& mason, float farthest);

}  // namespace world
