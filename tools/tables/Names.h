#pragma once
#include <algorithm>
#include <string>

#include "engine/core/Enumeration.h"

namespace tables {

inline std::string Lower(std::string text) {
  std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return text;
}

// Ids, terms and addresses are built from the names of enumerations.
template <class E>
std::string LowerName(E value) {
  return Lower(std::string(engine::NameOf(value)));
}

}  // namespace tables
