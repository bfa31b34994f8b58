/*
 * Measures the frame rate and draws the developer bar, to which panels add their buttons through
 * BarButton. The measurement goes on while the bar is hidden, since only the drawing checks
 * isActive. In each frame ShowState has to run before the first BarButton, because it resets the
 * button count.
 */
#include "game/devtools/panels/PanelBar.h"

#include <fmt/format.h>

#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/input/Input.h"
#include "game/account/SaveSync.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/foundation/Texts.h"

namespace devtools {

using engine::DeveloperGui;

namespace {

constexpr const char* bar = "Developer";

engine::Colour ColourOf(float frameRate) {
  // The limits lie slightly below 30 and 20, so a measured 29.95 is still green.
  if (frameRate >= 29.9f) return engine::colours::green;
  return frameRate >= 19.9f ? engine::colours::yellow : engine::colours::red;
}

std::string ServerName() {
  const auto* network = app::App::Services().Find<online::NetworkClient>();
  return network && network->IsRemote() ? network->server->Address() : "built-in";
}

std::string UserId() {
  const auto* saveSync = app::App::Services().Find<account::SaveSync>();
  const auto player = saveSync ? saveSync->Player() : std::nullopt;
  return player ? player->id : "";
}

}  // namespace

void PanelBar::OnCreate() {
  Listen(gui.onShow, [this] {
    MeasureFrames();
    ShowState();
  });
}

void PanelBar::OnUpdate() {
  if (engine::Input::WentDown(engine::Key::F1)) Enable();
}

// Counts the frames that are drawn. The world always has 60 a second, even if the display can't keep up.
void PanelBar::MeasureFrames() {
  ++frames;
  const double elapsed = engine::Time::RealNow() - measured;
  if (elapsed < 1) return;
  // For example, 45 frames in 1.5 seconds give 30. Dividing by the real elapsed time keeps the
  // rate right when a measurement takes longer than a second.
  frameRate = static_cast<float>(std::exchange(frames, 0) / elapsed);
  measured = engine::Time::RealNow();
}

void PanelBar::ShowState() {
  buttons = 0;
  if (!isActive) return;
  const DeveloperGui::Window window(bar, {0, 0});
  DeveloperGui::Text(foundation::NumericString(frameRate, 1, 1), ColourOf(frameRate));
  DeveloperGui::SameLine();
  DeveloperGui::Text(fmt::format("[build-{}] world seed: {}  Server: {}  user_id: {}", engine::GameVersion(),
                                 app::App::HasGame() ? app::App::Game().WorldSeed() : 0, ServerName(), UserId()));
}

bool PanelBar::BarButton(const char* title, bool isOpen) {
  if (!isActive) return false;
  // The same title as in ShowState, so the buttons join that window. The first one starts a new
  // row and later ones follow beside it.
  const DeveloperGui::Window window(bar, {0, 0});
  if (buttons++ > 0) DeveloperGui::SameLine();
  return DeveloperGui::Button(title, isOpen);
}

}  // namespace devtools
