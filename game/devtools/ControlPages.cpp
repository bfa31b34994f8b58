/*
 * Shows the control templates one page at a time, in a popup that opens over a paused location.
 * `Turn` only picks the page and invalidates the window, while `Refresh` lists the templates and
 * builds the page.
 */
#include "game/devtools/ControlPages.h"

#include "engine/input/Input.h"
#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"

namespace devtools {

void ControlPages::Describe(engine::Description<ControlPages>& d) {
  FIELDS(content);
  FUNCTIONS(Next);
}

void ControlPages::OnUpdate() {
  if (engine::Input::WentDown(engine::Key::Right)) Turn(1);
  if (engine::Input::WentDown(engine::Key::Left)) Turn(-1);
}

void ControlPages::Turn(int pages) {
  const int count = static_cast<int>(names.size());
  // Adding `count` keeps the sum from going below zero: with 5 pages, one step back from page 0
  // gives (0 - 1 + 5) % 5 = 4. `Refresh` must have filled `names` before, because `count` is the
  // divisor.
  page = static_cast<size_t>((static_cast<int>(page) + pages + count) % count);
  Invalidate();
}

void ControlPages::Refresh() {
  auto& templates = app::App::Service<assets::Templates>();
  names = templates.TemplatesIn("Prefabs/UI/Controls/");
  content->DestroyChildren();
  // `at` throws if the folder has no template for this page.
  engine::Instantiate(templates.Load(names.at(page)), content.Get());
}

void ControlPagesOpener::OnCreate() {
  engine::World::Current().MakePersistent(Owner());
}

void ControlPagesOpener::OnUpdate() {
  if (!app::App::HasGame() || !app::App::Game().isInLocation) return;
  app::Game& game = app::App::Game();
  app::Session<ui::RunScreens>().HideHud();
  app::Session<ui::GuiManager>().ShowPopup<ControlPages>();
  game.PauseIngame();
  // The opener is done. Otherwise it would show another popup in the next frame.
  SetEnabled(false);
}

void ForcedPointerState::Describe(engine::Description<ForcedPointerState>& d) {
  FIELDS(pressed);
}

void ForcedPointerState::OnEnable() {
  auto& control = Owner().Need<engine::Pressable>();
  if (pressed)
    control.OnPointerDown({});
  else
    control.OnPointerEnter({});
}

}  // namespace devtools
