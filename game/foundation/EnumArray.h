#pragma once
#include <array>
#include <cstddef>

#include "engine/core/Enumeration.h"

namespace foundation {

// An array with one value for each member of an enum. The members must count up from 0.
template <class E, class Value>
class EnumArray {
 public:
  Value& operator[](E member) { return values[static_cast<size_t>(member)]; }
  const Value& operator[](E member) const { return values[static_cast<size_t>(member)]; }
  auto begin() { return values.begin(); }
  auto end() { return values.end(); }

 private:
  std::array<Value, engine::Members<E>().size()> values{};
};

}  // namespace foundation
