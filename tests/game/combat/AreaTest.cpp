/*
 * Checks which bodies the attack shapes touch, which targets a point attack picks and where a hit
 * pushes its target. The shapes have no place of their own: a test passes the body, the origin and
 * the direction with each call, so one shape can serve many cases.
 */
#include "game/combat/Area.h"

#include <gtest/gtest.h>

#include "game/creatures/hero/HeroBody.h"
#include "game/world/items/RoomItem.h"
#include "tests/support/TestWorld.h"

using namespace combat;
using engine::Vector2;

namespace {

// Stays where the test puts it, without a room.
template <class Base>
struct Standing : Base {
  Vector2 LocalPosition() override { return position; }
  float Radius() const override { return 0.5f; }
  Vector2 position;
};

}  // namespace

// All shapes are at (10, 0) and face +x. Bodies have a radius of half a unit.
TEST(AreaTest, AreaTouchesBodies) {
  const auto circle = std::make_shared<CircularArea>(2.0f);
  const auto sector = std::make_shared<SectorArea>(4.0f, 90.0f);
  const auto rectangle = std::make_shared<TrapeziumArea>(2.0f, 2.0f, 6.0f);
  const auto trapezium = std::make_shared<TrapeziumArea>(1.0f, 5.0f, 4.0f);
  // The bodies lie just inside or outside a limit. The circle reaches 2 + 0.5 = 2.5 units, so a
  // body 2.4 away is touched and one 2.6 away isn't. The sector opens 45 degrees to each side. The
  // trapezium is 0.5 + 2 * 3.5 / 4 = 2.25 units wide on each side at x = 13.5, so a body at y = 2
  // is inside.
  const struct {
    const char* why;
    std::shared_ptr<const Area> shape;
    Vector2 body;
    bool isTouched;
  } cases[] = {
      {"touched by the circle", circle, {7.6f, 0}, true},
      {"outside the circle", circle, {7.4f, 0}, false},
      {"touched by the sector's far end", sector, {13, 2.9f}, true},
      {"beside the sector", sector, {11, 2.5f}, false},
      {"touched by the sector's edge near its apex", sector, {10.4f, 1}, true},
      {"behind the sector", sector, {9, 0}, false},
      {"touched by the rectangle's end", rectangle, {16.4f, 0}, true},
      {"beside the rectangle", rectangle, {13, 1.6f}, false},
      {"inside the trapezium's wide end", trapezium, {13.5f, 2}, true},
      {"beside the trapezium's narrow end", trapezium, {10.2f, 1.5f}, false},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(c.shape->Touches({.position = c.body, .radius = 0.5f}, {10, 0}, {1, 0}), c.isTouched) << c.why;
  }
}

TEST(AreaTest, EveryShapeHitsBodiesAheadUpToTheHitDistance) {
  constexpr float radius = 0.5f, tolerance = 0.01f;
  const PointArea point;
  const CircularArea circle(2);
  const SectorArea sector(4, 90);
  const TrapeziumArea rectangle(2, 2, 6), trapezium(1, 5, 4);
  for (const Area* shape : std::initializer_list<const Area*>{&point, &circle, &sector, &rectangle, &trapezium}) {
    // Creatures can rely on this distance to decide when to attack, so it has to agree with
    // Touches() to within the tolerance for each shape.
    const float distance = HitDistance(shape->Reach(), radius);
    EXPECT_TRUE(shape->Touches({{distance - tolerance, 0}, radius}, {}, {1, 0})) << distance;
    EXPECT_FALSE(shape->Touches({{distance + tolerance, 0}, radius}, {}, {1, 0})) << distance;
  }
}

// If there are several creatures, the first in the list is hit, not the nearest.
TEST(AreaTest, PointPrefersCreaturesToItems) {
  TestWorld world;
  auto& item = world.Add().Add<Standing<world::RoomItem>>();
  auto& first = world.Add().Add<Standing<creatures::HeroBody>>();
  auto& nearest = world.Add().Add<Standing<creatures::HeroBody>>();
  first.position = {0, 0.4f};
  const PointArea point;
  // The item comes first in the list, so the order alone would pick it.
  EXPECT_EQ(point.GetTargetsInside({&item, &first, &nearest}, {}, {0, 1}), Area::Targets{&first});
  EXPECT_EQ(point.GetTargetsInside({&item}, {}, {0, 1}), Area::Targets{&item});
}

TEST(AreaTest, KnockbackDirectionDependsOnTheShape) {
  const Vector2 right{1, 0}, up{0, 1};
  EXPECT_EQ(CircularArea(2).GetKnockbackDirection({3, 0}, up), right);
  // A target exactly at the centre has no direction away from it, so the direction of the attack
  // is used.
  EXPECT_EQ(CircularArea(2).GetKnockbackDirection({}, up), up);
  EXPECT_EQ(TrapeziumArea(2, 2, 4).GetKnockbackDirection({3, 0}, up), up);
  // The sides of the first trapezium meet 1 unit behind its base, those of the second 1 unit beyond its end.
  EXPECT_EQ(TrapeziumArea(2, 4, 1).GetKnockbackDirection({2, 1}, up), engine::Normalized(Vector2{2, 2}));
  // A narrowing trapezium pushes towards the point where its sides meet: from (2, 0) to (0, 2) is
  // (-2, 2).
  EXPECT_EQ(TrapeziumArea(4, 2, 1).GetKnockbackDirection({2, 0}, up), engine::Normalized(Vector2{-2, 2}));
}
