#pragma once
#include <concepts>
#include <cstddef>
#include <stdexcept>
#include <utility>

#include "engine/core/TypeName.h"

namespace engine {

// Thrown on dereferencing a Ref whose object was destroyed or never set.
class MissingObject : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Base class of everything a Ref can point to. The refs become null when the object is destroyed. Main thread only.
class Referable {
 public:
  Referable() = default;
  Referable(const Referable&) = delete;
  Referable& operator=(const Referable&) = delete;

 protected:
  ~Referable() { ClearRefs(); }
  void ClearRefs();  // makes all refs to this object null

 private:
  template <class T>
  friend class Ref;
  // Shared by the object and its refs. Freed by the last of them.
  struct Existence {
    int holders = 1;
    bool exists = true;
  };
  static void Release(Existence* existence) {
    if (existence && --existence->holders == 0) delete existence;
  }
  Existence* Acquire() const;

  mutable Existence* existence = nullptr;  // created with the first Ref
};

// A weak pointer to an object, a component, or an interface that a component implements.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Ref(U* target) : target(target), existence(target ? Acquire(*target) : nullptr) {}
  template <class U>
    requires std::convertible_to<U*, T*> && std::derived_from<U, Referable>
  Ref(U& target) : Ref(&target) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Ref(const Ref<U>& other) : target(other.target), existence(Share(other.existence)) {}
  Ref(const Ref& other) : target(other.target), existence(Share(other.existence)) {}
  Ref(Ref&& other) noexcept
      : target(std::exchange(other.target, nullptr)), existence(std::exchange(other.existence, nullptr)) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(target, other.target);
    std::swap(existence, other.existence);
    return *this;
  }
  ~Ref() { Referable::Release(existence); }

  T* Get() const { return existence && existence->exists ? target : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  T* operator->() const {
    if (T* found = Get()) return found;
    throw MissingObject("Null reference to " + std::string(TypeName(typeid(T))) +
                        (existence ? ", which was destroyed" : ""));
  }
  T& operator*() const { return *operator->(); }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

 private:
  template <class U>
  friend class Ref;
  template <class U>
  static Referable::Existence* Acquire(U& target) {
    if constexpr (std::derived_from<U, Referable>)
      return static_cast<const Referable&>(target).Acquire();
    else
      return dynamic_cast<const Referable&>(target).Acquire();  // an interface that a component implements
  }
  static Referable::Existence* Share(Referable::Existence* existence) {
    if (existence) ++existence->holders;
    return existence;
  }

  T* target = nullptr;
  Referable::Existence* existence = nullptr;
};

inline void Referable::ClearRefs() {
  if (!existence) return;
  existence->exists = false;
  Release(std::exchange(existence, nullptr));
}

inline Referable::Existence* Referable::Acquire() const {
  if (!existence) existence = new Existence;
  ++existence->holders;
  return existence;
}

}  // namespace engine
