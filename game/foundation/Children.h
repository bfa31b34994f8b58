#pragma once
#include <string_view>

#include "engine/core/Ref.h"
#include "engine/scene/Instantiate.h"
#include "game/foundation/Log.h"

// Finds child objects by path and clones objects. Views don't need this: they declare their children (see
// engine/scene/Description.h) and fill their lists with `ui::ShowEach`.
namespace foundation {

// The component of the child at this path ("Content/Buttons/Sell"). If it is missing, logs an error and returns null.
template <class T>
engine::Ref<T> Get(const engine::Object& target, std::string_view path) {
  const engine::Object* child = target.Find(path);
  T* found = child ? child->Get<T>() : nullptr;
  if (!child)
    LOG_ERROR("Can't find child view at path /{} {}", target.Path(), path);
  else if (!found)
    LOG_ERROR("Component of type {} is not attached to child at path {}", engine::FullTypeName<T>(), path);
  return found;
}

// Deactivates the child, because it only serves as the template for list rows. It must exist.
template <class T>
T& GetAsTemplate(const engine::Object& target, std::string_view path) {
  const engine::Ref<T> found = Get<T>(target, path);
  found->Owner().SetActive(false);
  return *found;
}

// Checks all direct children before descending into the first one. Returns null if nothing is found.
inline engine::Object* FindRecursive(const engine::Object& parent, std::string_view name) {
  if (engine::Object* child = parent.Find(name)) return child;
  for (const auto& child : parent.Children()) {
    if (engine::Object* found = FindRecursive(*child, name)) return found;
  }
  return nullptr;
}

// Makes the object a child of `parent`, at its origin, with no rotation and a scale of 1.
inline void ResetTransform(engine::Object& object, engine::Object* parent) {
  object.SetParent(parent, engine::Object::Keep::Local);
  object.SetScale(1);
  object.SetLocalPosition({});
  object.SetLocalRotation({});
}

// Copies the whole object to the parent's origin, with a scale of 1. Keeps the rotation.
template <class T>
T& Clone(const T& origin, engine::Object* parent, bool setActive) {
  engine::Object& copy = engine::Instantiate(origin.Owner(), parent, [&](engine::Object& object) {
    object.SetLocalPosition({});
    object.SetScale(1);
    object.SetActive(setActive);
  });
  return copy.Need<T>();
}
template <class T>
T& Clone(const T& origin, bool setActive) {
  return Clone(origin, origin.Owner().Parent(), setActive);
}

}  // namespace foundation
