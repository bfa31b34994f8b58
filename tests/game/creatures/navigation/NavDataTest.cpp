/*
 * Moves navigation agents over a small L-shaped mesh without any real creatures, and checks their
 * paths, stops and release. Agents come from the NavData under test, and Walk alternates between a
 * frame of the world and an update of the listed agents. An agent that isn't listed stays where it
 * is, although time passes for it, which the tests of delayed release rely on.
 */
#include "game/creatures/navigation/NavData.h"

#include "game/creatures/navigation/HeroAgent.h"
#include "game/foundation/IPlaceable.h"
#include "tests/support/TestWorld.h"

using creatures::CreatureAgentType;
using creatures::DynamicAgent;
using creatures::HeroAgent;
using engine::Vector2;
using engine::Vector3;

namespace {

// Supplies only what registering an agent needs. Local and world coordinates coincide here, with
// the local y as the world's z.
struct FixedPosition : foundation::IPlaceable {
  explicit FixedPosition(Vector2 position) : position(position) {}
  Vector2 position;
  Vector2 LocalPosition() override { return position; }
  Vector3 Position() const override { return {position.x, 0, position.y}; }
  Vector2 Position2D() const override { return position; }
  float Radius() const override { return 0.4f; }
  Vector2 WorldToLocal(Vector3 world) override { return {world.x, world.z}; }
  Vector3 LocalToWorld(Vector2 local) override { return {local.x, 0, local.y}; }
};

// L-shaped ground: 12 units to the east, then 12 to the north.
std::shared_ptr<const engine::NavMesh> Corner() {
  engine::NavGround ground;
  // Adds a rectangle as two triangles that share the diagonal from a to c.
  const auto add = [&](float x, float z, float width, float depth) {
    const Vector3 a{x, 0, z}, b{x, 0, z + depth}, c{x + width, 0, z + depth}, d{x + width, 0, z};
    for (Vector3 corner : {a, b, c, a, c, d}) ground.triangles.push_back(corner);
  };
  add(0, 0, 12, 4);
  add(8, 4, 4, 8);
  // Baking keeps the mesh 0.8 units away from the edges, so the first arm, 4 units deep, can be
  // walked on from z = 0.8 to 3.2.
  return std::make_shared<engine::NavMesh>(engine::BakeNavMesh(ground, 0.8f));
}

struct Walking {
  // Not explicit, so that tests can write just {&agent} for an agent at the default speed.
  Walking(DynamicAgent* agent, float speed = 4) : agent(agent), speed(speed) {}
  DynamicAgent* agent;
  float speed;
};

struct NavDataTest : testing::Test {
  TestWorld world;
  // Must stay below the world, which has to exist before this member is initialised.
  creatures::NavData& nav = world.Add("level").Add<creatures::NavData>();
  NavDataTest() { nav.SetMesh(Corner()); }

  DynamicAgent& Walker(CreatureAgentType type, Vector2 position) {
    // The placeable ends with this call, so tests ask the agent for its position from then on.
    FixedPosition placeable(position);
    return nav.RegisterCreatureAgent(placeable, type);
  }
  // The cast throws if NavData makes another kind of agent for the hero, which fails the test at
  // once.
  HeroAgent& Hero(Vector2 position) { return dynamic_cast<HeroAgent&>(Walker(CreatureAgentType::Hero, position)); }
  creatures::Agent& Goal(Vector2 position) {
    FixedPosition placeable(position);
    return nav.RegisterStaticAgent(placeable);
  }
  void Walk(std::initializer_list<Walking> walkers, double seconds) {
    for (int i = 0; i < seconds * 60; ++i) {
      world.Frames();
      for (const Walking& walker : walkers) walker.agent->Update(walker.speed);
    }
  }
};

}  // namespace

TEST_F(NavDataTest, AgentWalksAroundACornerAndStops) {
  for (CreatureAgentType type : {CreatureAgentType::Hero, CreatureAgentType::CommonMob}) {
    // The way around the inner corner is about 13.8 units, or 3.5 seconds at speed 4. The agent is
    // therefore still walking after 2 seconds and has arrived after 4.5.
    DynamicAgent& agent = Walker(type, {2, 2});
    creatures::Agent& door = Goal({10, 10});
    creatures::Agent* reached = nullptr;
    const auto connection = agent.onTargetReachedEvent.Connect([&](creatures::Agent* target) { reached = target; });
    agent.MoveTo(&door, 4);
    Walk({&agent}, 2);
    EXPECT_TRUE(agent.IsMoving());
    Walk({&agent}, 2.5);
    EXPECT_EQ(reached, &door);
    EXPECT_FALSE(agent.IsMoving());
    EXPECT_LT(engine::Distance(agent.LocalPosition(), {10, 10}), 0.5f);
    // Clears the start for the second type of agent.
    nav.ReleaseAgent(agent);
  }
}

TEST_F(NavDataTest, AgentFollowsAMovingTarget) {
  DynamicAgent& hunter = Walker(CreatureAgentType::CommonMob, {2, 2});
  DynamicAgent& hero = Walker(CreatureAgentType::Hero, {5, 2});
  hunter.MoveTo(&hero, 5);
  hero.MoveTo(&Goal({10, 10}), 2);
  // The hunter closes the gap of 3 units by about 3 units per second, so it catches up early and
  // then has to keep following, around the corner too.
  Walk({{&hunter, 5}, {&hero, 2}}, 4);
  EXPECT_LT(engine::Distance(hunter.LocalPosition(), hero.LocalPosition()), 1.6f);
}

TEST_F(NavDataTest, HeroStopsWhenTouchingTheTarget) {
  DynamicAgent& hero = Walker(CreatureAgentType::Hero, {2, 2});
  DynamicAgent& troll = Walker(CreatureAgentType::CommonMob, {6, 2});
  troll.radius = 0.9f;
  hero.MoveTo(&troll, 4);
  Walk({&hero}, 2);
  // The hero stops where the two radii meet, not at the troll's centre.
  EXPECT_NEAR(engine::Distance(hero.LocalPosition(), troll.LocalPosition()), 0.4f + 0.9f, 0.01f);
}

TEST_F(NavDataTest, StraightMovementEndsAtTheWall) {
  DynamicAgent& agent = Walker(CreatureAgentType::CommonMob, {3, 2});
  // The goal lies outside the mesh, and a straight walk doesn't look for a way around. It ends
  // near 4 - 0.8 = 3.2.
  agent.MoveStraightTo({3, 9}, 4);
  Walk({&agent}, 1);
  EXPECT_FALSE(agent.IsMoving());
  EXPECT_NEAR(agent.LocalPosition().y, 3.2f, 0.5f);
}

TEST_F(NavDataTest, HeroPassesTheDoorBeforeFollowingThePath) {
  HeroAgent& hero = Hero({2, 2});
  hero.MoveTo(&Goal({10, 10}), 4);
  // The glide overrides the path for a while: 0.25 seconds at speed 4 take the hero 1 unit along
  // the given direction, from y = 2 to 3, with x unchanged. Half a second later the hero must be
  // heading for the goal.
  hero.GlideThroughDoor({0, 1});
  Walk({&hero}, 0.25);
  EXPECT_NEAR(hero.LocalPosition().y, 3, 0.1f);
  EXPECT_NEAR(hero.LocalPosition().x, 2, 0.01f);
  Walk({&hero}, 0.5);
  EXPECT_GT(hero.LocalPosition().x, 3);
}

TEST_F(NavDataTest, HeroWalksAroundACornerThatIsBehindThemAfterADoor) {
  HeroAgent& hero = Hero({3, 2});
  hero.MoveTo(&Goal({10, 10}), 4);
  // Glides away from the goal, so the path made before has to be joined from a different place
  // without cutting across the corner.
  hero.GlideThroughDoor({-1, 0});
  Walk({&hero}, 1.5);
  EXPECT_TRUE(nav.Mesh().Contains(hero.localPosition3D)) << hero.LocalPosition().x << " " << hero.LocalPosition().y;
}

TEST_F(NavDataTest, DeadCreaturesAgentIsReleasedAfterADelay) {
  DynamicAgent& agent = Walker(CreatureAgentType::CommonMob, {3, 2});
  nav.ReleaseAgentDelayed(agent);
  // Otherwise the agent would vanish at once, and the count at 1.4 seconds would be 0.
  nav.ReleaseAgent(agent);  // has no effect any more
  Walk({}, 1.4);
  EXPECT_EQ(nav.AgentCount(), 1u);
  // The release comes between 1.4 and 1.6 seconds.
  Walk({}, 0.2);
  EXPECT_EQ(nav.AgentCount(), 0u);
  EXPECT_EQ(&Walker(CreatureAgentType::CommonMob, {3, 2}), &agent) << "the agent is reused";
}

TEST_F(NavDataTest, AgentStaysOnTheMeshWhenItsTargetDisappears) {
  DynamicAgent& hero = Walker(CreatureAgentType::Hero, {2, 2});
  DynamicAgent& troll = Walker(CreatureAgentType::CommonMob, {6, 2});
  hero.MoveTo(&troll, 4);
  // The delay runs out during the 3 seconds of walking, so the hero's target is released while the
  // hero is still being updated.
  nav.ReleaseAgentDelayed(troll);
  Walk({&hero}, 3);
  EXPECT_TRUE(nav.Mesh().Contains(hero.localPosition3D)) << hero.LocalPosition().x << " " << hero.LocalPosition().y;
}

TEST_F(NavDataTest, LeavingARoomReleasesAllAgentsButTheHeros) {
  Walker(CreatureAgentType::Hero, {2, 2});
  Walker(CreatureAgentType::Zerg, {4, 2});
  // This one is already waiting for its release, and leaving the room must not count it as still
  // present.
  nav.ReleaseAgentDelayed(Walker(CreatureAgentType::CommonMob, {6, 2}));
  nav.ReleaseAgents();
  EXPECT_EQ(nav.AgentCount(), 1u);
  // The hero's agent outlives the room and goes only through this separate call.
  nav.ReleaseHeroAgent();
  EXPECT_EQ(nav.AgentCount(), 0u);
}
