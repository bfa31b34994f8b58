#pragma once
#include "engine/core/Rect.h"

namespace engine {

class Object;

// Lays out an object and everything active below it. Called automatically at the end of each frame's updates.
//
// Works from the outside to the inside: an element is placed in the rectangle of its parent, then its layout arranges
// its children, then the same happens to each of them. Whatever hasn't changed since the last time is skipped.
//
// Some changes need another frame. For example, a column makes its text narrower, so that the text wraps and needs more
// height. But by then, the column and the panel around it have already been laid out for the old height. So the next
// frame lays them out again.
void UpdateLayout(Object& object, const Rect& parentRect);

}  // namespace engine
