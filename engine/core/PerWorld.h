#pragma once

namespace engine {

// For static variables: resets the value whenever a new world starts.
template <class T>
class PerWorld {
 public:
  T& operator*();
  T* operator->() { return &**this; }

 private:
  T value{};
  int world = 0;
};

namespace detail {
inline int currentWorld = 0;  // incremented by each new world
}

template <class T>
T& PerWorld<T>::operator*() {
  if (world != detail::currentWorld) {
    value = T{};
    world = detail::currentWorld;
  }
  return value;
}

}  // namespace engine
