/*
 * Holds the W key to walk the hero through a dungeon without monsters, once for each theme, and
 * checks that rooms change, that the hero can walk back from a door and that a drag turns the
 * camera. A second fixture puts the plains into a custom dungeon and counts rewarded kills until
 * more than one pack must have been fought.
 */
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/DungeonThemes.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/presentation/camera/CameraControl.h"
#include "tests/journeys/support/Journey.h"

namespace {

using config::Theme;
using engine::Input;
using engine::Key;

// Walks through an empty dungeon of each theme.
struct Themes : Journey, testing::WithParamInterface<Theme> {
  Themes() : Journey({.emptyDungeon = GetParam()}) {}

  // The key stays down while the game plays on. The last 0.1 seconds let the game notice the
  // release before the next step.
  void Hold(Key key, double seconds) {
    Input::AddKey(key, true);
    Play(seconds);
    Input::AddKey(key, false);
    Play(0.1);
  }
};

std::string NameOf(const testing::TestParamInfo<Theme>& info) {
  return std::string(engine::NameOf(info.param));
}

}  // namespace

TEST_P(Themes, HeroWalksThroughFiveRoomsAndTheCameraTurns) {
  const std::string name = "theme_" + engine::Lowered(engine::NameOf(GetParam()));
  WaitForState("GameState", 10);
  Play(2);
  TakeScreenshot(name);

  int rooms = 0;
  const auto connection = Fighter().roomChanged.Connect([&](world::Room*, world::Room*) { ++rooms; });
  Hold(Key::W, 60);
  EXPECT_GE(rooms, 5);

  // On to the next door. In the plains, it is a bridge.
  const int passed = rooms;
  while (rooms == passed) Hold(Key::W, 0.1);
  TakeScreenshot(name + "_door");

  // Taken where the hero has just entered another room, so one second of walking back must lead
  // more than 2 units away.
  const engine::Vector3 farthest = Fighter().Position();
  Hold(Key::S, 1);
  EXPECT_GT(engine::Distance(Fighter().Position(), farthest), 2);

  const engine::Object& camera = app::Session<presentation::CameraControl>().Owner();
  const float before = engine::Yaw(camera.Forward());
  Drag({1000, 300}, {940, 150});
  EXPECT_GT(std::abs(engine::DeltaAngle(before, engine::Yaw(camera.Forward()))), 15);
  TakeScreenshot(name + "_far");
}

INSTANTIATE_TEST_SUITE_P(, Themes, testing::ValuesIn(config::dungeonThemes), NameOf);

namespace {

struct ThemesWithMonsters : Journey {
  ThemesWithMonsters() { CustomDungeon().theme = Theme::Plains; }
};

}  // namespace

TEST_F(ThemesWithMonsters, SeveralPacksAreFoughtInThePlains) {
  EnterLocation();
  // One pack can account for seven kills at most, so the eighth must come from another.
  int kills = 0;
  const auto connection = app::App::Game().onKillRewarded.Connect([&] { ++kills; });
  PlayUntil("fight with a second pack", 90, [&] { return kills >= 8; });  // a pack has up to seven monsters
  TakeScreenshot("theme_plains_fight");
}
