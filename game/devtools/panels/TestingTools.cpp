/*
 * Puts sliders on the game's speed and the camera's pose, and toggles for swiping and the
 * tutorial. The pose lives in the panel and is sent to the camera on each call of Show, then
 * replaced by a default one on closing.
 */
#include "game/devtools/panels/TestingTools.h"

#include <fmt/format.h>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/tutorial/Tutorial.h"
#include "game/world/RaycastHandler.h"

namespace devtools {

using engine::DeveloperGui;

static void ShowSwipe() {
  const auto hands = engine::World::Current().All<world::RaycastHandler>();
  if (hands.empty()) return;
  // The first handler's value stands for all of them; a change is written to each, so they agree
  // afterwards.
  bool swipe = hands.front()->Swipe;
  if (!DeveloperGui::Toggle("swipe", swipe)) return;
  for (world::RaycastHandler* hand : hands) hand->Swipe = swipe;
}

void TestingTools::Show() {
  float speed = engine::Time::Speed();
  if (DeveloperGui::Slider(fmt::format("time scale [{:.2f}]", speed), speed, 0, 5)) engine::Time::SetSpeed(speed);
  DeveloperGui::Slider(fmt::format("distance [{:.1f}]", pose.distance), pose.distance, 1, 30);
  DeveloperGui::Slider(fmt::format("angle [{:.1f}]", pose.angle), pose.angle, 1, 89);
  DeveloperGui::Slider(fmt::format("fov [{:.1f}]", pose.fov), pose.fov, 10, 120);
  DeveloperGui::Slider(fmt::format("offset [{:.1f}]", pose.offset), pose.offset, -10, 10);
  if (auto* camera = app::App::Game().Camera()) camera->SetPose(pose);

  ShowSwipe();
  bool isTaught = tutorial::Tutorial::IsWanted.Get();
  if (DeveloperGui::Toggle("tutorial from the next start on", isTaught)) tutorial::Tutorial::IsWanted.Set(isTaught);
}

void TestingTools::OnClosed() {
  if (!app::App::HasGame()) return;
  // Only the camera is reset. The panel's own pose keeps its values and applies again when the
  // panel is next shown.
  if (auto* camera = app::App::Game().Camera()) camera->SetPose({});
}

}  // namespace devtools
