#pragma once
#include <deque>

#include "engine/scene/Instantiate.h"

namespace level {

// Inactive copies in a pool, first in, first out.
template <class T>
using InactiveCopies = std::deque<engine::Ref<T>>;

template <class T>
T* TakeFirst(InactiveCopies<T>& copies) {  // null if it is empty
  if (copies.empty()) return nullptr;
  T* first = copies.front().Get();
  copies.pop_front();
  return first;
}

template <class T>
T& MakeCopy(const T& original, engine::Object& pool) {
  T& copy = engine::Instantiate(original.Owner(), &pool).template Need<T>();
  copy.OnPutToPool();
  return copy;
}

}  // namespace level
