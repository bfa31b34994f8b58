#pragma once
#include <fmt/format.h>

#include <cmath>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/scene/Object.h"
#include "game/foundation/Partition.h"

namespace foundation {

// Finds the components nearest to a point without comparing them all.
//
// The tree is built once, from the positions that the components have at that time. Each node has one component and
// divides the rest in two: those with a lower x, and those with a greater x. So a search can usually skip one half.
//
// Distances are measured on the ground: every component counts as if it were at height 0, and the point should be there
// as well.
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

  // These two go from one component to the next, the nearest first. Each has to be farther away than the last one, and
  // the first has to be farther away than 0. So they never find a component that is exactly at the point, and of
  // several at the same distance, they find only one.
  std::vector<Neighbour> FindNearestK(engine::Vector3 point, int k) const;  // always k entries, the last may be empty
  // Appends to the list, so that callers can reuse it every frame.
  void FindInRadius(engine::Vector3 point, float radius, std::vector<TContract*>& found) const;

  std::string Dump(int indentation) const { return Dump(*root, indentation); }  // for debugging

 private:
  struct Entry {
    int index;  // of the component
    engine::Vector3 onGround;
    float height;
  };
  // The levels of the tree divide by x and by height in turn. Dividing by height doesn't make searches faster, because
  // they ignore heights. But it decides the order of the nodes, and of several components at the same distance, a
  // search finds the one that comes first. In another order, creatures would smash other barrels, and the same seed
  // would give another game.
  enum class Axis { X, Height };
  struct Node {
    Entry entry;
    Axis axis;                      // by which it divides the other entries
    std::unique_ptr<Node> lower;    // lower or equal on this axis; may be null
    std::unique_ptr<Node> greater;  // may be null
  };

  static std::unique_ptr<Node> MakeNode(std::span<Entry> entries, Axis axis);

  // Where a search begins: it only finds what is farther away than this.
  static constexpr float includingThePoint = -1, exceptAtThePoint = 0;
  struct Found {
    int index = -1;
    float distanceSquared = 1e9f;  // nothing is found beyond this, which is 31,600 units
  };
  Found FindNext(engine::Vector3 point, float lastSquared) const;
  static void Search(const Node& node, engine::Vector3 point, float lastSquared, Found& nearest);
  Neighbour ToNeighbour(Found found) const;

  static std::string Dump(const Node& node, int indentation);

  std::vector<engine::Ref<TContract>> components;
  std::unique_ptr<Node> root;
};

// Building

template <class TContract>
KDTree<TContract>::KDTree(const std::vector<TContract*>& list) : components(list.begin(), list.end()) {
  std::vector<Entry> entries;
  for (TContract* component : list) {
    const engine::Vector3 position = component->Owner().Position();
    entries.push_back(
        {.index = static_cast<int>(entries.size()), .onGround = {position.x, 0, position.z}, .height = position.y});
  }
  root = MakeNode(entries, Axis::X);
}

template <class TContract>
auto KDTree<TContract>::MakeNode(std::span<Entry> entries, Axis axis) -> std::unique_ptr<Node> {
  if (entries.empty()) return nullptr;
  const size_t pivot =
      Partition(entries, [axis](const Entry& entry) { return axis == Axis::X ? entry.onGround.x : entry.height; });
  const Axis nextAxis = axis == Axis::X ? Axis::Height : Axis::X;
  auto node = std::make_unique<Node>(Node{.entry = entries[pivot], .axis = axis});
  node->lower = MakeNode(entries.first(pivot), nextAxis);
  node->greater = MakeNode(entries.subspan(pivot + 1), nextAxis);
  return node;
}

// Searching

template <class TContract>
auto KDTree<TContract>::FindNearest(engine::Vector3 point) const -> Neighbour {
  return ToNeighbour(FindNext(point, includingThePoint));
}

template <class TContract>
auto KDTree<TContract>::FindNearestK(engine::Vector3 point, int k) const -> std::vector<Neighbour> {
  std::vector<Neighbour> nearest;
  float lastSquared = exceptAtThePoint;
  for (int i = 0; i < k; ++i) {
    const Found next = FindNext(point, lastSquared);
    nearest.push_back(ToNeighbour(next));
    lastSquared = next.distanceSquared;
  }
  return nearest;
}

template <class TContract>
void KDTree<TContract>::FindInRadius(engine::Vector3 point, float radius, std::vector<TContract*>& found) const {
  Found next = FindNext(point, exceptAtThePoint);
  while (next.index >= 0 && next.distanceSquared < radius * radius) {
    TContract* component = ToNeighbour(next).component;
    const bool isDestroyed = !component;
    if (!isDestroyed) found.push_back(component);
    next = FindNext(point, next.distanceSquared);
  }
}

template <class TContract>
auto KDTree<TContract>::ToNeighbour(Found found) const -> Neighbour {
  TContract* component = found.index < 0 ? nullptr : components[static_cast<size_t>(found.index)].Get();
  return {.index = found.index, .component = component, .distance = std::sqrt(found.distanceSquared)};
}

// Finds the nearest component of those that are farther away than the last one. `lastSquared` is the square of its
// distance, or one of the constants above if there was none.
template <class TContract>
auto KDTree<TContract>::FindNext(engine::Vector3 point, float lastSquared) const -> Found {
  Found nearest;
  Search(*root, point, lastSquared, nearest);
  return nearest;
}

// Replaces `nearest` if there is something nearer in this node or below it.
template <class TContract>
void KDTree<TContract>::Search(const Node& node, engine::Vector3 point, float lastSquared, Found& nearest) {
  const float distanceSquared = engine::LengthSquared(node.entry.onGround - point);
  if (distanceSquared > lastSquared && distanceSquared < nearest.distanceSquared)
    nearest = {node.entry.index, distanceSquared};

  if (node.axis == Axis::Height) {  // Heights don't count, so the nearest component can be on both sides.
    if (node.lower) Search(*node.lower, point, lastSquared, nearest);
    if (node.greater) Search(*node.greater, point, lastSquared, nearest);
    return;
  }

  // The side of the point comes first. Everything on the other side is at least as far away as the line between them.
  const float toLine = point.x - node.entry.onGround.x;
  const Node* sameSide = toLine > 0 ? node.greater.get() : node.lower.get();
  const Node* otherSide = toLine > 0 ? node.lower.get() : node.greater.get();
  if (sameSide) Search(*sameSide, point, lastSquared, nearest);
  const bool mayBeNearer = toLine * toLine < nearest.distanceSquared;
  if (otherSide && mayBeNearer) Search(*otherSide, point, lastSquared, nearest);
}

template <class TContract>
std::string KDTree<TContract>::Dump(const Node& node, int indentation) {
  std::string text = fmt::format("{:>{}}\n", node.entry.index, indentation);
  if (node.lower) text += Dump(*node.lower, indentation + 2);
  if (node.greater) text += Dump(*node.greater, indentation + 2);
  return text;
}

}  // namespace foundation
