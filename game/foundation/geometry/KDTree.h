#pragma once
#include <fmt/format.h>

#include <cmath>
#include <memory>
#include <numeric>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/scene/Object.h"

namespace foundation {

// Finds the components nearest to a point on the ground, based on their positions when the tree was built. The height
// of the query point counts, that of the components doesn't. Components more than about 31,600 units away are not
// found.
template <class TContract>
class KDTree {
 public:
  static KDTree MakeFromPoints(const std::vector<TContract*>& points) { return KDTree(points); }  // at least one point

  // Indices refer to the list that the tree was built from. If nothing is found, the result is -1 or null.
  int FindNearest(engine::Vector3 pt) const { return Search(pt, -1).index; }
  float FindNearest_R(engine::Vector3 pt) const { return std::sqrt(Search(pt, -1).distanceSquared); }
  TContract* GetNearest(engine::Vector3 pt) const { return At(FindNearest(pt)); }

  // These skip components at exactly this point, and all but one of several components at the same distance.
  std::vector<int> FindNearestsK(engine::Vector3 pt, int k) const {
    return Select(SearchNearest(pt, k), &Found::index);
  }
  std::vector<float> FindNearestsK_R(engine::Vector3 pt, int k) const {
    std::vector<float> distances = Select(SearchNearest(pt, k), &Found::distanceSquared);
    for (float& distance : distances) distance = std::sqrt(distance);
    return distances;
  }
  std::vector<TContract*> GetNearestK(engine::Vector3 pt, int k) const { return Components(FindNearestsK(pt, k)); }
  int FindNearestK(engine::Vector3 pt, int k) const { return FindNearestsK(pt, k).back(); }
  float FindNearestK_R(engine::Vector3 pt, int k) const { return FindNearestsK_R(pt, k).back(); }

  // Sorted by distance. The second function appends to the list, so that callers can reuse it every frame.
  std::vector<int> FindPointsInRadius(engine::Vector3 pt, float radius) const {
    std::vector<int> found;
    for (Found next = Search(pt, 0); next.distanceSquared < radius * radius; next = Search(pt, next.distanceSquared))
      found.push_back(next.index);
    return found;
  }
  void GetPointsInRadius(engine::Vector3 pt, float radius, std::vector<TContract*>& found) const {
    for (Found next = Search(pt, 0); next.distanceSquared < radius * radius; next = Search(pt, next.distanceSquared)) {
      if (TContract* component = At(next.index)) found.push_back(component);
    }
  }

  std::string Dump(int level) const { return Dump(*root, level); }  // for debugging; the level is the indentation

 private:
  struct Node {
    engine::Vector3 pivot;
    int pivotIndex;
    int axis;
    std::unique_ptr<Node> lower, greater;
  };
  struct Found {
    int index = -1;
    float distanceSquared = 1e9f;
  };
  using Positions = std::vector<engine::Vector3>;
  using Indices = std::vector<int>;

  explicit KDTree(const std::vector<TContract*>& points) : components(points.begin(), points.end()) {
    Positions positions;
    for (TContract* point : points) positions.push_back(point->Owner().Position());
    Indices order(points.size());
    std::iota(order.begin(), order.end(), 0);
    root = Make(positions, order, 0, 0, static_cast<int>(points.size()) - 1);
  }

  // Odd levels split by height instead of z. They never rule out a subtree, so only the x levels speed up the search.
  // But they affect which of several components at the same distance is found.
  static float Coordinate(engine::Vector3 position, int axis) { return axis == 0 ? position.x : position.y; }

  static std::unique_ptr<Node> Make(const Positions& positions, Indices& order, int depth, int first, int last) {
    if (first > last) return nullptr;
    const int axis = depth % 2;
    const int split = Partition(positions, order, first, last, axis);
    const int index = order[static_cast<size_t>(split)];
    engine::Vector3 pivot = positions[static_cast<size_t>(index)];
    pivot.y = 0;
    auto lower = Make(positions, order, depth + 1, first, split - 1);
    auto greater = Make(positions, order, depth + 1, split + 1, last);
    return std::make_unique<Node>(Node{pivot, index, axis, std::move(lower), std::move(greater)});
  }

  // Moves entries that are not beyond the pivot in front of it, and returns the pivot's new index.
  static int Partition(const Positions& positions, Indices& order, int first, int last, int axis) {
    const auto at = [&](int i) -> int& { return order[static_cast<size_t>(i)]; };
    const auto along = [&](int i) { return Coordinate(positions[static_cast<size_t>(at(i))], axis); };
    const int middle = MedianOf(first, (first + last) / 2, last, along);
    const float pivot = along(middle);
    std::swap(at(first), at(middle));

    int next = first + 1;
    while (next <= last) {
      if (along(next) > pivot) {
        std::swap(at(next), at(last--));
      } else {
        std::swap(at(next - 1), at(next));
        ++next;
      }
    }
    return next - 1;
  }

  template <class Value>
  static int MedianOf(int a, int b, int c, Value value) {
    if (value(a) > value(c)) std::swap(a, c);
    return value(a) > value(b) ? a : value(b) > value(c) ? c : b;
  }

  // The nearest component farther away than this distance.
  Found Search(engine::Vector3 pt, float minDistanceSquared) const {
    Found best;
    Search(*root, pt, minDistanceSquared, best);
    return best;
  }

  static void Search(const Node& node, engine::Vector3 pt, float minDistanceSquared, Found& best) {
    const float squared = engine::LengthSquared(node.pivot - pt);
    if (squared > minDistanceSquared && squared < best.distanceSquared) best = {node.pivotIndex, squared};

    const float toPlane = Coordinate(pt, node.axis) - Coordinate(node.pivot, node.axis);
    const auto& near = toPlane <= 0 ? node.lower : node.greater;
    const auto& far = toPlane <= 0 ? node.greater : node.lower;
    if (near) Search(*near, pt, minDistanceSquared, best);
    if (far && best.distanceSquared > toPlane * toPlane) Search(*far, pt, minDistanceSquared, best);
  }

  std::vector<Found> SearchNearest(engine::Vector3 pt, int count) const {
    std::vector<Found> found;
    float lastDistanceSquared = 0;
    for (int i = 0; i < count; ++i)
      lastDistanceSquared = found.emplace_back(Search(pt, lastDistanceSquared)).distanceSquared;
    return found;
  }

  template <class Value>
  static std::vector<Value> Select(const std::vector<Found>& found, Value Found::*member) {
    std::vector<Value> values;
    for (const Found& entry : found) values.push_back(entry.*member);
    return values;
  }

  TContract* At(int index) const { return index < 0 ? nullptr : components[static_cast<size_t>(index)].Get(); }
  std::vector<TContract*> Components(const std::vector<int>& indices) const {
    std::vector<TContract*> found;
    for (const int index : indices) found.push_back(At(index));
    return found;
  }

  static std::string Dump(const Node& node, int level) {
    std::string text = fmt::format("{:>{}}\n", node.pivotIndex, level);
    if (node.lower) text += Dump(*node.lower, level + 2);
    if (node.greater) text += Dump(*node.greater, level + 2);
    return text;
  }

  std::vector<engine::Ref<TContract>> components;
  std::unique_ptr<Node> root;
};

}  // namespace foundation
