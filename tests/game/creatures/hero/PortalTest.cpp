#include "game/creatures/hero/Portal.h"

#include <gtest/gtest.h>

#include "engine/scene/Instantiate.h"
#include "game/app/Game.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/world/rooms/Room.h"
#include "game/world/rooms/RoomTemplate.h"
#include "tests/support/TestRooms.h"
#include "tests/support/TestSession.h"
#include "tests/support/TestWorld.h"

TEST(PortalTest, PortalTakesTheHeroToTheBossAndDisappears) {
  TestWorld world;
  app::Game& game = world.Add().Add<app::Game>();
  StartTestSession(game);
  creatures::HeroBody& hero = world.Add("Hero").Add<creatures::HeroBody>();
  game.services.AddUnowned(hero);
  engine::Scene templates("Templates");
  world::Room& roomTemplate =
      world::MakeRoomTemplate(templates, RoomFromText("room_boss", {"####", "#00#", "#00#", "####"}), {});
  world::Room& room = engine::Instantiate(roomTemplate.Owner()).Need<world::Room>();
  room.Place(room.File().rotations[0], {0, -100}, 0);

  const engine::Ref<creatures::Portal> portal = world.Add("Portal").Add<creatures::Portal>();
  portal->Init(room);
  world.Seconds(1.4);
  EXPECT_EQ(hero.CurrentRoom(), nullptr);
  world.Seconds(0.3);
  EXPECT_EQ(hero.CurrentRoom(), &room);
  EXPECT_EQ(hero.Position(), (engine::Vector3{0, 0, -100}));
  EXPECT_TRUE(portal);
  world.Seconds(0.5);
  EXPECT_FALSE(portal);
}
