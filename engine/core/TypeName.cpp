/*
 * Makes readable names from the compiler's mangled ones and caches each under a lock. The returned
 * views point into the cache, whose strings don't move when the map grows.
 */
#include "engine/core/TypeName.h"

#include <cxxabi.h>

#include <memory>
#include <mutex>
#include <string>
#include <typeindex>
#include <unordered_map>

namespace engine {

std::string_view FullTypeName(const std::type_info& type) {
  static std::mutex lock;
  static std::unordered_map<std::type_index, std::string> names;
  const std::lock_guard guard(lock);
  auto [entry, isNew] = names.try_emplace(type);
  if (isNew) {
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    entry->second = name ? name.get() : type.name();
  }
  return entry->second;
}

std::string_view TypeName(const std::type_info& type) {
  const std::string_view name = FullTypeName(type);
  // Ignores scopes inside template arguments: "a::List<b::Item>" becomes "List<b::Item>", not
  // "Item>".
  const std::string_view outer = name.substr(0, name.find('<'));
  const size_t scope = outer.rfind("::");
  return scope == std::string_view::npos ? name : name.substr(scope + 2);
}

}  // namespace engine
