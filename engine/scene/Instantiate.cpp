#include "engine/scene/Instantiate.h"

#include "engine/scene/Description.h"
#include "engine/scene/World.h"

namespace engine {

// Copies a tree in two passes. The first creates all objects and components, and links each original to its copy. The
// second copies the values of the fields. A field that is a reference then finds the copy of its target by this link,
// through detail::NewCopyOf.
class Copier {
 public:
  // The copy can't become active until Finish is called.
  static Object& Copy(const Object& original, Scene& scene, Object* parent) {
    auto& siblings = parent ? parent->children : scene.roots;
    Object& copy = *siblings.emplace_back(std::make_unique<Object>(original.name));
    copy.parent = parent;
    copy.unfinished = true;
    const CopyLinksGuard guard{original};
    CopyTree(original, copy, scene);
    CopyFields(original);
    return copy;
  }

  static void Finish(Object& copy) {
    copy.unfinished = false;
    copy.Refresh();
  }

  static Component* LinkedCopy(const Component& original) { return original.copy; }
  static Object* LinkedCopy(const Object& original) { return original.copy; }

 private:
  // Clears the links from the originals to their copies, even if copying fails.
  struct CopyLinksGuard {
    const Object& original;
    ~CopyLinksGuard() { ClearCopyLinks(original); }
  };
  static void ClearCopyLinks(const Object& original) {
    original.copy = nullptr;
    for (auto& component : original.components) component->copy = nullptr;
    for (auto& child : original.children) ClearCopyLinks(*child);
  }

  static void CopyTree(const Object& original, Object& copy, Scene& scene) {
    original.copy = &copy;
    copy.scene = &scene;
    copy.activeSelf = original.activeSelf;
    copy.localPosition = original.localPosition;
    copy.localRotation = original.localRotation;
    copy.localScale = original.localScale;
    for (auto& component : original.components) {
      component->copy = &copy.Add(*component->type);
      component->copy->enabled = component->enabled;
    }
    copy.children.reserve(original.children.size());
    for (auto& child : original.children) {
      Object& childCopy = *copy.children.emplace_back(std::make_unique<Object>(child->name));
      childCopy.parent = &copy;
      CopyTree(*child, childCopy, scene);
    }
  }

  static void CopyFields(const Object& original) {
    for (auto& component : original.components) {
      for (auto& field : component->type->Fields()) field->Copy(*component, *component->copy);
    }
    for (auto& child : original.children) CopyFields(*child);
  }
};

namespace detail {
Component* NewCopyOf(const Component& original) {
  return Copier::LinkedCopy(original);
}
Object* NewCopyOf(const Object& original) {
  return Copier::LinkedCopy(original);
}
}  // namespace detail

Object& Instantiate(const Object& original, Object* parent, const std::function<void(Object& copy)>& setUp) {
  World& world = World::Current();
  Object& copy = Copier::Copy(original, parent ? parent->GetScene() : world.Main(), parent);
  if (world.prepare && copy.GetScene().Awake()) world.prepare(copy);  // a scene that isn't awake is prepared as a whole
  if (setUp) setUp(copy);
  Copier::Finish(copy);
  return copy;
}

Object& CopyInto(Scene& scene, const Object& original, Object* parent) {
  Object& copy = Copier::Copy(original, scene, parent);
  Copier::Finish(copy);
  return copy;
}

}  // namespace engine
