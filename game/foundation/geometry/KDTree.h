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
// on the ground, at height 0. The height of the point you search from isn't changed, so it usually should be 0 as well.
//
// Names beginning with Find return indices in the list that the tree was built from. Those beginning with Get return
// the components themselves, and those ending in _R return distances.
template <class TContract>
class KDTree {
 public:
  static KDTree MakeFromPoints(const std::vector<TContract*>& points) { return KDTree(points); }  // at least one point

  // The nearest component. The index is -1 and the component null if none is within `farthest` (see below).
  int FindNearest(engine::Vector3 pt) const { return SearchBeyond(anyDistance, pt).index; }
  float FindNearest_R(engine::Vector3 pt) const { return SearchBeyond(anyDistance, pt).Distance(); }
  TContract* GetNearest(engine::Vector3 pt) const { return At(FindNearest(pt)); }

  // All functions below find several components, one after the other. Each must be farther away than the one before,
  // and the first one farther than 0. Therefore they skip components exactly at the point, and find only one of several
  // at the same distance.

  // The nearest k components, sorted by distance. If there are fewer, the rest of the list is -1 or null.
  std::vector<int> FindNearestsK(engine::Vector3 pt, int k) const {
    std::vector<int> indices;
    for (const Found& found : SearchNearest(k, pt)) indices.push_back(found.index);
    return indices;
  }
  std::vector<float> FindNearestsK_R(engine::Vector3 pt, int k) const {
    std::vector<float> distances;
    for (const Found& found : SearchNearest(k, pt)) distances.push_back(found.Distance());
    return distances;
  }
  std::vector<TContract*> GetNearestK(engine::Vector3 pt, int k) const {
    std::vector<TContract*> nearest;
    for (const Found& found : SearchNearest(k, pt)) nearest.push_back(At(found.index));
    return nearest;
  }

  // Only the last one of the nearest k components
  int FindNearestK(engine::Vector3 pt, int k) const { return SearchNearest(k, pt).back().index; }
  float FindNearestK_R(engine::Vector3 pt, int k) const { return SearchNearest(k, pt).back().Distance(); }

  // All components closer than the radius, sorted by distance. The radius must be less than `farthest`.
  std::vector<int> FindPointsInRadius(engine::Vector3 pt, float radius) const {
    std::vector<int> indices;
    Found next = SearchBeyond(0, pt);
    while (next.distanceSquared < radius * radius) {
      indices.push_back(next.index);
      next = SearchBeyond(next.distanceSquared, pt);
    }
    return indices;
  }
  // Appends to the list, so that callers can reuse it every frame. Skips components that were destroyed.
  void GetPointsInRadius(engine::Vector3 pt, float radius, std::vector<TContract*>& found) const {
    Found next = SearchBeyond(0, pt);
    while (next.distanceSquared < radius * radius) {
      if (TContract* component = At(next.index)) found.push_back(component);
      next = SearchBeyond(next.distanceSquared, pt);
    }
  }

  std::string Dump(int level) const { return Dump(*root, level); }  // for debugging; the level is the indentation

 private:
  // Components farther away than this are never found.
  static constexpr float farthestSquared = 1e9f;  // about 31,600 units
  static constexpr float anyDistance = -1;        // less than all distances, so that a distance of 0 counts as well

  struct Entry {
    engine::Vector3 position;
    int index;  // in the list that the tree is built from
  };

  // Each node contains one component, and divides the others by one coordinate.
  struct Node {
    engine::Vector3 position;  // on the ground
    int index;
    int axis;
    std::unique_ptr<Node> lower;    // components whose coordinate is lower or equal
    std::unique_ptr<Node> greater;  // all others
  };

  struct Found {
    int index = -1;
    float distanceSquared = farthestSquared;
    float Distance() const { return std::sqrt(distanceSquared); }
  };

  // Building

  explicit KDTree(const std::vector<TContract*>& points) : components(points.begin(), points.end()) {
    std::vector<Entry> entries;
    for (TContract* point : points) entries.push_back({point->Owner().Position(), static_cast<int>(entries.size())});
    root = MakeNode(entries, 0);
  }

  static std::unique_ptr<Node> MakeNode(std::span<Entry> entries, int depth) {
    if (entries.empty()) return nullptr;
    const int axis = depth % 2;
    const size_t middle = Divide(entries, axis);
    auto node = std::make_unique<Node>();
    node->position = entries[middle].position;
    node->position.y = 0;
    node->index = entries[middle].index;
    node->axis = axis;
    node->lower = MakeNode(entries.first(middle), depth + 1);
    node->greater = MakeNode(entries.subspan(middle + 1), depth + 1);
    return node;
  }

  // The levels of the tree alternate between x and y, the height. Only the x levels make the search faster: distances
  // ignore the height of components, so on a y level, both sides have to be searched. z would be better than y, but the
  // search would then find a different one of several components at the same distance.
  static float Coordinate(engine::Vector3 position, int axis) { return axis == 0 ? position.x : position.y; }

  // Chooses an entry and sorts the others: lower and equal ones before it, greater ones after it. Returns where the
  // chosen entry is then.
  static size_t Divide(std::span<Entry> entries, int axis) {
    const auto coordinate = [&](size_t i) { return Coordinate(entries[i].position, axis); };
    size_t chosen = 0;
    size_t last = entries.size() - 1;
    std::swap(entries[chosen], entries[Median(0, last / 2, last, coordinate)]);

    // The next entry either changes places with the chosen one, or goes to the end.
    while (chosen < last) {
      const size_t next = chosen + 1;
      if (coordinate(next) <= coordinate(chosen)) {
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
  template <class Value>
  static size_t Median(size_t first, size_t middle, size_t last, Value value) {
    size_t low = first, high = last;
    if (value(low) > value(high)) std::swap(low, high);
    if (value(middle) < value(low)) return low;
    if (value(middle) > value(high)) return high;
    return middle;
  }

  // Searching

  std::vector<Found> SearchNearest(int count, engine::Vector3 pt) const {
    std::vector<Found> nearest;
    float lastDistanceSquared = 0;
    for (int i = 0; i < count; ++i) {
      nearest.push_back(SearchBeyond(lastDistanceSquared, pt));
      lastDistanceSquared = nearest.back().distanceSquared;
    }
    return nearest;
  }

  // Finds the nearest component that is farther away than this.
  Found SearchBeyond(float minDistanceSquared, engine::Vector3 pt) const {
    Found best;
    Search(*root, minDistanceSquared, pt, best);
    return best;
  }

  static void Search(const Node& node, float minDistanceSquared, engine::Vector3 pt, Found& best) {
    const float distanceSquared = engine::LengthSquared(node.position - pt);
    if (distanceSquared > minDistanceSquared && distanceSquared < best.distanceSquared)
      best = {node.index, distanceSquared};

    // First search the side that the point is on. The other side is at least as far away as the plane between them, so
    // it is only of interest if the best component so far is farther away than that.
    const float toPlane = Coordinate(pt, node.axis) - Coordinate(node.position, node.axis);
    const Node* nearSide = node.lower.get();
    const Node* farSide = node.greater.get();
    if (toPlane > 0) std::swap(nearSide, farSide);
    if (nearSide) Search(*nearSide, minDistanceSquared, pt, best);
    if (farSide && best.distanceSquared > toPlane * toPlane) Search(*farSide, minDistanceSquared, pt, best);
  }

  TContract* At(int index) const { return index < 0 ? nullptr : components[static_cast<size_t>(index)].Get(); }

  static std::string Dump(const Node& node, int level) {
    std::string text = fmt::format("{:>{}}\n", node.index, level);
    if (node.lower) text += Dump(*node.lower, level + 2);
    if (node.greater) text += Dump(*node.greater, level + 2);
    return text;
  }

  std::vector<engine::Ref<TContract>> components;
  std::unique_ptr<Node> root;
};

}  // namespace foundation
