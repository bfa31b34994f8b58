#pragma once
#include <string_view>

#include "engine/scene/Instantiate.h"

// How views get at their parts and fill their lists.
namespace foundation {

// The component of the child at this path ("Content/Buttons/Sell"); an error if there is none.
template <class T>
T& Get(const engine::Object& target, std::string_view path) {
  const engine::Object* child = target.Find(path);
  if (!child) throw engine::MissingObject(fmt::format("Can't find child view at path {} {}", target.Path(), path));
  if (T* found = child->Get<T>()) return *found;
  throw engine::MissingObject(fmt::format("Component of type {} is not attached to child at path {} {}",
                                          engine::TypeName<T>(), target.Path(), path));
}

// Switches the child off: it serves as the pattern of the list's rows.
template <class T>
T& GetAsTemplate(const engine::Object& target, std::string_view path) {
  T& found = Get<T>(target, path);
  found.Owner().SetActive(false);
  return found;
}

// A copy of the whole object, at place 0 and of size 1 below the parent.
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
