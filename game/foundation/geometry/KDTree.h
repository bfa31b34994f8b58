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
// Every other level of the tree divides by height instead. This doesn't make searches faster, because they ignore
// heights. But it decides which of several components at the same distance is found. Without it, creatures would smash
// other barrels, and the same seed would give another game.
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
    float distance;        // 31,600 if none was found, which is as far as searches go
  };
  Neighbour FindNearest(engine::Vector3 point) const;

  // These two find several components, the nearest first. They leave out components that are exactly at the point, and
  // of several at the same distance, they find only one.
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
  enum class Axis { X, Height };
  struct Node {
    Entry entry;
    Axis axis;                      // by which it divides the other entries
    std::unique_ptr<Node> lower;    // lower or equal on this axis; may be null
    std::unique_ptr<Node> greater;  // may be null
  };

  static std::unique_ptr<Node> MakeNode(std::span<Entry> entries, Axis axis);

  struct Found {
    int index = -1;
    float distanceSquared = 1e9f;  // Searches look for something nearer than this.
  };
  // Finds the nearest component whose squared distance is greater than `minSquared`. With 0, that excludes components
  // exactly at the point; with -1, it includes them.
  Found FindNearestBeyond(float minSquared, engine::Vector3 point) const;
  static void Search(const Node& node, float minSquared, engine::Vector3 point, Found& nearest);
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
  return ToNeighbour(FindNearestBeyond(-1, point));
}

template <class TContract>
auto KDTree<TContract>::FindNearestK(engine::Vector3 point, int k) const -> std::vector<Neighbour> {
  std::vector<Neighbour> nearest;
  float lastSquared = 0;
  for (int i = 0; i < k; ++i) {
    const Found next = FindNearestBeyond(lastSquared, point);
    nearest.push_back(ToNeighbour(next));
    lastSquared = next.distanceSquared;  // if nothing was found, this is the limit, and nothing more will be found
  }
  return nearest;
}

template <class TContract>
void KDTree<TContract>::FindInRadius(engine::Vector3 point, float radius, std::vector<TContract*>& found) const {
  Found next = FindNearestBeyond(0, point);
  while (next.index >= 0 && next.distanceSquared < radius * radius) {
    TContract* component = ToNeighbour(next).component;
    const bool isDestroyed = !component;
    if (!isDestroyed) found.push_back(component);
    next = FindNearestBeyond(next.distanceSquared, point);
  }
}

template <class TContract>
auto KDTree<TContract>::ToNeighbour(Found found) const -> Neighbour {
  TContract* component = found.index < 0 ? nullptr : components[static_cast<size_t>(found.index)].Get();
  return {.index = found.index, .component = component, .distance = std::sqrt(found.distanceSquared)};
}

template <class TContract>
auto KDTree<TContract>::FindNearestBeyond(float minSquared, engine::Vector3 point) const -> Found {
  Found nearest;
  Search(*root, minSquared, point, nearest);
  return nearest;
}

// Replaces `nearest` if there is something nearer in this node or below it.
template <class TContract>
void KDTree<TContract>::Search(const Node& node, float minSquared, engine::Vector3 point, Found& nearest) {
  const float distanceSquared = engine::LengthSquared(node.entry.onGround - point);
  if (distanceSquared > minSquared && distanceSquared < nearest.distanceSquared)
    nearest = {node.entry.index, distanceSquared};

  if (node.axis == Axis::Height) {  // Heights don't count, so the nearest component can be on both sides.
    if (node.lower) Search(*node.lower, minSquared, point, nearest);
    if (node.greater) Search(*node.greater, minSquared, point, nearest);
    return;
  }

  // The side of the point comes first. Everything on the other side is at least as far away as the line between them.
  const float toLine = point.x - node.entry.onGround.x;
  const Node* sameSide = toLine > 0 ? node.greater.get() : node.lower.get();
  const Node* otherSide = toLine > 0 ? node.lower.get() : node.greater.get();
  if (sameSide) Search(*sameSide, minSquared, point, nearest);
  const bool mayBeNearer = toLine * toLine < nearest.distanceSquared;
  if (otherSide && mayBeNearer) Search(*otherSide, minSquared, point, nearest);
}

template <class TContract>
std::string KDTree<TContract>::Dump(const Node& node, int indentation) {
  std::string text = fmt::format("{:>{}}\n", node.entry.index, indentation);
  if (node.lower) text += Dump(*node.lower, indentation + 2);
  if (node.greater) text += Dump(*node.greater, indentation + 2);
  return text;
}

}  // namespace foundation
