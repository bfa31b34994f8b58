#pragma once
#include <functional>

#include "engine/scene/Object.h"

namespace engine {

// Makes a deep copy with the same name and local transform, as a child of `parent` or as a root of the main scene.
// Fields are copied with their current values; references within the tree point into the copy. The copy stays inactive
// until `prepare` has set it up, for example its position. Then it is activated, all before this returns.
Object& Instantiate(const Object& original, Object* parent = nullptr,
                    const std::function<void(Object& copy)>& prepare = {});

// Copies an object into a scene that isn't awake. Used to build templates from other templates.
Object& CopyInto(Scene& scene, const Object& original, Object* parent = nullptr);

}  // namespace engine
