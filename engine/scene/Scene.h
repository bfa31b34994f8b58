#pragma once
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/scene/Object.h"

namespace engine {

// A group of objects that are loaded and unloaded together. Names aren't unique, so pass scenes by reference.
class Scene : public Referable {
 public:
  explicit Scene(std::string name) : name(std::move(name)) {}

  const std::string& Name() const { return name; }
  const std::vector<std::unique_ptr<Object>>& Roots() const { return roots; }
  Object* Find(std::string_view path) const;  // "Root/Child"
  template <class T>
  T& Need() const;  // the first component of this type, also in an inactive object; throws if there is none

  Object& AddObject(std::string objectName);
  // If false, none of its objects are active. Only the world wakes scenes. Templates are in scenes that never wake up.
  bool Awake() const { return awake; }

 private:
  friend class Copier;
  friend class Object;
  friend class World;

  std::string name;
  std::vector<std::unique_ptr<Object>> roots;
  bool awake = false;
};

template <class T>
T& Scene::Need() const {
  for (auto& root : roots) {
    if (T* found = root->GetInSubtree<T>()) return *found;
  }
  throw std::runtime_error(name + " has no " + std::string(TypeName<T>()));
}

}  // namespace engine
