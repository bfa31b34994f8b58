#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// A member of a component that content can set.
//
// Some fields are references to other objects. If content doesn't set one, it points to the object that has the name of
// the field, with a capital letter: `lid` finds "Lid".
class Field {
 public:
  Field(std::string name, bool pointsToObject) : name(std::move(name)), pointsToObject(pointsToObject) {}
  virtual ~Field() = default;

  const std::string& Name() const { return name; }
  virtual void Read(Component& component, std::string_view text) const = 0;
  virtual void Copy(const Component& from, Component& to) const = 0;

  std::string DefaultTarget() const;  // the name of the object that it finds by itself; empty if it isn't a reference

  // Most references find their object anywhere below the component's own object, and it is an error if there is none.
  // An optional reference only finds a direct child, and may stay null.
  void Optional() { optional = true; }
  bool IsOptional() const { return optional; }

 private:
  std::string name;
  bool pointsToObject;  // whether it is a reference
  bool optional = false;
};

// A function that content can call. The text is empty if the function doesn't take one.
struct ContentFunction {
  std::string name;
  std::function<void(Component&, const std::string& text)> call;
};

// What the engine knows about a class of components: how to create one, which hooks need to be called, and what content
// can set and call.
//
// ComponentClass::Of<Torch>() collects this when it is first called. For the fields and functions, it calls
// Torch::Describe(d), if there is such a function. There, `d` is a Description<Torch>, which adds them to this class.
class ComponentClass {
 public:
  template <class T>
  static const ComponentClass& Of();

  std::string_view Name() const { return TypeName(*typeInfo); }
  const std::vector<std::unique_ptr<Field>>& Fields() const { return fields; }
  const std::vector<ContentFunction>& Functions() const { return functions; }
  const Field* FindField(std::string_view name) const;               // null if there is none
  const ContentFunction* FindFunction(std::string_view name) const;  // also null

  std::unique_ptr<Component> (*make)() = nullptr;  // null if the class can't be created, such as an abstract base
  // Whether the class has the hooks OnStart, OnUpdate, OnLateUpdate and OnFixedUpdate.
  bool starts = false, updates = false, updatesLate = false, updatesFixed = false;

 private:
  template <class T>
  friend class Description;
  template <class T>
  static ComponentClass Collect();

  const std::type_info* typeInfo = nullptr;
  std::vector<std::unique_ptr<Field>> fields;
  std::vector<ContentFunction> functions;
};

// Passed to the static Describe function of a component class, which says there what content can use. That source file
// needs "engine/scene/Description.h", whose macros make this short.
template <class T>
class Description {
 public:
  using Class = T;

  explicit Description(ComponentClass& result) : result(result) {}

  // Adds everything that a base class describes.
  template <class Base>
  void Inherit();

  // Add a member of T, or of one of its base classes.
  template <class Base, class Value>
  Field& AddField(std::string name, Value Base::* member);
  template <class Base>
  void AddFunction(std::string name, void (Base::*function)());
  template <class Base, class Text>
  void AddFunction(std::string name, void (Base::*function)(Text));

 private:
  ComponentClass& result;  // gets the fields and functions: the class T, or one that inherits from it
};

// The component classes that content can use. Each folder registers its own in one function:
//   void RegisterWorld() { engine::Register<Room, Level, Portal>(); }
void RegisterClass(const ComponentClass& type);
const ComponentClass* FindClass(std::string_view name);  // null if there is none

template <class... T>
void Register() {
  (RegisterClass(ComponentClass::Of<T>()), ...);
}

// Implementation

namespace detail {
// Whether T or one of its base classes overrides a hook. `Hook` is the type of &T::OnUpdate, for example. If nothing
// overrides OnUpdate, that is the function of Component, and its type says so.
template <class Hook>
constexpr bool isOverridden = !std::is_same_v<Hook, void (Component::*)()>;
}  // namespace detail

template <class T>
ComponentClass ComponentClass::Collect() {
  static_assert(std::is_base_of_v<Component, T>);
  ComponentClass collected;
  collected.typeInfo = &typeid(T);
  if constexpr (std::is_default_constructible_v<T>) {
    collected.make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
  }
  collected.starts = detail::isOverridden<decltype(&T::OnStart)>;
  collected.updates = detail::isOverridden<decltype(&T::OnUpdate)>;
  collected.updatesLate = detail::isOverridden<decltype(&T::OnLateUpdate)>;
  collected.updatesFixed = detail::isOverridden<decltype(&T::OnFixedUpdate)>;

  constexpr bool hasDescription = requires(Description<T>& d) { T::Describe(d); };
  if constexpr (hasDescription) {
    Description<T> description(collected);
    T::Describe(description);
  }
  return collected;
}

template <class T>
const ComponentClass& ComponentClass::Of() {
  static const ComponentClass type = Collect<T>();
  return type;
}

}  // namespace engine
