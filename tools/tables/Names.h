#pragma once
#include <string>

#include "engine/core/Text.h"

namespace tables {

// For ids, terms and addresses that are built from the names of enumeration members.
template <class E>
std::string LowerName(E value) {
  return engine::Lowered(engine::NameOf(value));
}

}  // namespace tables
