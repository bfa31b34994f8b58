#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Rect.h"

// Outlines on the ground for those who work on the game.
namespace foundation::DebugDraw {

inline float up = 5;  // the height of rectangles

void Rect(const engine::Rect& rect, engine::Colour colour = engine::colours::gray);
void Radius(engine::Vector3 centre, float radius, engine::Colour colour = engine::colours::yellow, float duration = 0);

}  // namespace foundation::DebugDraw
