#pragma once
#include <string>

#include "engine/core/Text.h"

namespace tables {

// Ids, terms and addresses are built from the names of enumerations.
template <class E>
std::string LowerName(E value) {
  return engine::Lowered(engine::NameOf(value));
}

}  // namespace tables
