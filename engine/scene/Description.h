#pragma once
#include <type_traits>

#include "engine/core/ForEach.h"
#include "engine/core/Text.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/Object.h"

// Only include this in source files that describe a component class, not in headers. The macros make members available
// to content under their C++ names:
//   void Chest::Describe(engine::Description<Chest>& d) {
//     FIELDS(lid, openingTime);  // short for d.AddField("lid", &Chest::lid); d.AddField("openingTime", ...);
//     OPTIONAL_FIELDS(lock);     // references that may be null
//     OPERATIONS(Open);
//   }
#define FIELDS(...) FOR_EACH(DESCRIBE_FIELD, __VA_ARGS__)
#define OPTIONAL_FIELDS(...) FOR_EACH(DESCRIBE_OPTIONAL_FIELD, __VA_ARGS__)
#define OPERATIONS(...) FOR_EACH(DESCRIBE_OPERATION, __VA_ARGS__)

#define DESCRIBE_FIELD(member) d.AddField(#member, POINTER_TO(member));
#define DESCRIBE_OPTIONAL_FIELD(member) d.AddField(#member, POINTER_TO(member)).Optional();
#define DESCRIBE_OPERATION(member) d.AddOperation(#member, POINTER_TO(member));
#define POINTER_TO(member) &std::remove_reference_t<decltype(d)>::Described::member  // such as &Chest::lid

namespace engine {

// How the fields of a component are read from content, and what a copy of the component gets. Specialised below for
// references, and elsewhere for types that ReadText doesn't know.
template <class Value>
struct FieldForm {
  static Value Read(const Component&, std::string_view text) { return ReadText<Value>(text); }
  static Value Copy(const Value& value) { return value; }
};

// References. Content writes them as the path of an object, starting at the object of the component: "Lid/Hinge".

template <class Value>
constexpr bool isReference = false;
template <class T>
constexpr bool isReference<Ref<T>> = true;

namespace detail {

Object* FindByPath(const Component& from, std::string_view path);
[[noreturn]] void ReportMissingReference(const Component& from, std::string_view path, std::string_view typeName);

// Finds the object, or its component of class T.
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

// Instantiate copies a whole tree of objects. While it does, these return the copy of an object or component of the
// tree. They return null for everything outside the tree.
Object* NewCopyOf(const Object& original);
Component* NewCopyOf(const Component& original);

// The reference for a component in the copied tree: if the target was copied as well, it points to the copy.
template <class T>
Ref<T> CopyReference(const Ref<T>& reference) {
  T* target = reference.Get();
  if (!target) return {};
  if constexpr (std::is_same_v<T, Object>) {
    Object* copy = NewCopyOf(*target);
    return copy ? copy : target;
  } else {
    // NewCopyOf needs a component, but T may be an interface that the component implements. So cast the target to its
    // component, and the copy of that back to the interface.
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

// Description

// A field that is a member of the component class T.
template <class T, class Value>
class MemberField final : public Field {
 public:
  MemberField(std::string name, Value T::*member) : Field(std::move(name), isReference<Value>), member(member) {}

  void Read(Component& component, std::string_view text) const override {
    static_cast<T&>(component).*member = FieldForm<Value>::Read(component, text);
  }
  void Copy(const Component& from, Component& to) const override {
    static_cast<T&>(to).*member = FieldForm<Value>::Copy(static_cast<const T&>(from).*member);
  }

 private:
  Value T::*member;
};

template <class T>
template <class Base>
void Description<T>::Inherit() {
  static_assert(std::is_base_of_v<Base, T>);
  Description<Base> inherited(described);  // Base adds its fields to the class that is being described, not to itself
  Base::Describe(inherited);
}

template <class T>
template <class Base, class Value>
Field& Description<T>::AddField(std::string name, Value Base::*member) {
  described.fields.push_back(std::make_unique<MemberField<T, Value>>(std::move(name), member));
  return *described.fields.back();
}

template <class T>
template <class Base>
void Description<T>::AddOperation(std::string name, void (Base::*function)()) {
  const auto call = [function](Component& component, const std::string&) { (static_cast<T&>(component).*function)(); };
  described.operations.push_back({std::move(name), call});
}

template <class T>
template <class Base, class Text>
void Description<T>::AddOperation(std::string name, void (Base::*function)(Text)) {
  const auto call = [function](Component& component, const std::string& text) {
    (static_cast<T&>(component).*function)(text);
  };
  described.operations.push_back({std::move(name), call});
}

}  // namespace engine
