#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// One value of a component that content may set.
class Field {
 public:
  explicit Field(std::string name) : name(std::move(name)) {}
  virtual ~Field() = default;

  const std::string& Name() const { return name; }
  virtual void Read(Component& component, std::string_view text) const = 0;
  virtual std::string Write(const Component& component) const = 0;
  virtual void Copy(const Component& from, Component& to) const = 0;

  // A reference that content leaves out means the object at this path; empty for values.
  virtual std::string DefaultPath() const { return {}; }
  // The reference may be missing.
  void Optional() { optional = true; }
  bool IsOptional() const { return optional; }

 private:
  std::string name;
  bool optional = false;
};

// Something that content may call, with one text or none.
struct ContentOperation {
  std::string name;
  std::function<void(Component&, const std::string&)> call;
};

// What the engine knows of a class of components: how to make one, which hooks it has, what content may set.
class ComponentClass {
 public:
  template <class T>
  static const ComponentClass& Of();

  std::string_view Name() const { return TypeName(*type); }
  const std::vector<std::unique_ptr<Field>>& Fields() const { return fields; }
  const std::vector<ContentOperation>& Operations() const { return operations; }
  const Field* FindField(std::string_view name) const;
  const ContentOperation* FindOperation(std::string_view name) const;

  std::unique_ptr<Component> (*make)() = nullptr;  // none for a class that only serves as a base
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

// Filled by a class in its static Describe, whose source includes "engine/scene/Description.h".
template <class T>
class Description {
 public:
  using Described = T;

  explicit Description(ComponentClass& described) : described(described) {}

  // Everything that a base class describes.
  template <class Base>
  void Inherit();

  // A reference that content leaves out means the child of the field's name with a capital letter.
  template <class Base, class Value>
  engine::Field& Field(std::string name, Value Base::*member);

  // What content may call, with one text or none.
  template <class Base, class... Text>
  void Operation(std::string name, void (Base::*call)(Text...));

 private:
  ComponentClass& described;
};

// The classes that content may name. Each folder registers its own in one function:
//   void RegisterWorld() { engine::Register<Room, Level, Portal>(); }
void RegisterClass(const ComponentClass& type);
const ComponentClass* FindClass(std::string_view name);

template <class... T>
void Register() {
  (RegisterClass(ComponentClass::Of<T>()), ...);
}

namespace detail {
// True when the class or a base below Component declares the hook.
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
