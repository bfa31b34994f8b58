#pragma once
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"

namespace presentation {

// The names of enumeration members, as used in ids, addresses, terms and sound names. The content has them as
// "JSONEnum", under the key with which each enumeration was registered.
class StringFromEnum {
 public:
  template <class E>
  static void Register(std::string key);
  static std::string MakeJSON();  // of all registered enumerations; the build adds it to the content
  static void LoadJSON(std::string_view json);

  template <class E>
  static std::string GetString(E value) {
    return TextOf(typeid(E), static_cast<int>(value));
  }
  template <class E>
  static std::string GetText(E value) {  // in lower case
    return engine::Lowered(GetString(value));
  }

 private:
  using Names = std::vector<std::pair<int, std::string_view>>;

  static void Add(const std::type_info& type, std::string key, const Names& names);
  static std::string TextOf(const std::type_info& type, int number);
};

template <class E>
void StringFromEnum::Register(std::string key) {
  Names names;
  for (const auto& [name, value] : engine::Members<E>()) names.emplace_back(static_cast<int>(value), name);
  Add(typeid(E), std::move(key), names);
}

}  // namespace presentation
