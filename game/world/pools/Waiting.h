#pragma once
#include <deque>

#include "engine/scene/Instantiate.h"

namespace world {

// Inactive copies in a pool, first in, first out.
template <class T>
using Waiting = std::deque<engine::Ref<T>>;

template <class T>
T* TakeFirst(Waiting<T>& waiting) {  // null if it is empty
  if (waiting.empty()) return nullptr;
  T* first = waiting.front().Get();
  waiting.pop_front();
  return first;
}

template <class T>
T& MakeCopy(const T& original, engine::Object& pool) {
  T& copy = engine::Instantiate(original.Owner(), &pool).template Need<T>();
  copy.OnPutToPool();
  return copy;
}

}  // namespace world
