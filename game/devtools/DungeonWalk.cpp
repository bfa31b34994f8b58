#include "game/devtools/DungeonWalk.h"

#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/navigation/NavData.h"
#include "game/foundation/geometry/Ground.h"
#include "game/run/Run.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/rooms/ExitDoor.h"
#include "game/world/rooms/Room.h"

namespace devtools {

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float speed = 4.2f;               // units per second
constexpr float turnSpeed = 540;            // degrees per second
constexpr float beyondDoor = 1.5f;          // far enough to be in the next room
constexpr double secondsBeforePicture = 2;  // long enough to place the furniture and fill the air with dust

}  // namespace

// Chests and the like appear with fixed chances, regardless of the tables.
void DungeonWalk::AddTo(app::Game& game, config::Theme theme) {
  auto location = std::make_shared<config::Location>();
  location->theme = theme;
  location->interactives = {{config::InteractiveType::Chest, 0.5f},
                            {config::InteractiveType::Bowl, 0.3f},
                            {config::InteractiveType::Obelisk, 0.2f},
                            {config::InteractiveType::BonusEntrance, 0.2f}};
  game.nextLocation = location;
  game.Owner().Add<DungeonWalk>();
}

void DungeonWalk::OnUpdate() {
  if (!app::App::Game().isInLocation) return;
  if (!hero) Begin();
  const bool quitsAfterPicture = app::App::StartOptions().quitAfterPicture;  // `--picture` saves the last frame
  if (quitsAfterPicture && engine::Time::Now() > startTime + secondsBeforePicture) engine::Application::Quit();

  const float distance = speed * engine::Time::Delta();
  if (engine::Input::Held(engine::Key::W))
    GoForward(distance);
  else if (engine::Input::Held(engine::Key::S))
    GoBack(distance);
}

void DungeonWalk::Begin() {
  hero = app::Session<creatures::HeroBody>();
  hero->SetEnabled(false);
  app::Session<ui::RunScreens>().HideHud();
  startTime = engine::Time::Now();
}

// Finds the path to the exit of the current room and through it.
void DungeonWalk::FindPath() {
  world::ExitDoor* exit = app::Session<run::Run>().DoorAhead();
  if (!exit) return;
  const world::Room& room = *hero->CurrentRoom();
  std::vector<Vector3> corners;
  creatures::NavData::Instance()->Mesh().FindPath(foundation::To3(hero->LocalPosition()),
                                                  foundation::To3(exit->LocalPosition()), corners);

  // This path ends a step in front of the door. From there, it goes straight on into the next room.
  const Vector2 behindDoor = exit->Position2D() + exit->Outwards() * beyondDoor;
  ahead = {behindDoor};
  for (auto corner = corners.rbegin(); corner != corners.rend(); ++corner)
    ahead.push_back(foundation::To2(room.LocalToWorld(foundation::To2(*corner))));
}

void DungeonWalk::GoForward(float distance) {
  if (ahead.empty()) FindPath();
  while (!ahead.empty()) {
    distance = GoTowards(ahead.back(), distance);
    if (distance <= 0) return;
    behind.push_back(ahead.back());
    ahead.pop_back();
  }
  ForgetRemovedRooms();
}

void DungeonWalk::ForgetRemovedRooms() {
  std::erase_if(behind,
                [](Vector2 corner) { return !app::Session<world::PlacedRooms>().GetRoom(foundation::To3(corner)); });
}

void DungeonWalk::GoBack(float distance) {
  ahead.clear();
  ForgetRemovedRooms();
  while (!behind.empty()) {
    distance = GoTowards(behind.back(), distance);
    if (distance <= 0) return;
    behind.pop_back();
  }
}

float DungeonWalk::GoTowards(Vector2 point, float distance) {
  const Vector2 position = hero->Position2D();
  const Vector2 next = engine::MoveTowards(position, point, distance);
  hero->Owner().SetPosition(foundation::To3(next));
  hero->FindCurrentRoom();
  // Now that the room is known, it says how high the ground is.
  hero->Owner().SetPosition(hero->CurrentRoom()->LocalToWorld(hero->LocalPosition()));

  if (next != position) {
    const auto facing = engine::Rotation::Look(foundation::To3(next - position));
    hero->Owner().SetRotation(
        engine::RotateTowards(hero->Owner().Rotation(), facing, turnSpeed * engine::Time::Delta()));
  }
  return next == point ? distance - engine::Distance(position, next) : 0;
}

}  // namespace devtools
