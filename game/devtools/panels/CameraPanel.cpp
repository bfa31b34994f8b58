/*
 * Offers sliders and toggles for the camera, the game's speed, swiping and the tutorial, and draws
 * the creatures' paths as debug lines. Show edits the stored pose and hands it to the camera
 * whenever it runs, while OnLateUpdate draws on its own from the showsPaths flag. Objects of the
 * session are looked up anew each time, since there may be none.
 */
#include "game/devtools/panels/CameraPanel.h"

#include <fmt/format.h>

#include "engine/core/Time.h"
#include "engine/render/drawing/DebugLines.h"
#include "engine/scene/World.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"
#include "game/run/DungeonInput.h"
#include "game/tutorial/Tutorial.h"
#include "game/world/rooms/Room.h"

namespace devtools {

using engine::DebugLines;
using engine::DeveloperGui;

// A toggle for turning the camera by dragging.
static void ShowSwipe() {
  const auto handlers = engine::World::Current().All<run::DungeonInput>();
  if (handlers.empty()) return;
  bool swipe = handlers.front()->swipe;
  if (!DeveloperGui::Toggle("swipe", swipe)) return;
  // The first handler supplies the state shown; a change goes to all of them, which keeps them
  // equal.
  for (run::DungeonInput* handler : handlers) handler->swipe = swipe;
}

// Draws a line to the next waypoint, a post there, and a line on to the target.
static void DrawPath(const world::Room& room, creatures::BaseCreature& creature, engine::Colour colour) {
  const creatures::DynamicAgent* agent = creature.Movement().AttachedAgent();
  if (!agent || !agent->IsMoving()) return;
  // Waypoints are in the room's coordinates, whereas the lines are drawn in world space.
  const engine::Vector3 corner = room.LocalToWorld(foundation::To2(agent->NextWaypoint()));
  DebugLines::Line(creature.Position(), corner, colour);
  DebugLines::Line(corner, corner + engine::up * 3, colour);
  if (agent->Target()) DebugLines::Line(corner, room.LocalToWorld(agent->Target()->LocalPosition()), colour);
}

void CameraPanel::OnLateUpdate() {
  auto* hero = showsPaths ? app::FindInSession<creatures::HeroBody>() : nullptr;
  if (!hero || !hero->CurrentRoom()) return;
  const world::Room& room = *hero->CurrentRoom();
  DrawPath(room, *hero, engine::colours::green);
  for (creatures::BaseMonster* monster : creatures::MonstersIn(room).All())
    DrawPath(room, *monster, engine::colours::red);
}

void CameraPanel::Show() {
  float speed = engine::Time::Speed();
  // The slider works on a copy that is written back on a change alone, so a speed set elsewhere
  // isn't overwritten.
  if (DeveloperGui::Slider(fmt::format("time scale [{:.2f}]", speed), speed, 0, 5)) engine::Time::SetSpeed(speed);
  DeveloperGui::Slider(fmt::format("distance [{:.1f}]", pose.distance), pose.distance, 1, 30);
  DeveloperGui::Slider(fmt::format("angle [{:.1f}]", pose.angle), pose.angle, 1, 89);
  DeveloperGui::Slider(fmt::format("fov [{:.1f}]", pose.fov), pose.fov, 10, 120);
  DeveloperGui::Slider(fmt::format("offset [{:.1f}]", pose.offset), pose.offset, -10, 10);
  if (auto* camera = app::FindInSession<presentation::CameraControl>()) camera->SetPose(pose);

  ShowSwipe();
  DeveloperGui::Toggle("show paths", showsPaths);
  bool isEnabled = tutorial::Tutorial::isEnabled.Get();
  if (DeveloperGui::Toggle("tutorial after the next start", isEnabled)) tutorial::Tutorial::isEnabled.Set(isEnabled);
}

void CameraPanel::OnClosed() {
  if (!app::App::HasGame()) return;
  // Resets the camera but not the stored pose, so the next Show applies the earlier settings
  // again.
  if (auto* camera = app::FindInSession<presentation::CameraControl>()) camera->SetPose({});
}

}  // namespace devtools
