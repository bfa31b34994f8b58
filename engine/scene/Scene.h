#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Object.h"

namespace engine {

// Objects that were loaded together and go together. Several scenes may bear one name: a scene is meant by reference.
class Scene : public Referable {
 public:
  Scene(std::string name, bool awake) : name(std::move(name)), awake(awake) {}

  const std::string& Name() const { return name; }
  const std::vector<std::unique_ptr<Object>>& Roots() const { return roots; }
  Object* Find(std::string_view path) const;  // "Root/Child"

  Object& AddObject(std::string objectName);
  // The objects of a sleeping scene run no hooks: templates, and scenes that are still being built.
  bool Awake() const { return awake; }

 private:
  friend class Copier;
  friend class Object;
  friend class World;

  std::string name;
  std::vector<std::unique_ptr<Object>> roots;
  bool awake;
};

}  // namespace engine
