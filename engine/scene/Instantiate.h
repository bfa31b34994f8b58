#pragma once
#include <functional>

#include "engine/scene/Object.h"

namespace engine {

// Makes a deep copy with the same name and local transform, as a child of `parent` or as a root of the main scene.
// Fields are copied with their current values, but references to something in the tree point to its copy.
//
// The copy is inactive at first. `setUp` can change it before any of its hooks run, such as its position. Then it
// becomes active, and its first hooks run before this returns.
Object& Instantiate(const Object& original, Object* parent = nullptr,
                    const std::function<void(Object& copy)>& setUp = {});

// Copies an object into a scene that isn't awake. Used to build templates from other templates.
Object& CopyInto(Scene& scene, const Object& original, Object* parent = nullptr);

}  // namespace engine
