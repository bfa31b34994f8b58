#include "game/devtools/panels/TestingTools.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Object.h"
#include "engine/scene/World.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/devtools/panels/ToolsEnabler.h"
#include "game/foundation/Preference.h"
#include "game/world/RaycastHandler.h"

namespace devtools {

namespace {

using engine::DeveloperGui;

// What only this panel sets.
const foundation::Preference<bool> tutorialMode{"tutorial", true};
const foundation::Preference<bool> corpseHiding{"corpse_hiding", true};
const foundation::Preference<bool> autorotation{"main_camera_autorotation", false};
const foundation::Preference<bool> swipes{"raycaster_swipe", true};

struct Choice {
  const char* label;
  const foundation::Preference<bool>& stored;
};
const Choice stored[] = {
    {"auto rotation", autorotation},
    {"swipe", swipes},
    {"corpse hiding", corpseHiding},
    {"tutorial", tutorialMode},
};

size_t PlaceOf(const foundation::Preference<bool>& preference) {
  const auto is = [&preference](const Choice& choice) { return &choice.stored == &preference; };
  return static_cast<size_t>(std::ranges::find_if(stored, is) - stored);
}

}  // namespace

void TestingTools::OnStart() {
  Listen(Owner().Need<ToolsEnabler>().Gui.OnShow, [this] { Show(); });
}

void TestingTools::OnUpdate() {
  if (engine::Input::WentDown(engine::Key::F2)) OnOff();
}

void TestingTools::OnOff() {
  isOpen = !isOpen;
  if (isOpen) return GetPrefs();
  if (auto* camera = app::App::Game().Camera()) camera->SetPose({});
}

void TestingTools::OnLateUpdate() {
  if (!isOpen) return;
  engine::Time::SetScale(timeScale);
  if (auto* camera = app::App::Game().Camera()) camera->SetPose(pose);
  for (auto* hand : engine::World::Current().All<world::RaycastHandler>()) hand->Swipe = choices[PlaceOf(swipes)];
}

void TestingTools::Show() {
  if (Owner().Need<ToolsEnabler>().BarButton("Camera", isOpen)) OnOff();
  if (!isOpen) return;
  const DeveloperGui::Window window("Camera", {0, 56});
  if (!window) return;
  DeveloperGui::Slider(fmt::format("time scale [{:.2f}]", timeScale), timeScale, 0, 5);
  DeveloperGui::Slider(fmt::format("distance [{:.1f}]", pose.distance), pose.distance, 1, 30);
  DeveloperGui::Slider(fmt::format("angle [{:.1f}]", pose.angle), pose.angle, 1, 89);
  DeveloperGui::Slider(fmt::format("fov [{:.1f}]", pose.fov), pose.fov, 10, 120);
  DeveloperGui::Slider(fmt::format("offset [{:.1f}]", pose.offset), pose.offset, -10, 10);
  for (size_t i = 0; i < choices.size(); ++i) DeveloperGui::Toggle(stored[i].label, choices[i]);
  if (DeveloperGui::Button("save")) SetPrefs();
}

void TestingTools::SetPrefs() const {
  for (size_t i = 0; i < choices.size(); ++i) stored[i].stored.Set(choices[i]);
  foundation::SavePreferences();
}

void TestingTools::GetPrefs() {
  static_assert(std::size(stored) == std::tuple_size_v<decltype(choices)>);
  for (size_t i = 0; i < choices.size(); ++i) choices[i] = stored[i].stored.Get();
}

}  // namespace devtools
