#pragma once
#include <functional>

#include "engine/scene/Object.h"

namespace engine {

// A deep copy, named like its original, with its local place under the parent, or as a root of the main scene. What
// content may set is copied as it stands now; references into the tree point into the copy. It is built asleep, then
// prepared (context, place, values), then woken, all inside the call.
Object& Instantiate(const Object& original, Object* parent = nullptr,
                    const std::function<void(Object& copy)>& prepare = {});

// A sleeping copy in a sleeping scene: templates are made from templates this way.
Object& CopyInto(Scene& scene, const Object& original, Object* parent = nullptr);

}  // namespace engine
