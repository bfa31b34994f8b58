#pragma once
#include <type_traits>

#include "engine/core/ForEach.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/FieldForm.h"

// Lists the fields and functions of a component class that content can use. Only include this in source files that do
// so, not in headers:
//   void Chest::Describe(engine::Description<Chest>& d) {
//     d.AddField("lid", &Chest::lid);
//     d.AddFunction("Open", &Chest::Open);
//   }
//
// The macros do the same for any number of members under their C++ names. They need the parameter to be called `d`:
//     FIELDS(lid, openingTime);
//     OPTIONAL_FIELDS(lock);  // references that may be null
//     FUNCTIONS(Open, Close);
#define FIELDS(...) FOR_EACH(DESCRIBE_FIELD, __VA_ARGS__)
#define OPTIONAL_FIELDS(...) FOR_EACH(DESCRIBE_OPTIONAL_FIELD, __VA_ARGS__)
#define FUNCTIONS(...) FOR_EACH(DESCRIBE_FUNCTION, __VA_ARGS__)

#define DESCRIBE_FIELD(member) d.AddField(#member, &CLASS_OF_D::member);
#define DESCRIBE_OPTIONAL_FIELD(member) d.AddField(#member, &CLASS_OF_D::member).Optional();
#define DESCRIBE_FUNCTION(member) d.AddFunction(#member, &CLASS_OF_D::member);
#define CLASS_OF_D std::remove_reference_t<decltype(d)>::Class  // such as Chest, if `d` is a Description<Chest>

namespace engine {

// A field that is a member of the class T. FieldForm defines how values of its type are read from text and copied.
template <class T, class Value>
class MemberField final : public Field {
 public:
  MemberField(std::string name, Value T::* member) : Field(std::move(name), isReference<Value>), member(member) {}

  void Read(Component& component, std::string_view text) const override {
    static_cast<T&>(component).*member = FieldForm<Value>::Read(component, text);
  }
  void Copy(const Component& from, Component& to) const override {
    static_cast<T&>(to).*member = FieldForm<Value>::Copy(static_cast<const T&>(from).*member);
  }

 private:
  Value T::* member;
};

// The functions of Description, which is declared in ComponentClass.h. They add everything to `result`: the
// ComponentClass that holds what content can use of a class.

template <class T>
template <class Base, class Value>
Field& Description<T>::AddField(std::string name, Value Base::* member) {
  Value T::* memberOfT = member;  // `Base` is T itself, or a base class from which T has inherited the member
  result.fields.push_back(std::make_unique<MemberField<T, Value>>(std::move(name), memberOfT));
  return *result.fields.back();
}

template <class T>
template <class Base>
void Description<T>::AddFunction(std::string name, void (Base::*function)()) {
  const auto call = [function](Component& component, const std::string&) { (static_cast<T&>(component).*function)(); };
  result.functions.push_back({std::move(name), call});
}

template <class T>
template <class Base, class Text>
void Description<T>::AddFunction(std::string name, void (Base::*function)(Text)) {
  const auto call = [function](Component& component, const std::string& text) {
    (static_cast<T&>(component).*function)(text);
  };
  result.functions.push_back({std::move(name), call});
}

// Lets the base class add its fields and functions to the same result.
template <class T>
template <class Base>
void Description<T>::Inherit() {
  static_assert(std::is_base_of_v<Base, T>);
  Description<Base> base(result);
  Base::Describe(base);
}

}  // namespace engine
