#pragma once
#include <algorithm>
#include <concepts>
#include <cstdint>
#include <exception>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "game/foundation/Log.h"

// The changeable state of the model, which tells the views that it changed.
namespace foundation {

enum class Notify { EverySet, Changes };

// A value whose setter tells the listeners every time, also when the new value equals the old, unless it was made to
// tell of changes only:  ModelItem<bool> canBuy{false, Notify::Changes};
// `Watch(item, handler)` also delivers the current value.
template <class T>
class ModelItem {
 public:
  ModelItem(T value = {}, Notify notify = Notify::EverySet) : value(std::move(value)), notify(notify) {}

  const T& Value() const { return value; }
  operator const T&() const { return value; }

  // An error of a listener is logged: it must not come between a price and what is paid for.
  void SetValue(T newValue) {
    if constexpr (std::equality_comparable<T>) {
      if (notify == Notify::Changes && value == newValue) return;
    }
    value = std::move(newValue);
    OnChange.RaiseEach();
  }

  mutable engine::Event<> OnChange;  // views hold the model as const

 private:
  T value;
  Notify notify;
};

using ModelPInt = ModelItem<int>;

// A number in steps of 0.00001, cut towards zero: rules compare and save it without drift.
class ProtectedFloat {
 public:
  ProtectedFloat(float value = 0) : raw(static_cast<int64_t>(value * delta)) {}
  operator float() const { return static_cast<float>(raw) / delta; }

 private:
  static constexpr float delta = 100000;
  int64_t raw;
};

class ModelPFloat : public ModelItem<ProtectedFloat> {
 public:
  ModelPFloat(float value = 0) : ModelItem(ProtectedFloat(value)) {}
  float Value() const { return ModelItem::Value(); }
  operator float() const { return Value(); }
};

// What was added and removed since the last report. The two cancel each other: an item that went and came back is in
// neither list.
template <class T>
class ModelItemListDelta {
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

// A list that reports what was added and removed: after each change, or when `SendChanges` is called. Listeners read
// `AddedItem` and `RemovedItem` while they run.
template <class T>
class ModelItemList {
 public:
  void Add(T item) {
    AddNoSendChange(std::move(item));
    SendIfAuto();
  }
  void AddNoSendChange(T item) {
    delta.Add(item);
    items.push_back(std::move(item));
  }
  // The first equal item goes. A removal is reported also when there was none.
  bool Remove(T item) {
    const auto found = std::ranges::find(items, item);
    const bool present = found != items.end();
    if (present) items.erase(found);
    delta.Remove(item);
    SendIfAuto();
    return present;
  }
  void RemoveAt(size_t index) { Remove(items.at(index)); }
  void Clear() {
    for (const T& item : items) delta.Remove(item);
    items.clear();
    SendIfAuto();
  }

  // An error of a listener is logged, and those after it are not called.
  void SendChanges() {
    try {
      OnChange.Raise();
    } catch (const std::exception& error) {
      LOG_ERROR("{}", error.what());
    }
    delta.Clear();
  }
  const std::vector<T>& AddedItem() const { return delta.AddedItem(); }
  const std::vector<T>& RemovedItem() const { return delta.RemovedItem(); }

  bool IsAutoSendEvent() const { return isAutoSendEvent; }
  void SetIsAutoSendEvent(bool value) { isAutoSendEvent = value; }

  size_t Count() const { return items.size(); }
  const T& operator[](size_t index) const { return items[index]; }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }

  mutable engine::Event<> OnChange;

 private:
  void SendIfAuto() {
    if (isAutoSendEvent) SendChanges();
  }

  std::vector<T> items;
  ModelItemListDelta<T> delta;
  bool isAutoSendEvent = true;
};

}  // namespace foundation
