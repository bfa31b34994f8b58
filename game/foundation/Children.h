#pragma once
#include <string_view>

#include "engine/core/Ref.h"
#include "engine/scene/Instantiate.h"
#include "game/foundation/Log.h"

// Parts of an object by their paths, and copies of it. Views need none of this: they describe their parts (see
// engine/scene/Description.h) and fill their lists with `ui::ShowEach`.
namespace foundation {

// The component of the child at this path ("Content/Buttons/Sell"). One that is missing is an error in the log, and the
// view goes on without it.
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

// Switches the child off: it serves as the pattern of the list's rows, so it must be there.
template <class T>
T& GetAsTemplate(const engine::Object& target, std::string_view path) {
  const engine::Ref<T> found = Get<T>(target, path);
  found->Owner().SetActive(false);
  return *found;
}

// The children of a level are tested before any deeper one. None is a normal answer.
inline engine::Object* FindRecursive(const engine::Object& above, std::string_view name) {
  if (engine::Object* child = above.Find(name)) return child;
  for (const auto& child : above.Children()) {
    if (engine::Object* found = FindRecursive(*child, name)) return found;
  }
  return nullptr;
}

// To the parent's own place, unturned and of size 1.
inline void ResetTransform(engine::Object& object, engine::Object* parent) {
  object.SetParent(parent, engine::Object::Keep::Local);
  object.SetScale(1);
  object.SetLocalPosition({});
  object.SetLocalRotation({});
}

// A copy of the whole object, at place 0 and of size 1 below the parent; its turn stays.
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
