#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Enumeration.h"
#include "engine/core/Vector.h"

// Reads values from the text form used in content files. Errors say what was expected.
namespace engine {

std::string_view Trimmed(std::string_view text);
std::vector<std::string_view> Words(std::string_view text);                  // separated by whitespace
std::vector<std::string_view> Split(std::string_view text, char separator);  // keeps empty parts
std::string Lowered(std::string_view text);                                  // to lower case, ASCII letters only
std::string Replaced(std::string text, std::string_view from, std::string_view to);
std::u32string DecodeUtf8(std::string_view utf8);

namespace detail {
void ReadValue(std::string_view text, bool& value);  // "true" or "false"
void ReadValue(std::string_view text, int& value);
void ReadValue(std::string_view text, int64_t& value);
void ReadValue(std::string_view text, float& value);
void ReadValue(std::string_view text, double& value);
void ReadValue(std::string_view text, std::string& value);
void ReadValue(std::string_view text, Vector2& value);  // "3 4"
void ReadValue(std::string_view text, Vector3& value);
void ReadValue(std::string_view text, Colour& value);  // "#RRGGBB" or "#RRGGBBAA"

template <class E>
  requires std::is_enum_v<E>
void ReadValue(std::string_view text, E& value) {
  value = Parse<E>(Trimmed(text));
}

// List items are separated by ";".
template <class T>
void ReadValue(std::string_view text, std::vector<T>& values) {
  values.clear();
  if (Trimmed(text).empty()) return;
  for (std::string_view part : Split(text, ';')) ReadValue(Trimmed(part), values.emplace_back());
}
}  // namespace detail

template <class T>
T ReadText(std::string_view text) {
  T value{};
  detail::ReadValue(text, value);
  return value;
}

}  // namespace engine
