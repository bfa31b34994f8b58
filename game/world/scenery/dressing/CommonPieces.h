#pragma once
#include "game/world/scenery/PieceBuilder.h"

namespace world {

// Things that are found in more than one theme, and helpers that make them look worn. They use the builder's random
// generator.

engine::Colour RandomShade(PieceBuilder& builder, const char* colour, float darkest, float lightest);
// A random offset in x and z, up to `farthest` in each direction.
engine::Vector3 RandomOffset(PieceBuilder& builder, float farthest);

// Turns a point of the floor clockwise around the middle of the cell.
engine::Vector2 Rotated(engine::Vector2 point, float degrees);

// A path is built in short sections. Returns where the one that begins at `z` ends; the last ends at the edge of the
// cell.
float EndOfSection(float z);

// Flat on a floor at y = 0:
constexpr float onSlabs = 0.035f;  // just above the highest slab
// Flat things are layers, each a little above the one below. In the same plane, they would flicker.
constexpr float layer = 0.006f;
void AddRectangle(PieceBuilder& builder, const FloorArea& area, float height, engine::Colour colour, float glow = 0);
void AddDisc(PieceBuilder& builder, float radius, int corners, float height, engine::Colour colour, float glow = 0);
void AddPuddle(PieceBuilder& builder, float radius, engine::Colour colour, float glow = 0);
void AddGrate(PieceBuilder& builder, float height, engine::Colour colour);  // round, for the middle of a crossing
void AddBar(PieceBuilder& builder, engine::Vector3 size, engine::Vector3 centre, engine::Colour colour, float yaw = 0);

// On a floor or on rock:
void AddStone(PieceBuilder& builder, engine::Vector3 radii, engine::Vector3 position, engine::Colour colour,
              bool isSmooth = false);
void AddRubble(PieceBuilder& builder, engine::Vector3 middle);
void AddPebbles(PieceBuilder& builder);  // at the foot of a wall at +z
// Gems that grow out of the rock side by side, leaning apart.
void AddGems(PieceBuilder& builder, engine::Vector3 middle, float height, const char* colour, float glow);

// What is left of former visitors, and what later ones have brought:
constexpr const char* bone = "#C4B594";
// On the ground, in a random direction.
void AddBone(PieceBuilder& builder, engine::Vector3 position, float length, const char* colour = bone);
void AddSkull(PieceBuilder& builder, engine::Vector3 position, float yaw);
void AddSkulls(PieceBuilder& builder, engine::Vector3 middle);                                 // three, with two on top
void AddBones(PieceBuilder& builder, engine::Vector3 middle);                                  // around a skull
void AddCandles(PieceBuilder& builder, engine::Vector3 middle, int count, const char* flame);  // in a row along x

}  // namespace world
