#pragma once
#include <type_traits>

#include "engine/core/ForEach.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/FieldForm.h"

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

#define DESCRIBE_FIELD(member) d.AddField(#member, MEMBER_POINTER(member));
#define DESCRIBE_OPTIONAL_FIELD(member) d.AddField(#member, MEMBER_POINTER(member)).Optional();
#define DESCRIBE_OPERATION(member) d.AddOperation(#member, MEMBER_POINTER(member));
// Becomes &Chest::lid. The macros don't know the class, but `d` does.
#define MEMBER_POINTER(member) &std::remove_reference_t<decltype(d)>::Described::member

namespace engine {

// A field of the component class T, which may have inherited it.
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
  Description<Base> inherited(described);  // so that Base adds its fields to `described`, and not to itself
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
