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
// on the ground, at height 0, so the point should usually be there as well. Components more than 31,600 units away are
// never found.
template <class TContract>
class KDTree {
 public:
  explicit KDTree(const std::vector<TContract*>& list);  // at least one component

  struct Neighbour {
    int index;             // in the list that the tree was built from; -1 if no component was found
    TContract* component;  // null if none was found, or if it has been destroyed since
    float distance;
  };
  Neighbour FindNearest(engine::Vector3 point) const { return ToNeighbour(Search(point, anyDistance)); }

  // These functions find one component after the other, the nearest first. Each must be farther away than the one
  // before, and the first one farther than 0. So they skip a component that is exactly at the point, and of several at
  // the same distance, they find only one.
  std::vector<Neighbour> FindNearestK(engine::Vector3 point, int k) const;  // always k entries, the last may be empty
  // Appends to the list, so that callers can reuse it every frame.
  void FindInRadius(engine::Vector3 point, float radius, std::vector<TContract*>& found) const;

  std::string Dump(int indentation) const { return Dump(*root, indentation); }  // for debugging

 private:
  // Building. Each node contains one component, and divides the others into those before and after it: by x, on the
  // next level by height, then by x again.
  //
  // Dividing by height is of no use, because a search ignores heights and has to visit both sides. But if components
  // are at the same distance, the order of the nodes decides which one is found. Dividing by z instead would change
  // which barrels creatures smash.
  struct Node {
    engine::Vector3 position;  // on the ground
    int index;
    bool isDividedByX;
    std::unique_ptr<Node> before;  // lower or equal
    std::unique_ptr<Node> after;   // greater
  };
  struct Entry {
    engine::Vector3 position;
    int index;
  };
  static std::unique_ptr<Node> MakeNode(std::span<Entry> entries, bool isDividedByX);
  static size_t Divide(std::span<Entry> entries, bool byX);
  template <class Value>
  static size_t Median(size_t first, size_t middle, size_t last, Value value);

  // Searching
  static constexpr float anyDistance = -1;  // less than all distances, even 0
  struct Found {
    int index = -1;
    float distanceSquared = 1e9f;  // the limit; see above
  };
  Found Search(engine::Vector3 point, float beyondSquared) const;
  static void Search(const Node& node, engine::Vector3 point, float beyondSquared, Found& nearest);
  Neighbour ToNeighbour(Found found) const { return {found.index, At(found), std::sqrt(found.distanceSquared)}; }
  TContract* At(Found found) const {
    return found.index < 0 ? nullptr : components[static_cast<size_t>(found.index)].Get();
  }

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
  root = MakeNode(entries, true);
}

template <class TContract>
auto KDTree<TContract>::MakeNode(std::span<Entry> entries, bool isDividedByX) -> std::unique_ptr<Node> {
  if (entries.empty()) return nullptr;
  const size_t middle = Divide(entries, isDividedByX);
  auto node = std::make_unique<Node>();
  node->position = entries[middle].position;
  node->position.y = 0;
  node->index = entries[middle].index;
  node->isDividedByX = isDividedByX;
  node->before = MakeNode(entries.first(middle), !isDividedByX);
  node->after = MakeNode(entries.subspan(middle + 1), !isDividedByX);
  return node;
}

// Chooses an entry, moves lower and equal ones before it and greater ones after it, and returns its new index.
template <class TContract>
size_t KDTree<TContract>::Divide(std::span<Entry> entries, bool byX) {
  const auto value = [&](size_t i) { return byX ? entries[i].position.x : entries[i].position.y; };
  size_t chosen = 0;
  size_t last = entries.size() - 1;
  std::swap(entries[chosen], entries[Median(0, last / 2, last, value)]);

  // Meanwhile, the order is always: lower and equal entries, the chosen one, those still to be compared (up to `last`),
  // greater ones.
  while (chosen < last) {
    const size_t next = chosen + 1;
    if (value(next) <= value(chosen)) {
      std::swap(entries[chosen], entries[next]);
      chosen = next;
    } else {
      std::swap(entries[next], entries[last]);
      --last;
    }
  }
  return chosen;
}

// Returns which of the three has the value between those of the others.
template <class TContract>
template <class Value>
size_t KDTree<TContract>::Median(size_t first, size_t middle, size_t last, Value value) {
  size_t low = first, high = last;
  if (value(low) > value(high)) std::swap(low, high);
  if (value(middle) < value(low)) return low;
  if (value(middle) > value(high)) return high;
  return middle;
}

// Searching

template <class TContract>
auto KDTree<TContract>::FindNearestK(engine::Vector3 point, int k) const -> std::vector<Neighbour> {
  std::vector<Neighbour> nearest;
  Found last{.distanceSquared = 0};
  for (int i = 0; i < k; ++i) {
    last = Search(point, last.distanceSquared);
    nearest.push_back(ToNeighbour(last));
  }
  return nearest;
}

template <class TContract>
void KDTree<TContract>::FindInRadius(engine::Vector3 point, float radius, std::vector<TContract*>& found) const {
  Found next = Search(point, 0);
  while (next.index >= 0 && next.distanceSquared < radius * radius) {
    const bool isDestroyed = !At(next);
    if (!isDestroyed) found.push_back(At(next));
    next = Search(point, next.distanceSquared);
  }
}

// Finds the nearest component of those that are farther away than a distance.
template <class TContract>
auto KDTree<TContract>::Search(engine::Vector3 point, float beyondSquared) const -> Found {
  Found nearest;
  Search(*root, point, beyondSquared, nearest);
  return nearest;
}

// Searches the node and those below it for something nearer than `nearest`.
template <class TContract>
void KDTree<TContract>::Search(const Node& node, engine::Vector3 point, float beyondSquared, Found& nearest) {
  const float distanceSquared = engine::LengthSquared(node.position - point);
  if (distanceSquared > beyondSquared && distanceSquared < nearest.distanceSquared)
    nearest = {node.index, distanceSquared};

  // First search the side of the node that the point is on. Everything on the other side is at least as far away as the
  // line between them, so it need not be searched if something nearer than this line has been found.
  const float fromLine = node.isDividedByX ? point.x - node.position.x : point.y - node.position.y;
  const Node* thisSide = node.before.get();
  const Node* otherSide = node.after.get();
  if (fromLine > 0) std::swap(thisSide, otherSide);
  if (thisSide) Search(*thisSide, point, beyondSquared, nearest);
  if (otherSide && nearest.distanceSquared > fromLine * fromLine) Search(*otherSide, point, beyondSquared, nearest);
}

template <class TContract>
std::string KDTree<TContract>::Dump(const Node& node, int indentation) {
  std::string text = fmt::format("{:>{}}\n", node.index, indentation);
  if (node.before) text += Dump(*node.before, indentation + 2);
  if (node.after) text += Dump(*node.after, indentation + 2);
  return text;
}

}  // namespace foundation
