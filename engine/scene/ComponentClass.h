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
class Field {
 public:
  explicit Field(std::string name) : name(std::move(name)) {}
  virtual ~Field() = default;

  const std::string& Name() const { return name; }
  virtual void Read(Component& component, std::string_view text) const = 0;
  virtual void Copy(const Component& from, Component& to) const = 0;

  // References only: the path of the object to use if content doesn't set the field. Empty for other fields.
  virtual std::string DefaultPath() const { return {}; }
  // Marks a reference that may stay null.
  void Optional() { optional = true; }
  bool IsOptional() const { return optional; }

 private:
  std::string name;
  bool optional = false;
};

// A function that content can call, with one text argument or none.
struct ContentOperation {
  std::string name;
  std::function<void(Component&, const std::string&)> call;
};

// Reflection data of a component class: how to create it, which hooks it overrides, and what content can set and call.
class ComponentClass {
 public:
  template <class T>
  static const ComponentClass& Of();

  std::string_view Name() const { return TypeName(*type); }
  const std::vector<std::unique_ptr<Field>>& Fields() const { return fields; }
  const std::vector<ContentOperation>& Operations() const { return operations; }
  const Field* FindField(std::string_view name) const;
  const ContentOperation* FindOperation(std::string_view name) const;

  std::unique_ptr<Component> (*make)() = nullptr;  // null if the class can't be created, such as an abstract base
  bool starts = false, updates = false, updatesLate = false, updatesFixed = false;

 private:
  template <class T>
  friend class Description;
  template <class T>
  static ComponentClass Describe();

  const std::type_info* type = nullptr;
  std::vector<std::unique_ptr<Field>> fields;
  std::vector<ContentOperation> operations;
};

// Passed to the static Describe function of a component class, to be filled in there. The source file needs
// "engine/scene/Description.h".
template <class T>
class Description {
 public:
  using Described = T;

  explicit Description(ComponentClass& described) : described(described) {}

  // Adds everything that a base class describes.
  template <class Base>
  void Inherit();

  // If content doesn't set a reference, it points to the nearest descendant named like the field, but with a capital
  // letter: `lid` finds "Lid". An optional reference only finds a direct child.
  template <class Base, class Value>
  engine::Field& Field(std::string name, Value Base::*member);

  // A function that content can call, with one text argument or none.
  template <class Base, class... Text>
  void Operation(std::string name, void (Base::*call)(Text...));

 private:
  ComponentClass& described;
};

// The component classes that content can use. Each folder registers its own in one function:
//   void RegisterWorld() { engine::Register<Room, Level, Portal>(); }
void RegisterClass(const ComponentClass& type);
const ComponentClass* FindClass(std::string_view name);

template <class... T>
void Register() {
  (RegisterClass(ComponentClass::Of<T>()), ...);
}

namespace detail {
// True if the class, or a base class other than Component, declares the hook.
template <class Hook>
constexpr bool overridden = !std::is_same_v<Hook, void (Component::*)()>;
}  // namespace detail

template <class T>
ComponentClass ComponentClass::Describe() {
  static_assert(std::is_base_of_v<Component, T>);
  ComponentClass described;
  described.type = &typeid(T);
  if constexpr (std::is_default_constructible_v<T>) {
    described.make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
  }
  described.starts = detail::overridden<decltype(&T::OnStart)>;
  described.updates = detail::overridden<decltype(&T::OnUpdate)>;
  described.updatesLate = detail::overridden<decltype(&T::OnLateUpdate)>;
  described.updatesFixed = detail::overridden<decltype(&T::OnFixedUpdate)>;
  if constexpr (requires(Description<T> & d) { T::Describe(d); }) {
    Description<T> description(described);
    T::Describe(description);
  }
  return described;
}

template <class T>
const ComponentClass& ComponentClass::Of() {
  static const ComponentClass described = Describe<T>();
  return described;
}

}  // namespace engine
