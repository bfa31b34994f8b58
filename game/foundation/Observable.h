#pragma once
#include <algorithm>
#include <concepts>
#include <cstdint>
#include <exception>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "game/foundation/Log.h"

// State of the model that others can listen to.
namespace foundation {

enum class Notify { EverySet, Changes };

// A value that raises OnChange every time it is set, even to an equal value. To raise it only if the value has changed:
//   Observable<bool> canBuy{false, Notify::Changes};
template <class T>
class Observable {
 public:
  Observable(T value = {}, Notify notify = Notify::EverySet) : value(std::move(value)), notify(notify) {}

  const T& Value() const { return value; }
  operator const T&() const { return value; }

  // Exceptions from listeners are only logged: they must not stop the caller between paying for something and receiving
  // it.
  void SetValue(T newValue) {
    if constexpr (std::equality_comparable<T>) {
      if (notify == Notify::Changes && value == newValue) return;
    }
    value = std::move(newValue);
    onChange.RaiseSafely();
  }

  mutable engine::Event<> onChange;  // mutable, because listeners may hold the model as const

 private:
  T value;
  Notify notify;
};

using ObservableInt = Observable<int>;

// A number in steps of 0.00001, truncated towards zero, so that it can be compared and saved without drift.
class FixedPoint {
 public:
  FixedPoint(float value = 0) : raw(static_cast<int64_t>(value * stepsPerUnit)) {}
  operator float() const { return static_cast<float>(raw) / stepsPerUnit; }

 private:
  static constexpr float stepsPerUnit = 100000;
  int64_t raw;
};

class ObservableFloat : public Observable<FixedPoint> {
 public:
  ObservableFloat(float value = 0) : Observable(FixedPoint(value)) {}
  float Value() const { return Observable::Value(); }
  operator float() const { return Value(); }
};

// What was added and removed since the last notification. The two cancel out: an item that was removed and added again
// is in neither list.
template <class T>
class ListChanges {
 public:
  void Add(const T& item) { Record(item, addedItem, removedItem); }
  void Remove(const T& item) { Record(item, removedItem, addedItem); }
  void Clear() {
    addedItem.clear();
    removedItem.clear();
  }
  const std::vector<T>& AddedItem() const { return addedItem; }
  const std::vector<T>& RemovedItem() const { return removedItem; }

 private:
  static void Record(const T& item, std::vector<T>& list, std::vector<T>& opposite) {
    const auto pending = std::ranges::find(opposite, item);
    if (pending != opposite.end())
      opposite.erase(pending);
    else
      list.push_back(item);
  }

  std::vector<T> addedItem, removedItem;
};

// A list that notifies its listeners after each change. During the notification, they can read `AddedItem` and
// `RemovedItem`.
//
// To notify them only once of several changes, use the functions under "Delayed notifications".
template <class T>
class ObservableList {
 public:
  void Add(T item) {
    AddSilently(std::move(item));
    SendIfAuto();
  }
  // Removes the first equal item. Reports a removal even if there was none.
  bool Remove(T item) {
    const auto found = std::ranges::find(items, item);
    const bool present = found != items.end();
    if (present) items.erase(found);
    delta.Remove(item);
    SendIfAuto();
    return present;
  }
  void RemoveAt(size_t index) { Remove(items.at(index)); }  // removes the first item that is equal to this one
  void Clear() {
    for (const T& item : items) delta.Remove(item);
    items.clear();
    SendIfAuto();
  }

  // Delayed notifications. Either add single items silently, or turn off notifications for all changes. In both cases,
  // call SendChanges() in the end.
  void AddSilently(T item) {
    delta.Add(item);
    items.push_back(std::move(item));
  }
  bool SendsAutomatically() const { return sendsAutomatically; }
  void SetSendsAutomatically(bool value) { sendsAutomatically = value; }
  // If a listener throws, the exception is logged and the remaining listeners aren't called.
  void SendChanges() {
    try {
      onChange.Raise();
    } catch (const std::exception& error) {
      LOG_ERROR("{}", error.what());
    }
    delta.Clear();
  }
  const std::vector<T>& AddedItem() const { return delta.AddedItem(); }
  const std::vector<T>& RemovedItem() const { return delta.RemovedItem(); }

  size_t Count() const { return items.size(); }
  const T& operator[](size_t index) const { return items[index]; }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }

  mutable engine::Event<> onChange;

 private:
  void SendIfAuto() {
    if (sendsAutomatically) SendChanges();
  }

  std::vector<T> items;
  ListChanges<T> delta;
  bool sendsAutomatically = true;
};

}  // namespace foundation
