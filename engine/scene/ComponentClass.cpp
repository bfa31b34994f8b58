#include "engine/scene/ComponentClass.h"

#include <fmt/format.h>

#include "engine/scene/Description.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {
std::vector<const ComponentClass*>& Registry() {
  static std::vector<const ComponentClass*> classes;
  return classes;
}
}  // namespace

const Field* ComponentClass::FindField(std::string_view name) const {
  for (auto& field : fields) {
    if (field->Name() == name) return field.get();
  }
  return nullptr;
}

const ContentOperation* ComponentClass::FindOperation(std::string_view name) const {
  for (auto& operation : operations) {
    if (operation.name == name) return &operation;
  }
  return nullptr;
}

void RegisterClass(const ComponentClass& type) {
  const ComponentClass* existing = FindClass(type.Name());
  if (existing == &type) return;
  if (existing) throw std::logic_error(fmt::format("Two component classes are named {}", type.Name()));
  Registry().push_back(&type);
}

const ComponentClass* FindClass(std::string_view name) {
  for (const ComponentClass* type : Registry()) {
    if (type->Name() == name) return type;
  }
  return nullptr;
}

namespace detail {

Object* FindByPath(const Component& from, std::string_view path) {
  return path == "." || path.empty() ? &from.Owner() : from.Owner().Find(path);
}

void ReportMissingReference(const Component& from, std::string_view path, std::string_view typeName) {
  throw std::runtime_error(
      fmt::format("{} of {}: no {} at \"{}\"", from.Class().Name(), from.Owner().Path(), typeName, path));
}

std::string Capitalised(std::string_view name) {
  std::string capitalised(name);
  if (!capitalised.empty() && capitalised[0] >= 'a' && capitalised[0] <= 'z') capitalised[0] -= 'a' - 'A';
  return capitalised;
}

}  // namespace detail

}  // namespace engine
