/*
 * Keeps entries in a vector, in the order they were added, and a hash index from each key to its
 * position there. Lookups go through the index to the vector, while iteration walks the vector
 * alone. Add and Remove must change both together, because each position in the index has to match
 * the entry's place.
 */
#pragma once
#include <fmt/format.h>

#include <memory>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

// A hash map that iterates in insertion order, which several game rules depend on. Add throws if the key exists, At
// throws if it doesn't.
template <class Key, class Value, class Hash = std::hash<Key>>
class OrderedMap {
 public:
  using Entry = std::pair<const Key, Value>;
  // Allocated separately, so that pointers to values stay valid when others are added.
  using Entries = std::vector<std::unique_ptr<Entry>>;

  OrderedMap() = default;
  OrderedMap(OrderedMap&&) noexcept = default;
  OrderedMap& operator=(OrderedMap&&) noexcept = default;
  // Entries are held by unique_ptr, so a copy has to allocate its own. Adding them in iteration
  // order gives the same positions.
  OrderedMap(const OrderedMap& other) {
    for (const auto& [key, value] : other) Add(key, value);
  }
  // The copy is complete before the move replaces anything, so assigning a map to itself works.
  OrderedMap& operator=(const OrderedMap& other) { return *this = OrderedMap(other); }

  Value& Add(Key key, Value value) {
    if (index.contains(key)) throw std::invalid_argument("An entry with the same key exists already" + KeyText(key));
    // The size before the append is the new entry's position. The index takes a copy of the key,
    // because the next line moves it away.
    index.emplace(key, entries.size());
    entries.emplace_back(std::make_unique<Entry>(std::move(key), std::move(value)));
    return entries.back()->second;
  }

  Value& At(const Key& key) {
    if (Value* value = Find(key)) return *value;
    throw std::out_of_range("No entry has the key" + KeyText(key));
  }
  const Value& At(const Key& key) const { return const_cast<OrderedMap*>(this)->At(key); }

  Value* Find(const Key& key) {
    auto found = index.find(key);
    return found == index.end() ? nullptr : &entries[found->second]->second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }

  Value& GetOrCreate(const Key& key) {
    if (Value* value = Find(key)) return *value;
    return Add(key, Value{});
  }

  bool Contains(const Key& key) const { return index.contains(key); }

  bool Remove(const Key& key) {
    auto found = index.find(key);
    if (found == index.end()) return false;
    const size_t removed = found->second;
    index.erase(found);
    entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(removed));
    // Entries behind the removed one have moved up by one: without position 1, the entry at 2 is
    // now at 1. This makes removal linear in the number of entries.
    for (auto& [other, position] : index) {
      if (position > removed) --position;
    }
    return true;
  }

  void Clear() {
    index.clear();
    entries.clear();
  }

  size_t Count() const { return entries.size(); }
  bool Empty() const { return entries.empty(); }
  Entry& operator[](size_t position) { return *entries[position]; }
  const Entry& operator[](size_t position) const { return *entries[position]; }

  // Dereferences twice, first the vector's iterator and then the unique_ptr, so that loops see
  // entries instead of pointers.
  template <class Base, class Item>
  struct Iterator {
    Base current;
    Item& operator*() const { return **current; }
    Item* operator->() const { return current->get(); }
    Iterator& operator++() {
      ++current;
      return *this;
    }
    bool operator==(const Iterator&) const = default;
  };
  auto begin() { return Iterator<typename Entries::iterator, Entry>{entries.begin()}; }
  auto end() { return Iterator<typename Entries::iterator, Entry>{entries.end()}; }
  auto begin() const { return Iterator<typename Entries::const_iterator, const Entry>{entries.begin()}; }
  auto end() const { return Iterator<typename Entries::const_iterator, const Entry>{entries.end()}; }

 private:
  static std::string KeyText(const Key& key) {
    // Keys that fmt can't print still compile; the messages then leave out the key.
    if constexpr (fmt::is_formattable<Key>::value)
      return fmt::format(": {}", key);
    else
      return {};
  }

  Entries entries;
  std::unordered_map<Key, size_t, Hash> index;  // positions in `entries`
};

}  // namespace engine
