/*
 * Keeps a tree of scene objects consistent while its nodes are switched, moved, reparented and
 * destroyed. Activity, world matrices and layout validity are cached in each object: changes to
 * activity and transforms spread down to the descendants, while layout invalidation climbs to the
 * ancestors. Whatever may change activity goes through Refresh, which updates the flags of the
 * whole subtree before components react. Each object is owned by its parent or, as a root, by its
 * scene, so moving and destroying both take that ownership out with Detach.
 */
#include "engine/scene/Object.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/Scene.h"
#include "engine/scene/World.h"

namespace engine {

namespace {
// The first object gets 1. Copies get new ids too, as they are built by the same constructor.
int lastId = 0;
}

Object::Object(std::string name) : name(std::move(name)), id(++lastId) {}

Object::~Object() = default;

std::string Object::Path() const {
  return parent ? parent->Path() + "/" + name : name;
}

void Object::ReportMissing(std::string_view typeName) const {
  throw std::runtime_error(fmt::format("{} has no {}", Path(), typeName));
}

// Activation

void Object::SetActive(bool value) {
  activeSelf = value;
  Refresh();
}

void Object::Refresh() {
  // Update the whole tree before calling any hooks, because a hook may change it again.
  std::vector<Object*> changed;
  UpdateActive(changed);
  if (changed.empty()) return;

  if (parent) parent->InvalidateLayout();  // a layout only contains active children
  // These raw pointers survive a hook that calls DestroyNow, because that hands the object to the
  // World instead of freeing it.
  for (Object* object : changed) {
    // By index, since a hook may add components and so reallocate the list.
    for (size_t i = 0; i < object->components.size(); ++i) {
      Component& component = *object->components[i];
      component.Refresh();
      if (!object->active) component.StopRoutines();
    }
  }
}

// Updates `active` here and in all descendants, and adds those that have changed to the list.
void Object::UpdateActive(std::vector<Object*>& changed) {
  // A root has no parent to follow, so its scene decides. Without a scene it stays inactive.
  const bool parentActive = parent ? parent->active : scene && scene->Awake();
  const bool shouldBeActive = parentActive && activeSelf && !unfinished && !destroyed;
  // The descendants can be skipped here, because what they take from this object hasn't changed.
  if (shouldBeActive == active) return;

  active = shouldBeActive;
  layoutValid = false;
  changed.push_back(this);
  for (auto& child : children) child->UpdateActive(changed);
}

// Transform

void Object::InvalidateWorldMatrix() const {
  // If this matrix is out of date, those of all descendants are too, so the walk can stop. ToWorld
  // keeps this true by updating the ancestors first.
  if (worldMatrixDirty) return;
  worldMatrixDirty = true;
  for (auto& child : children) child->InvalidateWorldMatrix();
}

void Object::SetLocalPosition(Vector3 value) {
  localPosition = value;
  InvalidateWorldMatrix();
  InvalidateLayout();
}

void Object::SetLocalRotation(engine::Rotation value) {
  localRotation = value;
  InvalidateWorldMatrix();
}

void Object::SetScale(Vector3 value) {
  localScale = value;
  InvalidateWorldMatrix();
}

const Matrix& Object::ToWorld() const {
  if (worldMatrixDirty) {
    const Matrix local = Matrix::FromTransform(localPosition, localRotation, localScale);
    toWorld = parent ? parent->ToWorld() * local : local;
    worldMatrixDirty = false;
  }
  return toWorld;
}

engine::Rotation Object::Rotation() const {
  return parent ? parent->Rotation() * localRotation : localRotation;
}

Vector3 Object::WorldScale() const {
  return parent ? parent->WorldScale() * localScale : localScale;
}

void Object::SetPosition(Vector3 value) {
  // Under an unrotated, unscaled parent at (10, 0, 0), the world position (12, 0, 0) becomes the
  // local position (2, 0, 0).
  SetLocalPosition(parent ? parent->ToLocal().TransformPoint(value) : value);
}

void Object::SetRotation(engine::Rotation value) {
  // The inverse cancels the parent's rotation, which Rotation() multiplies in front of the local
  // one.
  SetLocalRotation(parent ? parent->Rotation().Inverse() * value : value);
}

void Object::LookAt(Vector3 point, Vector3 up) {
  SetRotation(engine::Rotation::Look(point - Position(), up));
}

// Hierarchy

std::vector<std::unique_ptr<Object>>& Object::Siblings() const {
  return parent ? parent->children : scene->roots;
}

int Object::SiblingIndex() const {
  auto& siblings = Siblings();
  return static_cast<int>(std::ranges::find(siblings, this, &std::unique_ptr<Object>::get) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  auto& siblings = Siblings();
  const auto from = siblings.begin() + SiblingIndex();
  const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  // Only the objects between the two places shift by one; the rest keep their order. Moving A to
  // index 2 in A B C D gives B C A D.
  if (from < to)
    std::rotate(from, from + 1, to + 1);
  else
    std::rotate(to, from, from + 1);
  if (parent) parent->InvalidateLayout();
}

bool Object::IsWithin(const Object& other) const {
  for (const Object* object = this; object; object = object->parent) {
    if (object == &other) return true;
  }
  return false;
}

// This can stop at the first object whose layout is invalid, because then that of all its ancestors is invalid too.
void Object::InvalidateLayout() const {
  for (const Object* object = this; object && object->layoutValid; object = object->parent) object->layoutValid = false;
}

std::unique_ptr<Object> Object::Detach() {
  auto& siblings = Siblings();
  const auto position = siblings.begin() + SiblingIndex();
  std::unique_ptr<Object> self = std::move(*position);
  siblings.erase(position);
  if (parent) parent->InvalidateLayout();
  return self;
}

void Object::SetScene(Scene& newScene) {
  if (scene == &newScene) return;
  Walk([&](Object& object) { object.scene = &newScene; });
}

void Object::SetParent(Object* newParent, Keep keep) {
  if (newParent == parent) return;
  if (newParent && newParent->IsWithin(*this)) throw std::logic_error(name + " can't be moved into itself");

  // Read before detaching, while the old parent still determines these values.
  const Vector3 position = Position(), scale = WorldScale();
  const engine::Rotation rotation = Rotation();
  // Siblings() follows `parent`, so the object must leave the old list before `parent` changes and
  // join the new one afterwards.
  std::unique_ptr<Object> self = Detach();
  parent = newParent;
  if (newParent) {
    // A new root skips this and stays in the scene it was in.
    SetScene(*newParent->scene);
    newParent->InvalidateLayout();
  }
  Siblings().push_back(std::move(self));
  InvalidateWorldMatrix();
  if (keep == Keep::World) {
    const Vector3 parentScale = parent ? parent->WorldScale() : one;
    // A world scale of 6 under a parent scale of 2 gives a local scale of 3. If the parent's scale
    // is 0, no local scale could restore the old one, so the result is 0.
    const auto divide = [](float a, float b) { return b == 0 ? 0 : a / b; };
    SetScale({divide(scale.x, parentScale.x), divide(scale.y, parentScale.y), divide(scale.z, parentScale.z)});
    SetRotation(rotation);
    SetPosition(position);
  }
  // The new parent may differ from the old one in being active, so hooks may run here.
  Refresh();
}

Object& Object::AddChild(std::string childName) {
  Object& child = *children.emplace_back(std::make_unique<Object>(std::move(childName)));
  child.parent = this;
  child.scene = scene;
  child.Refresh();
  return child;
}

Object* Object::Find(std::string_view path) const {
  const size_t end = path.find('/');
  const std::string_view step = path.substr(0, end);
  Object* next = nullptr;
  if (step == "..") {
    next = parent;
  } else {
    const auto found = std::ranges::find(children, step, [](auto& child) { return std::string_view(child->name); });
    if (found != children.end()) next = found->get();
  }
  // Only the first child with a matching name is followed. If two are called A and just the second
  // contains B, "A/B" finds nothing.
  return next && end != std::string_view::npos ? next->Find(path.substr(end + 1)) : next;
}

Object& Object::Child(std::string_view path) const {
  if (Object* found = Find(path)) return *found;
  throw std::runtime_error(fmt::format("{} has no child \"{}\"", Path(), path));
}

// Components

Component& Object::Add(const ComponentClass& type) {
  if (!type.make) throw std::logic_error(fmt::format("{} is a base class and can't be added to objects", type.Name()));
  Component& component = *components.emplace_back(type.make());
  component.owner = this;
  component.type = &type;
  // Owner and class must be set by now, as hooks may need them. In an inactive object, such as an
  // unfinished copy, this waits until the object is activated.
  if (active) component.Refresh();
  return component;
}

// Destruction

void Object::Destroy(float seconds) {
  if (!destroyed) World::Current().pendingDestroys.push_back({this, Time::Now() + seconds});
}

void Object::DestroyNow() {
  if (destroyed) return;
  // Set first, so that the object counts as inactive in Refresh and a hook that calls DestroyNow
  // again returns at once.
  destroyed = true;
  Refresh();   // deactivates the whole tree, which calls OnDisable
  ShutDown();  // calls OnDestroy
  // Detached last, so the hooks still find the object in its place in the tree.
  World::Current().destroyedObjects.push_back(Detach());
}

void Object::ShutDown() {
  for (size_t i = 0; i < components.size(); ++i) components[i]->ShutDown();
  for (size_t i = 0; i < children.size(); ++i) {
    // Each child is marked before its own hooks run, so they can't reactivate it. It stays in the
    // list and is freed along with its parent.
    children[i]->destroyed = true;
    children[i]->ShutDown();
  }
  ClearRefs();
}

void Object::DestroyChildren() {
  while (!children.empty()) {
    Object& child = *children.front();
    // Deactivated while it is still a child, so its hooks can reach the old parent.
    child.SetActive(false);
    if (children.empty() || children.front().get() != &child) continue;  // a hook has already removed it
    // Taking the child out of the list is what lets the loop advance. It waits for its destruction
    // as an inactive root of the scene.
    child.SetParent(nullptr);
    child.Destroy();
  }
}

}  // namespace engine
