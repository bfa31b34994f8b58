/*
 * Keeps each item behind its own pointer, so references from Enqueue() and Last() stay valid while
 * other items come and go.
 */
#pragma once
#include <deque>
#include <memory>
#include <stdexcept>

namespace world {

// A FIFO queue that owns its items.
template <class T>
class ExtendedQueue {
 public:
  T& Enqueue(std::unique_ptr<T> item) { return *items.emplace_back(std::move(item)); }
  std::unique_ptr<T> Dequeue() {
    if (IsEmpty()) throw std::out_of_range("The queue is empty");
    // The move leaves a null pointer in front, so pop_front() must follow.
    auto oldest = std::move(items.front());
    items.pop_front();
    return oldest;
  }

  bool IsEmpty() const { return items.empty(); }
  int Count() const { return static_cast<int>(items.size()); }
  T* Last() const { return IsEmpty() ? nullptr : items.back().get(); }
  // A negative index becomes huge in the cast, so at() throws for it too.
  T& operator[](int index) const { return *items.at(static_cast<size_t>(index)); }  // 0 is the oldest

  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }

 private:
  std::deque<std::unique_ptr<T>> items;
};

}  // namespace world
