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

// The services of the game or of a session, one for each type. They are destroyed in reverse order of creation, so a
// service can refer to all earlier ones.
//
// Every type gets a number, and the service is found by that. So callers only need a forward declaration of the type.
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
  // Adds an object that belongs to somebody else. A component may be destroyed at any time, and is no longer a service
  // from then on. An object that no `Ref` can point to must outlive this one.
  template <class T>
  void AddUnowned(T& service);
  void Clear();

  template <class T>
  T* Find() const;  // null if it doesn't exist
  template <class T>
  T& Get() const;  // throws if it doesn't exist

 private:
  struct Entry {
    void* service = nullptr;
    std::shared_ptr<void> owned;                        // the same; null if the service belongs to somebody else
    std::optional<engine::Ref<engine::Referable>> ref;  // also the same; nullopt if a `Ref` can't point to it
  };

  static size_t NextNumber();
  template <class T>
  static inline const size_t numberOf = NextNumber();
  template <class T>
  static std::string_view NameOf();
  void Put(size_t number, Entry entry);
  void* At(size_t number) const;

  std::vector<Entry> entries;  // the index is the number of the type
  std::vector<size_t> order;   // the numbers of all services, in the order in which they were added
};

template <class T, class... Args>
T& Services::Make(Args&&... args) {
  auto service = std::make_shared<T>(std::forward<Args>(args)...);
  T& created = *service;
  Add(std::move(service));
  return created;
}

template <class T>
void Services::Add(std::shared_ptr<T> service) {
  T* const address = service.get();
  Put(numberOf<T>, {.service = address, .owned = std::move(service)});
}

template <class T>
void Services::AddUnowned(T& service) {
  Entry entry{.service = &service};
  if constexpr (std::derived_from<T, engine::Referable>) entry.ref = service;
  Put(numberOf<T>, std::move(entry));
}

template <class T>
T* Services::Find() const {
  return static_cast<T*>(At(numberOf<T>));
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
