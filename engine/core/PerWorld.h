#pragma once

namespace engine {

// A value that a class keeps for everybody, as it was at the program's start whenever a new world starts.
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
inline int currentWorld = 0;  // counted up by each new world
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
