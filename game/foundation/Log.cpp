/*
 * Builds log prefixes by cutting a function's signature down to its class and name.
 */
#include "game/foundation/Log.h"

namespace foundation {

std::string Log::Prefix(std::string_view function) {
  // Parameters go first, because they may contain spaces and "::" too.
  function = function.substr(0, function.find('('));
  // Without a space, `npos + 1` wraps to 0 and nothing is removed.
  function.remove_prefix(function.rfind(' ') + 1);
  const size_t name = function.rfind("::");
  if (name == std::string_view::npos) return fmt::format(".{}: ", function);

  std::string_view owner = function.substr(0, name);
  const size_t outer = owner.rfind("::");
  if (outer != std::string_view::npos) owner.remove_prefix(outer + 2);
  return fmt::format("{}.{}: ", owner, function.substr(name + 2));
}

}  // namespace foundation
