/*
 * Keeps the list of component classes that content can name, and finds classes, fields and
 * functions by exact, case-sensitive name. A failed lookup returns null, and the caller decides
 * whether that is an error.
 */
#include "engine/scene/ComponentClass.h"

#include <fmt/format.h>

namespace engine {

namespace {
std::vector<const ComponentClass*>& Registry() {
  static std::vector<const ComponentClass*> classes;
  return classes;
}
}  // namespace

std::string Field::DefaultTarget() const {
  if (!pointsToObject) return {};
  std::string target = name;
  if (target[0] >= 'a' && target[0] <= 'z') target[0] -= 'a' - 'A';
  return target;
}

const Field* ComponentClass::FindField(std::string_view name) const {
  for (auto& field : fields) {
    if (field->Name() == name) return field.get();
  }
  return nullptr;
}

const ContentFunction* ComponentClass::FindFunction(std::string_view name) const {
  for (auto& function : functions) {
    if (function.name == name) return &function;
  }
  return nullptr;
}

void RegisterClass(const ComponentClass& type) {
  const ComponentClass* existing = FindClass(type.Name());
  // Registering a class twice is harmless. Two classes can't share a name, because FindClass would
  // only ever return the first.
  if (existing == &type) return;
  if (existing) throw std::logic_error(fmt::format("Two component classes are named {}", type.Name()));
  // Only the address is stored, so the class must outlive the registry's use.
  Registry().push_back(&type);
}

const ComponentClass* FindClass(std::string_view name) {
  for (const ComponentClass* type : Registry()) {
    if (type->Name() == name) return type;
  }
  return nullptr;
}

}  // namespace engine
