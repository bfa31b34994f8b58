/*
 * Names a type with or without its scope; the templates pass their argument's typeid to the
 * functions that do the work.
 */
#pragma once
#include <string_view>
#include <typeinfo>

namespace engine {

std::string_view FullTypeName(const std::type_info& type);  // "app::MenuState"
std::string_view TypeName(const std::type_info& type);      // "MenuState"

template <class T>
std::string_view FullTypeName() {
  return FullTypeName(typeid(T));
}
template <class T>
std::string_view TypeName() {
  return TypeName(typeid(T));
}

}  // namespace engine
