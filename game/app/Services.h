#pragma once
#include <fmt/format.h>

#include <concepts>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string_view>
#include <vector>

#include "engine/core/Ref.h"

namespace app {

// Services by type, each in a numbered slot, so that callers only need a forward declaration. They are destroyed in
// reverse order of creation, so a service can refer to all earlier ones.
class Services {
 public:
  Services() = default;
  Services(Services&&) = default;
  Services& operator=(Services&& other);
  ~Services() { Clear(); }

  template <class T, class... Args>
  T& Make(Args&&... args);  // replaces the previous one, if any
  template <class T>
  void Add(std::shared_ptr<T> service);
  // Adds an object that belongs to somebody else. If a `Ref` can follow it, as it can with components, it may be
  // destroyed at any time. Then it is no longer a service. Anything else must outlive this object.
  template <class T>
  void AddUnowned(T& service);
  void Clear();

  template <class T>
  T* Find() const;  // null if it doesn't exist
  template <class T>
  T& Get() const;  // throws if it doesn't exist

 private:
  static int NextSlot();
  template <class T>
  static inline const int slot = NextSlot();
  template <class T>
  static std::string_view NameOf();
  void Put(int index, std::shared_ptr<void> service);
  void* At(int index) const;

  struct Slot {
    void* service = nullptr;
    std::optional<engine::Ref<engine::Referable>> followed;  // only set if a `Ref` can follow the service
  };
  std::vector<Slot> slots;
  std::vector<std::shared_ptr<void>> owned;  // in order of creation
};

template <class T, class... Args>
T& Services::Make(Args&&... args) {
  auto service = std::make_shared<T>(std::forward<Args>(args)...);
  T& created = *service;
  Put(slot<T>, std::move(service));
  return created;
}

template <class T>
void Services::Add(std::shared_ptr<T> service) {
  Put(slot<T>, std::move(service));
}

template <class T>
void Services::AddUnowned(T& service) {
  Put(slot<T>, {std::shared_ptr<void>(), &service});
  if constexpr (std::derived_from<T, engine::Referable>) slots[static_cast<size_t>(slot<T>)].followed = service;
}

template <class T>
T* Services::Find() const {
  return static_cast<T*>(At(slot<T>));
}

template <class T>
T& Services::Get() const {
  if (T* service = Find<T>()) return *service;
  throw std::logic_error(fmt::format("Service {} doesn't exist", NameOf<T>()));
}

// Extracted from the compiler's function name, because `typeid` doesn't accept incomplete types.
template <class T>
std::string_view Services::NameOf() {
  const std::string_view name = __PRETTY_FUNCTION__;
  const size_t begin = name.find("T = ") + 4;
  return name.substr(begin, name.find_first_of(";]", begin) - begin);
}

}  // namespace app
