#pragma once
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"

namespace presentation {

// Turns members of enumerations into texts, for ids, addresses, terms and the names of sounds. The game doesn't take
// the texts from the program, but from the content:
// 1. Each enumeration is registered with a key.
// 2. The build calls MakeJSON, which lists the names of all members, and adds the result to the content as "JSONEnum".
// 3. The game passes that to LoadJSON when it starts. Only then can it ask for texts.
class StringFromEnum {
 public:
  template <class E>
  static void Register(std::string key);
  static std::string MakeJSON();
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
