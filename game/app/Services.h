#pragma once
#include <fmt/format.h>

#include <memory>
#include <stdexcept>
#include <string_view>
#include <vector>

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
  void Add(std::unique_ptr<T> service);
  template <class T>
  void AddUnowned(T& service);  // not owned, so it must outlive this object
  void Clear();

  template <class T>
  T* Find() const;
  template <class T>
  T& Get() const;  // throws if it doesn't exist yet

 private:
  static int NextSlot();
  template <class T>
  static inline const int slot = NextSlot();
  template <class T>
  static std::string_view NameOf();
  void Put(int index, std::shared_ptr<void> service);

  std::vector<void*> slots;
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
void Services::Add(std::unique_ptr<T> service) {
  Put(slot<T>, std::shared_ptr<T>(std::move(service)));
}

template <class T>
void Services::AddUnowned(T& service) {
  Put(slot<T>, {std::shared_ptr<void>(), &service});
}

template <class T>
T* Services::Find() const {
  const auto index = static_cast<size_t>(slot<T>);
  return index < slots.size() ? static_cast<T*>(slots[index]) : nullptr;
}

template <class T>
T& Services::Get() const {
  if (T* service = Find<T>()) return *service;
  throw std::logic_error(fmt::format("Service {} doesn't exist yet", NameOf<T>()));
}

// Extracted from the compiler's function name, because `typeid` doesn't accept incomplete types.
template <class T>
std::string_view Services::NameOf() {
  const std::string_view name = __PRETTY_FUNCTION__;
  const size_t begin = name.find("T = ") + 4;
  return name.substr(begin, name.find_first_of(";]", begin) - begin);
}

}  // namespace app
