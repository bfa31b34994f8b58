#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Matrix.h"
#include "engine/scene/Component.h"
#include "engine/scene/ComponentClass.h"

namespace engine {

struct Rect;
class Scene;

// A node in a scene, with a name, a transform, children and components.
//
// `const` only protects the object itself. Its relatives and components can be changed even through a const object.
class Object final : public Referable {
 public:
  explicit Object(std::string name);
  ~Object();

  // Identity
  const std::string& Name() const { return name; }
  void SetName(std::string value) { name = std::move(value); }
  int Id() const { return id; }
  std::string Path() const;  // "Root/Child/Name"
  Scene& GetScene() const { return *scene; }

  // An object is active if it and all its ancestors are switched on. Hooks run before SetActive returns.
  void SetActive(bool value);
  bool ActiveSelf() const { return activeSelf; }
  bool Active() const { return active; }

  // Transform
  Vector3 LocalPosition() const { return localPosition; }
  engine::Rotation LocalRotation() const { return localRotation; }
  Vector3 LocalScale() const { return localScale; }
  void SetLocalPosition(Vector3 value);
  void SetLocalRotation(engine::Rotation value);
  void SetScale(Vector3 value);  // the local scale
  void SetScale(float value) { SetScale(Vector3{value, value, value}); }

  Vector3 Position() const { return ToWorld().Position(); }
  engine::Rotation Rotation() const;
  Vector3 WorldScale() const;
  void SetPosition(Vector3 value);
  void SetRotation(engine::Rotation value);
  void LookAt(Vector3 point, Vector3 up = engine::up);

  Vector3 Forward() const { return Rotation() * engine::forward; }
  Vector3 Up() const { return Rotation() * engine::up; }
  Vector3 Right() const { return Rotation() * engine::right; }

  const Matrix& ToWorld() const;
  Matrix ToLocal() const { return ToWorld().Inverse(); }

  // Hierarchy
  enum class Keep { World, Local };
  Object* Parent() const { return parent; }
  void SetParent(Object* newParent, Keep keep = Keep::World);  // null makes it a root of its scene
  const std::vector<std::unique_ptr<Object>>& Children() const { return children; }
  int ChildCount() const { return static_cast<int>(children.size()); }
  Object& Child(int index) const { return *children.at(static_cast<size_t>(index)); }
  int SiblingIndex() const;
  void SetSiblingIndex(int index);           // clamped to the valid range
  bool IsWithin(const Object& other) const;  // true if this is `other` or one of its descendants
  // Call after changes that may affect the layout of the interface. It is then updated for this object and its
  // descendants.
  void InvalidateLayout() const;
  Object& AddChild(std::string childName);  // for roots, use Scene::AddObject

  // Searching. Returns null if nothing is found, which isn't an error. Includes inactive objects.
  Object* Find(std::string_view path) const;   // "A/B/C", the first match among siblings; ".." is the parent
  Object& Child(std::string_view path) const;  // the same, but throws if there is none
  template <class T>
  T* Get() const;  // by class, base class or interface
  template <class T>
  T& Need() const;  // throws if there is none
  template <class T>
  T* GetInSubtree() const;  // in this object or its descendants, depth first
  template <class T>
  T* GetInAncestors() const;  // in this object or its ancestors
  template <class T>
  std::vector<T*> All() const;
  template <class T>
  std::vector<T*> AllInSubtree() const;
  template <class Visit>
  void Walk(Visit visit);  // this object and its descendants, depth first

  template <class T>
  T& Add();
  Component& Add(const ComponentClass& type);
  const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

  // Destroys the object at the end of the frame, or after some seconds of game time. It stays alive until then.
  void Destroy(float seconds = 0);
  void DestroyNow();  // immediately, including the hooks
  // Removes the children and hides them immediately; they are destroyed at the end of the frame.
  void DestroyChildren();

 private:
  friend class Component;
  friend class Copier;
  friend class Scene;
  friend class World;
  friend void UpdateLayout(Object& object, const Rect& parentRect);

  std::vector<std::unique_ptr<Object>>& Siblings() const;
  std::unique_ptr<Object> Detach();  // removes it from its parent or scene and returns the ownership
  void SetScene(Scene& newScene);
  void Refresh();  // call after anything has changed that decides whether the object is active
  void UpdateActive(std::vector<Object*>& changed);
  void ShutDown();
  void InvalidateWorldMatrix() const;
  [[noreturn]] void ReportMissing(std::string_view typeName) const;

  std::string name;
  int id;
  Scene* scene = nullptr;
  Object* parent = nullptr;
  std::vector<std::unique_ptr<Object>> children;
  std::vector<std::unique_ptr<Component>> components;
  mutable Object* copy = nullptr;  // the copy of this object while it is being copied

  Vector3 localPosition;
  engine::Rotation localRotation;
  Vector3 localScale = one;
  mutable Matrix toWorld;
  mutable bool worldMatrixDirty = true;  // toWorld is out of date, here and in all descendants

  // The interface has been laid out since the last change to this object or its active descendants.
  mutable bool layoutValid = false;

  bool activeSelf = true;
  bool active = false;
  bool unfinished = false;  // a copy that is still being set up, so it can't be active yet
  bool destroyed = false;   // can't become active again; its memory is freed at the end of the frame
};

template <class T>
T* Object::Get() const {
  for (auto& component : components) {
    if (component->IsDestroyed()) continue;
    if (T* found = dynamic_cast<T*>(component.get())) return found;
  }
  return nullptr;
}

template <class T>
T& Object::Need() const {
  if (T* found = Get<T>()) return *found;
  ReportMissing(TypeName<T>());
}

template <class T>
T* Object::GetInSubtree() const {
  if (T* found = Get<T>()) return found;
  for (auto& child : children) {
    if (T* found = child->GetInSubtree<T>()) return found;
  }
  return nullptr;
}

template <class T>
T* Object::GetInAncestors() const {
  for (const Object* object = this; object; object = object->parent) {
    if (T* found = object->Get<T>()) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> Object::All() const {
  std::vector<T*> found;
  for (auto& component : components) {
    if (component->IsDestroyed()) continue;
    if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
  }
  return found;
}

template <class T>
std::vector<T*> Object::AllInSubtree() const {
  std::vector<T*> found = All<T>();
  for (auto& child : children) {
    for (T* match : child->AllInSubtree<T>()) found.push_back(match);
  }
  return found;
}

template <class Visit>
void Object::Walk(Visit visit) {
  visit(*this);
  for (size_t i = 0; i < children.size(); ++i) children[i]->Walk(visit);
}

template <class T>
T& Object::Add() {
  return static_cast<T&>(Add(ComponentClass::Of<T>()));
}

}  // namespace engine
