/*
 * Resolves the paths of reference fields, starting at the object that owns the component; an empty
 * path means that object itself. Unresolved references throw.
 */
#include "engine/scene/FieldForm.h"

#include <fmt/format.h>

namespace engine::detail {

Object* FindByPath(const Component& from, std::string_view path) {
  return path == "." || path.empty() ? &from.Owner() : from.Owner().Find(path);
}

void ReportMissingReference(const Component& from, std::string_view path, std::string_view typeName) {
  throw std::runtime_error(
      fmt::format("{} of {}: no {} at \"{}\"", from.Class().Name(), from.Owner().Path(), typeName, path));
}

}  // namespace engine::detail
