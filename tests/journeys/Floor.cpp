/*
 * Walks the hero along a floor of each listed kind and takes one picture at the start and one
 * after a minute. The kind is the test's parameter, which selects the floor and names the
 * pictures.
 */
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/Player.h"
#include "game/world/Room.h"
#include "tests/journeys/support/Journey.h"

namespace {

using config::LevelClass;

// Leads the hero along a floor of each kind.
struct Floor : Journey, testing::WithParamInterface<LevelClass> {
  Floor() : Journey({.floor = GetParam()}) {}
};

std::string NameOf(const testing::TestParamInfo<LevelClass>& info) {
  return std::string(engine::NameOf(info.param));
}

}  // namespace

TEST_P(Floor, IsSeenAtTheStartAndFarAlong) {
  const std::string name = "floor_" + engine::Lowered(engine::NameOf(GetParam()));
  WaitForState("GameState", 10);
  Play(2);
  TakePicture(name);

  int rooms = 0;
  // Counts changes and not distinct rooms, so going back into a room would count too.
  const auto counting = app::App::Game().Player()->RoomChanged.Connect([&](world::Room*, world::Room*) { ++rooms; });
  // The key stays down until it is released below, which keeps the hero walking for the whole
  // minute.
  engine::Input::AddKey(engine::Key::W, true);
  Play(60);
  engine::Input::AddKey(engine::Key::W, false);
  Play(1);
  EXPECT_GE(rooms, 5);
  TakePicture(name + "_far");
}

INSTANTIATE_TEST_SUITE_P(, Floor,
                         testing::Values(LevelClass::Mineshaft, LevelClass::Catacomb, LevelClass::Sewers,
                                         LevelClass::IceCave),
                         NameOf);
