#pragma once
#include <type_traits>
#include <vector>

#include "engine/core/Text.h"
#include "engine/scene/Object.h"

namespace engine {

// How the field of a component is read from content, and what the field of a copied component gets. This is the form of
// simple values. References have their own forms below. Other types that ReadText can't read define theirs elsewhere.
template <class Value>
struct FieldForm {
  static Value Read(const Component&, std::string_view text) { return ReadText<Value>(text); }
  static Value Copy(const Value& value) { return value; }
};

template <class Value>
constexpr bool isReference = false;
template <class T>
constexpr bool isReference<Ref<T>> = true;

namespace detail {

Object* FindByPath(const Component& from, std::string_view path);
[[noreturn]] void ReportMissingReference(const Component& from, std::string_view path, std::string_view typeName);

// A reference points to an object or to one of its components. Content writes it as the path of that object, starting
// at the object of the component that has the field: "Lid/Hinge".
template <class T>
Ref<T> FindTarget(const Component& from, std::string_view path) {
  Object* object = FindByPath(from, path);
  if constexpr (std::is_same_v<T, Object>) {
    if (object) return object;
  } else {
    if (T* found = object ? object->Get<T>() : nullptr) return found;
  }
  ReportMissingReference(from, path, TypeName<T>());
}

// Copying a chest also copies its lid, and the copied chest must open its own lid. So while a tree of objects is being
// copied, these return the copy of an object or component in it. For everything outside the tree, they return null.
Object* NewCopyOf(const Object& original);
Component* NewCopyOf(const Component& original);

// Points to the copy of the target, or to the target itself if that isn't being copied.
template <class T>
Ref<T> CopyReference(const Ref<T>& reference) {
  T* target = reference.Get();
  if (!target) return {};
  if constexpr (std::is_same_v<T, Object>) {
    Object* copy = NewCopyOf(*target);
    return copy ? copy : target;
  } else {
    // T may be an interface of the component, such as ClickHandler. So these casts lead from it to the component, and
    // from the copied component back to its interface.
    const auto* component = dynamic_cast<Component*>(target);
    Component* copy = component ? NewCopyOf(*component) : nullptr;
    return copy ? dynamic_cast<T*>(copy) : target;
  }
}

}  // namespace detail

template <class T>
struct FieldForm<Ref<T>> {
  static Ref<T> Read(const Component& from, std::string_view path) { return detail::FindTarget<T>(from, path); }
  static Ref<T> Copy(const Ref<T>& value) { return detail::CopyReference(value); }
};

// A list of references, written as paths separated by ";".
template <class T>
struct FieldForm<std::vector<Ref<T>>> {
  static std::vector<Ref<T>> Read(const Component& from, std::string_view text) {
    std::vector<Ref<T>> found;
    if (Trimmed(text).empty()) return found;
    for (std::string_view path : Split(text, ';')) found.push_back(detail::FindTarget<T>(from, Trimmed(path)));
    return found;
  }
  static std::vector<Ref<T>> Copy(const std::vector<Ref<T>>& values) {
    std::vector<Ref<T>> copies;
    for (auto& value : values) copies.push_back(detail::CopyReference(value));
    return copies;
  }
};

}  // namespace engine
