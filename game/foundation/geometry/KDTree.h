#pragma once
#include <fmt/format.h>

#include <cmath>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/scene/Object.h"

namespace foundation {

// Finds the components nearest to a point without comparing them all.
//
// The tree is built once, from the positions that the components have at that time. It treats them as if they were all
// on the ground, at height 0, so the point should be there as well. Components more than 31,600 units away are never
// found.
//
// Each node of the tree has one component, and divides the others into those with a lower and those with a greater x.
// So a search usually has to look at only one of these two sides.
//
// Every other level divides by height instead. That is no help, because a search ignores heights and has to look at
// both sides. But it has to stay: of several components at the same distance, the first in the tree is found, and
// another order would change which barrels creatures smash.
template <class TContract>
class KDTree {
 public:
  explicit KDTree(const std::vector<TContract*>& list);  // at least one component

  struct Neighbour {
    int index;             // in the list that the tree was built from; -1 if no component was found
    TContract* component;  // null if none was found, or if it has been destroyed since
    float distance;
  };
  Neighbour FindNearest(engine::Vector3 point) const;

  // These functions find one component after the other, the nearest first. Each must be farther away than the one
  // before, and the first one farther than 0. So they skip a component that is exactly at the point, and of several at
  // the same distance, they find only one.
  std::vector<Neighbour> FindNearestK(engine::Vector3 point, int k) const;  // always k entries, the last may be empty
  // Appends to the list, so that callers can reuse it every frame.
  void FindInRadius(engine::Vector3 point, float radius, std::vector<TContract*>& found) const;

  std::string Dump(int indentation) const { return Dump(*root, indentation); }  // for debugging

 private:
  struct Entry {
    engine::Vector3 position;
    int index;
  };
  enum class Axis { X, Height };
  struct Node {
    Entry entry;  // on the ground
    Axis axis;
    std::unique_ptr<Node> lower;    // lower or equal on this axis; may be null
    std::unique_ptr<Node> greater;  // may be null
  };

  static std::unique_ptr<Node> MakeNode(std::span<Entry> entries, Axis axis);
  static size_t Partition(std::span<Entry> entries, Axis axis);

  struct Found {
    int index = -1;
    float distanceSquared = 1e9f;  // nothing beyond this is found
  };
  Found Search(engine::Vector3 point, float beyondSquared) const;
  static void Search(const Node& node, engine::Vector3 point, float beyondSquared, Found& nearest);
  Neighbour ToNeighbour(Found found) const;

  static std::string Dump(const Node& node, int indentation);

  std::vector<engine::Ref<TContract>> components;
  std::unique_ptr<Node> root;
};

// Building

template <class TContract>
KDTree<TContract>::KDTree(const std::vector<TContract*>& list) : components(list.begin(), list.end()) {
  std::vector<Entry> entries;
  for (TContract* component : list)
    entries.push_back({component->Owner().Position(), static_cast<int>(entries.size())});
  root = MakeNode(entries, Axis::X);
}

template <class TContract>
auto KDTree<TContract>::MakeNode(std::span<Entry> entries, Axis axis) -> std::unique_ptr<Node> {
  if (entries.empty()) return nullptr;
  const size_t pivot = Partition(entries, axis);
  const Axis nextAxis = axis == Axis::X ? Axis::Height : Axis::X;
  auto node = std::make_unique<Node>(Node{.entry = entries[pivot], .axis = axis});
  node->entry.position.y = 0;
  node->lower = MakeNode(entries.first(pivot), nextAxis);
  node->greater = MakeNode(entries.subspan(pivot + 1), nextAxis);
  return node;
}

// As in quicksort: chooses an entry as the pivot, moves lower and equal ones before it and greater ones after it, and
// returns its new index.
template <class TContract>
size_t KDTree<TContract>::Partition(std::span<Entry> entries, Axis axis) {
  const auto value = [&](size_t i) { return axis == Axis::X ? entries[i].position.x : entries[i].position.y; };

  // The pivot is the median of the first, the middle and the last entry.
  const size_t middle = (entries.size() - 1) / 2;
  size_t low = 0, high = entries.size() - 1, median = middle;
  if (value(low) > value(high)) std::swap(low, high);
  if (value(middle) < value(low)) median = low;
  if (value(middle) > value(high)) median = high;

  size_t pivot = 0;
  std::swap(entries[pivot], entries[median]);
  size_t last = entries.size() - 1;  // of those that haven't been compared with the pivot yet, which follow it
  while (pivot < last) {
    const size_t next = pivot + 1;
    if (value(next) <= value(pivot)) {
      std::swap(entries[pivot], entries[next]);
      pivot = next;
    } else {
      std::swap(entries[next], entries[last]);
      --last;
    }
  }
  return pivot;
}

// Searching

template <class TContract>
auto KDTree<TContract>::FindNearest(engine::Vector3 point) const -> Neighbour {
  constexpr float anyDistance = -1;  // so that a component exactly at the point is found as well
  return ToNeighbour(Search(point, anyDistance));
}

template <class TContract>
auto KDTree<TContract>::FindNearestK(engine::Vector3 point, int k) const -> std::vector<Neighbour> {
  std::vector<Neighbour> nearest;
  float lastSquared = 0;
  for (int i = 0; i < k; ++i) {
    const Found next = Search(point, lastSquared);
    nearest.push_back(ToNeighbour(next));
    lastSquared = next.distanceSquared;
  }
  return nearest;
}

template <class TContract>
void KDTree<TContract>::FindInRadius(engine::Vector3 point, float radius, std::vector<TContract*>& found) const {
  Found next = Search(point, 0);
  while (next.index >= 0 && next.distanceSquared < radius * radius) {
    TContract* component = ToNeighbour(next).component;
    const bool isDestroyed = !component;
    if (!isDestroyed) found.push_back(component);
    next = Search(point, next.distanceSquared);
  }
}

template <class TContract>
auto KDTree<TContract>::ToNeighbour(Found found) const -> Neighbour {
  TContract* component = found.index < 0 ? nullptr : components[static_cast<size_t>(found.index)].Get();
  return {.index = found.index, .component = component, .distance = std::sqrt(found.distanceSquared)};
}

// Finds the nearest component of those that are farther away than a distance.
template <class TContract>
auto KDTree<TContract>::Search(engine::Vector3 point, float beyondSquared) const -> Found {
  Found nearest;
  Search(*root, point, beyondSquared, nearest);
  return nearest;
}

// Replaces `nearest` if there is something nearer in this node or below it.
template <class TContract>
void KDTree<TContract>::Search(const Node& node, engine::Vector3 point, float beyondSquared, Found& nearest) {
  const float distanceSquared = engine::LengthSquared(node.entry.position - point);
  if (distanceSquared > beyondSquared && distanceSquared < nearest.distanceSquared)
    nearest = {node.entry.index, distanceSquared};

  if (node.axis == Axis::Height) {
    if (node.lower) Search(*node.lower, point, beyondSquared, nearest);
    if (node.greater) Search(*node.greater, point, beyondSquared, nearest);
    return;
  }

  // The side of the point comes first. Everything on the other side is at least as far away as the line between them.
  const float toLine = point.x - node.entry.position.x;
  const Node* sameSide = toLine > 0 ? node.greater.get() : node.lower.get();
  const Node* otherSide = toLine > 0 ? node.lower.get() : node.greater.get();
  if (sameSide) Search(*sameSide, point, beyondSquared, nearest);
  const bool mayBeNearer = toLine * toLine < nearest.distanceSquared;
  if (otherSide && mayBeNearer) Search(*otherSide, point, beyondSquared, nearest);
}

template <class TContract>
std::string KDTree<TContract>::Dump(const Node& node, int indentation) {
  std::string text = fmt::format("{:>{}}\n", node.entry.index, indentation);
  if (node.lower) text += Dump(*node.lower, indentation + 2);
  if (node.greater) text += Dump(*node.greater, indentation + 2);
  return text;
}

}  // namespace foundation
