/*
 * Sets up a small session with a saved account, a hero and a boss room, then runs a portal on the
 * simulated clock. The game services and the save must exist before the portal is initialised,
 * since the jump touches the hero's room and the scroll count. The checks then sample three
 * moments: the jump falls between 1.4 and 1.7 seconds, and the portal is gone by 2.2.
 */
#include "game/creatures/hero/Portal.h"

#include <gtest/gtest.h>

#include "engine/data/Settings.h"
#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/account/SavedGame.h"
#include "game/world/rooms/Room.h"
#include "game/world/rooms/RoomTemplate.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"
#include "tests/support/TestRooms.h"
#include "tests/support/TestSession.h"
#include "tests/support/TestWorld.h"

TEST(PortalTest, PortalTakesTheHeroToTheBossAndDisappears) {
  TestWorld world;
  app::Game& game = world.Add().Add<app::Game>();
  StartTestSession(game);
  creatures::HeroBody& hero = world.Add("Hero").Add<creatures::HeroBody>();
  game.services.AddUnowned(hero);
  TestContext context{GameTables()};
  const TempFolder folder;
  engine::Settings settings(folder.path);
  auto& savedGame = app::App::Services().Make<model::SavedGame>(GameTables(), context, context.random,
                                                                context.analytics, engine::Files(folder.path));
  savedGame.ParseSave();  // there is none, so this creates a new account
  savedGame.Account().AddHero("dwarf_male", "Tester", {});
  savedGame.Account().SelectHero("dwarf_male");
  // Starts above zero, so that the later check for 0 proves that the jump used the scrolls up.
  savedGame.Hero().SetScrolls(11);
  engine::Scene templates("Templates");
  world::Room& roomTemplate =
      world::MakeRoomTemplate(templates, RoomFromText("room_boss", {"####", "#00#", "#00#", "####"}), {});
  world::Room& room = engine::Instantiate(roomTemplate.Owner()).Need<world::Room>();
  // Puts the room 100 units away from the origin, which is why the hero's expected position is {0,
  // 0, -100}.
  room.Place(room.File().rotations[0], {0, -100}, 0);

  // The portal destroys itself during the test, and this reference then converts to false.
  const engine::Ref<creatures::Portal> portal = world.Add("Portal").Add<creatures::Portal>();
  portal->Init(room);
  world.Seconds(1.4);
  EXPECT_EQ(hero.CurrentRoom(), nullptr);
  world.Seconds(0.3);
  EXPECT_EQ(hero.CurrentRoom(), &room);
  EXPECT_EQ(savedGame.Hero().Scrolls(), 0);
  EXPECT_EQ(hero.Position(), (engine::Vector3{0, 0, -100}));
  EXPECT_TRUE(portal);
  world.Seconds(0.5);
  EXPECT_FALSE(portal);
}
