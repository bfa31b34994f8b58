/*
 * Drives the game for the tests: it plays frames until a time or a state is reached, and presses
 * objects on the screen by sending pointer input to their middle.
 */
#include "tests/journeys/support/Journey.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/StuffStorage.h"
#include "game/foundation/StateMachine.h"

namespace {

std::string CurrentState() {
  return app::App::HasFSM() ? app::App::FSM().StateName() : "no state";
}

// The slashes make whole names match: "Buttons/Buy" finds "Shop/Buttons/Buy" but not
// "Shop/OldButtons/Buy". The first active match wins.
engine::Object* FindShown(const std::string& path) {
  for (engine::Element* element : engine::World::Current().All<engine::Element>()) {
    engine::Object& object = element->Owner();
    if (object.Active() && ("/" + object.Path()).ends_with("/" + path)) return &object;
  }
  return nullptr;
}

engine::Vector2 MiddleOf(const engine::Object& object) {
  const auto corners = object.Need<engine::Element>().Corners();
  const engine::Vector3 middle = (corners[0] + corners[2]) / 2;
  return {middle.x, middle.y};
}

}  // namespace

config::DungeonLocation& Journey::OwnDungeon() {
  if (own) return *own;
  while (!app::App::HasGame()) game.Frame();
  // A separate object, so that tests don't edit the entry in the tables. It is kept, and later
  // calls return it with the changes made so far.
  own = std::make_shared<config::DungeonLocation>(app::App::Service<config::StuffStorage>().Dungeons.At(0));
  app::App::Game().CustomLocation = own;
  return *own;
}

void Journey::Play(double seconds) {
  // The small margin absorbs rounding: six frames of 1/60 s may add up to slightly less than 0.1,
  // and a seventh would be played.
  const double end = engine::Time::RealNow() + seconds - 1e-6;
  while (engine::Time::RealNow() < end) game.Frame();
}

void Journey::WaitForState(const std::string& state, double seconds) {
  const double end = engine::Time::RealNow() + seconds;
  while (CurrentState() != state && engine::Time::RealNow() < end) game.Frame();
  // A failed assertion only leaves this method; the calling test goes on.
  ASSERT_EQ(CurrentState(), state) << "after " << seconds << " s";
}

void Journey::Tap(const std::string& path) {
  engine::Object* object = FindShown(path);
  ASSERT_TRUE(object) << "Nothing is shown at " << path;
  const engine::Vector2 point = MiddleOf(*object);
  const auto under = engine::Interface::Current().Under(point);
  // The topmost object may also be a part of the wanted one, such as the label on a button.
  ASSERT_TRUE(!under.empty() && under.front()->IsWithin(*object))
      << (under.empty() ? "nothing" : under.front()->Path()) << " takes the press meant for " << path;

  engine::Input::AddPointer(point);
  engine::Input::AddPress(true);
  // Press and release need a frame each, or the game would get both at once.
  game.Frame();
  engine::Input::AddPress(false);
  game.Frame();
}

void Journey::TakePicture(const std::string& name) {
  const auto gallery = engine::BuiltContentFolder().parent_path() / "gallery";
  std::filesystem::create_directories(gallery);
  game.SavePicture(gallery / (name + ".png"));
}
