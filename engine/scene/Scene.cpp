/*
 * Looks up objects of a scene by path and adds new roots to it.
 */
#include "engine/scene/Scene.h"

#include <algorithm>

namespace engine {

Object* Scene::Find(std::string_view path) const {
  const size_t end = path.find('/');
  // Root names may repeat. Only the first match is searched, even if the rest of the path exists
  // under a later one.
  const auto root = std::ranges::find(roots, path.substr(0, end), [](auto& r) { return std::string_view(r->Name()); });
  if (root == roots.end()) return nullptr;
  return end == std::string_view::npos ? root->get() : (*root)->Find(path.substr(end + 1));
}

Object& Scene::AddObject(std::string objectName) {
  Object& root = *roots.emplace_back(std::make_unique<Object>(std::move(objectName)));
  root.scene = this;
  root.Refresh();
  return root;
}

}  // namespace engine
