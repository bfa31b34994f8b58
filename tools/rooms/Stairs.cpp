#include "tools/rooms/Stairs.h"

namespace rooms {

using engine::Vector2;
using world::BarrierType;
using world::RoomGrid;
using world::StairInfo;

namespace {

class StairBuilder {
 public:
  StairBuilder(const Blueprint& blueprint, RoomGrid& grid) : blueprint(blueprint), grid(grid) {}

  void Build() {
    ForEachStair([this](int x, int y) {
      for (int turn = 0; turn < 4; ++turn) FindCorner(x, y, turn);
    });
    ForEachStair([this](int x, int y) { FinishStraight(x, y); });
  }

 private:
  template <class Visit>
  void ForEachStair(Visit visit) {
    for (int y = 1; y + 1 < grid.Height; ++y) {
      for (int x = 1; x + 1 < grid.Width; ++x) {
        if (StairAt(x, y).IsStair()) visit(x, y);
      }
    }
  }

  StairInfo& StairAt(int x, int y) { return grid.stairsBlueprint[static_cast<size_t>(grid.Index(x, y))]; }
  int FloorAt(int x, int y) const { return grid.floorBlueprint[static_cast<size_t>(grid.Index(x, y))]; }

  // Where three stair cells meet at a right angle, the middle one turns the corner: inside it if the floor that they
  // enclose is the lower one.
  void FindCorner(int x, int y, int turn) {
    const auto turned = [turn](Vector2 direction) { return world::Turned(direction, (4 - turn) % 4); };
    const auto stairTowards = [&](Vector2 way) -> StairInfo& {
      return StairAt(x + static_cast<int>(way.x), y + static_cast<int>(way.y));
    };
    const auto floorTowards = [&](Vector2 way) {
      return FloorAt(x + static_cast<int>(way.x), y + static_cast<int>(way.y));
    };
    StairInfo &left = stairTowards(turned({-1, 0})), &below = stairTowards(turned({0, -1}));
    if (!left.IsStair() || !below.IsStair()) return;

    const Vector2 outside = turned({1, 1}), enclosed = turned({-1, -1});
    const bool isInner = floorTowards(enclosed) < floorTowards(outside);
    const int low = floorTowards(isInner ? enclosed : outside), high = floorTowards(isInner ? outside : enclosed);
    if (low < 0 || high != low + 1) FailAt(x, y);
    StairAt(x, y) = {isInner ? BarrierType::Inner : BarrierType::Outer, isInner ? outside : enclosed,
                     StairInfo::State::UnSpawned, RoomGrid::FloorStep * static_cast<float>(low)};
    if (!isInner) left.state = below.state = StairInfo::State::Spawned;  // the corner's steps cover them
  }

  void FinishStraight(int x, int y) {
    StairInfo& stair = StairAt(x, y);
    if (stair.IsCorner()) return;
    const int left = FloorAt(x - 1, y), right = FloorAt(x + 1, y), below = FloorAt(x, y - 1), above = FloorAt(x, y + 1);
    const bool alongY = left == -1 || right == -1 || left == right;
    const int first = alongY ? below : left, second = alongY ? above : right;
    if (first < 0 || second < 0 || std::abs(first - second) != 1) FailAt(x, y);

    stair.type = BarrierType::Straight;
    stair.direction = (alongY ? Vector2(0, 1) : Vector2(1, 0)) * (second > first ? 1.0f : -1.0f);
    stair.height = RoomGrid::FloorStep * static_cast<float>(std::min(first, second));
  }

  [[noreturn]] void FailAt(int x, int y) const {
    blueprint.FailAt(x, y, "expected the stair to join two floors that are one level apart");
  }

  const Blueprint& blueprint;
  RoomGrid& grid;
};

}  // namespace

void BuildStairs(const Blueprint& blueprint, RoomGrid& grid) {
  StairBuilder(blueprint, grid).Build();
}

}  // namespace rooms
