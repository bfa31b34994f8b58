#pragma once
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"

namespace presentation {

// The texts for members of enumerations, which are parts of ids, addresses, terms and the names of sounds. Each text is
// the name of the member. But it doesn't come from the program: the game reads the texts from its content, in the file
// "JSONEnum". The build creates this file with MakeJSON.
class StringFromEnum {
 public:
  // For Theme::IceCave, these return "IceCave" and "icecave". They throw if LoadJSON wasn't called yet, or if the
  // enumeration has no such member.
  template <class E>
  static std::string GetString(E value) {
    return TextOf(typeid(E), static_cast<int>(value));
  }
  template <class E>
  static std::string GetText(E value) {
    return engine::Lowered(GetString(value));
  }

  // Adds an enumeration. The key is its name in the file.
  template <class E>
  static void Register(std::string key);
  static std::string MakeJSON();                // the content of the file
  static void LoadJSON(std::string_view json);  // when the game starts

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
