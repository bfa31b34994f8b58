/*
 * Turns a failed lookup into an exception, so that callers of Load get a reference and needn't
 * check for null. An empty path throws a different type than a path without a template.
 */
#include "game/assets/Templates.h"

#include <fmt/format.h>

namespace assets {

NullOrEmptyPathException::NullOrEmptyPathException(std::string_view path)
    : std::invalid_argument(fmt::format("There is nothing at the path \"{}\"", path)) {}

TemplateNotFoundException::TemplateNotFoundException(std::string_view kind, std::string_view path)
    : std::runtime_error(fmt::format("Resource of type {} not found in \"{}\"", kind, path)) {}

engine::Object& Templates::Load(std::string_view path) {
  if (path.empty()) throw NullOrEmptyPathException(path);
  if (engine::Object* found = assets.Template(path)) return *found;
  throw TemplateNotFoundException(engine::FullTypeName<engine::Object>(), path);
}

}  // namespace assets
