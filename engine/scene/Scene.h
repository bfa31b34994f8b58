#pragma once
#include <memory>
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

}  // namespace engine
