/*
 * Checks ray hits on box colliders and the motion of rigid bodies. The fixture places objects in a
 * TestWorld, and the bodies move only while the world's time is advanced.
 */
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "tests/support/TestWorld.h"

using engine::Object;
using engine::Vector3;

namespace {

struct PhysicsTest : testing::Test {
  TestWorld world;
  engine::BoxCollider& Box(Vector3 position, Vector3 size) {
    Object& object = world.Add("box");
    object.SetPosition(position);
    auto& box = object.Add<engine::BoxCollider>();
    box.size = size;
    box.solid = true;
    return box;
  }
  engine::RigidBody& Falling(Vector3 position) {
    Object& object = world.Add("body");
    object.SetPosition(position);
    auto& body = object.Add<engine::RigidBody>();
    body.SetKinematic(false);
    body.SetGravity(true);
    return body;
  }
};

}  // namespace

TEST_F(PhysicsTest, RayHitsARotatedBox) {
  const engine::BoxCollider& turned = Box({0, 0, 10}, {2, 2, 2});
  turned.Owner().SetRotation(engine::Rotation::Euler(0, 45, 0));
  // Turned by 45 degrees, the box points an edge at the ray. Half the diagonal of its 2 by 2 base
  // is 1.414, so the hit is at 8.586.
  EXPECT_NEAR(turned.Hit({{}, engine::forward}).value_or(0), 10 - std::sqrt(2.0f), 1e-4f);
  EXPECT_FALSE(turned.Hit({{}, -engine::forward}));
  EXPECT_FALSE(turned.Hit({{0, 1.1f, 0}, engine::forward}));
}

TEST_F(PhysicsTest, FallingBodyComesToRestOnTheFloor) {
  Box({0, -1, 0}, {20, 2, 20});
  engine::RigidBody& body = Falling({0, 3, 0});
  // The spin makes the body land tilted, so it has to tip over onto a side.
  body.AddTorque({3, 0, 1});
  world.Seconds(0.5);
  // It falls 9.81 / 2 * 0.5² = 1.23 in half a second, from 3 to about 1.77.
  EXPECT_NEAR(body.Owner().Position().y, 3 - 9.81 / 2 * 0.25, 0.1);
  world.Seconds(5);
  EXPECT_NEAR(body.Owner().Position().y, 0.15, 0.01) << "the body, a cube of 0.3, comes to rest on one of its sides";
  const Vector3 restPosition = body.Owner().Position();
  world.Seconds(1);
  EXPECT_EQ(body.Owner().Position(), restPosition);
}

TEST_F(PhysicsTest, ForceActsForOneFixedStep) {
  engine::RigidBody& body = Falling({});
  body.SetGravity(false);
  body.AddForce({525, 0, 0});  // on a mass of 1 for 1/50 s
  world.Seconds(1);
  // 525 / 50 = 10.5. A force that acted for longer would give more after a whole second.
  EXPECT_NEAR(body.Velocity().x, 10.5f, 1e-3f);
  body.SetKinematic(true);
  EXPECT_EQ(body.Velocity(), Vector3{});
}

TEST_F(PhysicsTest, WallStopsAFlyingBody) {
  Box({3, 0, 0}, {1, 10, 10});
  engine::RigidBody& body = Falling({});
  body.SetGravity(false);
  body.SetVelocity({8, 0, 0});
  world.Seconds(2);
  // The wall's near side is at 3 - 0.5 = 2.5. Unhindered, the body would get to 16.
  EXPECT_LT(body.Owner().Position().x, 2.5f);
}
