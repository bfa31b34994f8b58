#pragma once
#include <type_traits>

#include "engine/core/Record.h"
#include "engine/core/Text.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/Object.h"

// Only include this in source files that describe a component class, not in headers. The macros make members available
// to content under their C++ names:
//   void Chest::Describe(engine::Description<Chest>& d) {
//     FIELDS(lid, openingTime);
//     OPTIONAL_FIELDS(lock);  // references that may be null
//     OPERATIONS(Open);
//   }
#define FIELDS(...) RECORD_AGAIN(DESCRIBE_NEXT(Field, , __VA_ARGS__))
#define OPTIONAL_FIELDS(...) RECORD_AGAIN(DESCRIBE_NEXT(Field, .Optional(), __VA_ARGS__))
#define OPERATIONS(...) RECORD_AGAIN(DESCRIBE_NEXT(Operation, , __VA_ARGS__))
// Repeats itself for each member, like RECORD_EACH.
#define DESCRIBE_NEXT(kind, more, member, ...)                                    \
  d.kind(#member, &std::remove_reference_t<decltype(d)>::Described::member) more; \
  __VA_OPT__(DESCRIBE_MORE RECORD_LATER(kind, more, __VA_ARGS__))
#define DESCRIBE_MORE() DESCRIBE_NEXT

namespace engine {

namespace detail {

Object* FindByPath(const Component& from, std::string_view path);
[[noreturn]] void ReportMissingReference(const Component& from, std::string_view path, std::string_view typeName);
std::string Capitalised(std::string_view name);

template <class T>
Ref<T> Resolve(const Component& from, std::string_view path) {
  Object* object = FindByPath(from, path);
  if constexpr (std::is_same_v<T, Object>) {
    if (object) return object;
  } else {
    if (T* found = object ? object->Get<T>() : nullptr) return found;
  }
  ReportMissingReference(from, path, TypeName<T>());
}

// While a tree is being copied, these return the copy of one of its components or objects, so that references within
// the tree can be redirected. Null for anything else.
Component* CopyOf(const Component& original);
Object* CopyOf(const Object& original);

template <class T>
Ref<T> Redirected(const Ref<T>& reference) {
  T* target = reference.Get();
  if (!target) return {};
  if constexpr (std::is_same_v<T, Object>) {
    Object* copy = CopyOf(*target);
    return copy ? copy : target;
  } else {
    auto* component = dynamic_cast<Component*>(target);
    Component* copy = component ? CopyOf(*component) : nullptr;
    return copy ? Ref<T>(dynamic_cast<T*>(copy)) : reference;
  }
}

}  // namespace detail

// How a field is read from content and copied. Specialised for references and for other types that need it.
template <class Value>
struct FieldForm {
  static constexpr bool hasDefaultPath = false;  // see Field::DefaultPath
  static Value Read(const Component&, std::string_view text) { return ReadText<Value>(text); }
  static Value Copy(const Value& value) { return value; }
};

template <class T>
struct FieldForm<Ref<T>> {
  static constexpr bool hasDefaultPath = true;
  static Ref<T> Read(const Component& from, std::string_view path) { return detail::Resolve<T>(from, path); }
  static Ref<T> Copy(const Ref<T>& value) { return detail::Redirected(value); }
};

// A list of references, written as paths separated by ";".
template <class T>
struct FieldForm<std::vector<Ref<T>>> {
  static constexpr bool hasDefaultPath = false;
  static std::vector<Ref<T>> Read(const Component& from, std::string_view text) {
    std::vector<Ref<T>> found;
    if (Trimmed(text).empty()) return found;
    for (std::string_view path : Split(text, ';')) found.push_back(detail::Resolve<T>(from, Trimmed(path)));
    return found;
  }
  static std::vector<Ref<T>> Copy(const std::vector<Ref<T>>& values) {
    std::vector<Ref<T>> copies;
    for (auto& value : values) copies.push_back(detail::Redirected(value));
    return copies;
  }
};

template <class T, class Base, class Value>
class MemberField final : public Field {
 public:
  MemberField(std::string name, Value Base::*member) : Field(std::move(name)), member(member) {}

  void Read(Component& component, std::string_view text) const override {
    static_cast<T&>(component).*member = FieldForm<Value>::Read(component, text);
  }
  void Copy(const Component& from, Component& to) const override {
    static_cast<T&>(to).*member = FieldForm<Value>::Copy(static_cast<const T&>(from).*member);
  }
  std::string DefaultPath() const override {
    return FieldForm<Value>::hasDefaultPath ? detail::Capitalised(Name()) : std::string();
  }

 private:
  Value Base::*member;
};

template <class T>
template <class Base>
void Description<T>::Inherit() {
  static_assert(std::is_base_of_v<Base, T>);
  Description<Base> base(described);
  Base::Describe(base);
}

template <class T>
template <class Base, class Value>
Field& Description<T>::Field(std::string name, Value Base::*member) {
  described.fields.push_back(std::make_unique<MemberField<T, Base, Value>>(std::move(name), member));
  return *described.fields.back();
}

template <class T>
template <class Base, class... Text>
void Description<T>::Operation(std::string name, void (Base::*call)(Text...)) {
  static_assert(sizeof...(Text) <= 1, "operations take one text or nothing");
  described.operations.push_back({std::move(name), [call](Component& component, const std::string& text) {
                                    T& target = static_cast<T&>(component);
                                    if constexpr (sizeof...(Text) == 0)
                                      (target.*call)();
                                    else
                                      (target.*call)(text);
                                  }});
}

}  // namespace engine
