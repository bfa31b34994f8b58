#include "game/ui/windows/GuiManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Popup.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/assets/Templates.h"
#include "game/loading/LoadingQueue.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/ui/windows/MessageWindow.h"
#include "game/ui/windows/Toast.h"

namespace ui {

void GuiManager::OnCreate() {
  Listen(engine::Interface::Current().onDisabledPressed, [this](const std::string& why) { Notify(why, "info"); });
}

void GuiManager::OnUpdate() {
  if (engine::Input::ConsumeEscape()) HandleEscape();
  if (engine::Input::PointerWentDown()) HandlePress();
  UpdatePause();
}

// Each window has a shade that darkens everything behind it. But a stack of windows must not darken the background more
// than a single one does. So each shade only adds what is missing from those above it.
//
// For example, shades let 40 % of the light through. If the topmost one has faded in completely, those below add
// nothing. While it is still fading in and lets 80 % through, the next one has to let half of that through.
void GuiManager::OnLateUpdate() {
  shaded.clear();
  for (const auto& child : Owner().Children()) {
    const engine::Object* shade = child->Active() ? child->Find("Shade") : nullptr;
    if (shade && shade->Active()) shaded.push_back(child.get());
  }
  std::ranges::sort(shaded, std::ranges::greater(),
                    [](const engine::Object* window) { return window->Need<engine::Canvas>().Order(); });

  float light = 1;  // the share that the shades so far let through
  for (const engine::Object* window : shaded) {
    const engine::Object& shade = window->Child("Shade");
    const float fullAlpha = shade.Need<engine::Panel>().Tint().a;
    const float wantedLight = 1 - fullAlpha;
    const float alpha = std::max(0.0f, 1 - wantedLight / light);
    shade.Need<engine::Group>().SetAlpha(alpha / fullAlpha);  // is multiplied by `fullAlpha` when it is drawn

    const float visibility = window->Need<engine::Popup>().Visibility();  // below 1 while the window fades in or out
    light *= 1 - alpha * visibility;
  }
  worldLight = light;
}

// Otherwise the next session would start paused.
void GuiManager::OnDisable() {
  SetPaused(false);
}

void GuiManager::UpdatePause() {
  // Without a display, frames go on while the player is away.
  const bool isPlayerAway = engine::Application::IsPaused();
  SetPaused(isPlayerAway || IsLessonInCharge() || std::ranges::any_of(opened, &Window::PausesGame));
}

void GuiManager::SetPaused(bool value) {
  if (!app::App::HasGame() || std::exchange(isPausing, value) == value) return;
  if (value)
    app::App::Game().PauseIngame();
  else
    app::App::Game().UnpauseIngame();
  app::App::Service<presentation::SoundHandler>().MuteLoops(value);
}

// Windows

Window& GuiManager::Create(std::string_view name) {
  const auto path = fmt::format("Prefabs/UI/Screens/{}", name);
  const engine::Object& windowTemplate = app::App::Service<assets::Templates>().Load(path);
  const auto prepare = [name](engine::Object& copy) {
    copy.SetName(std::string(name));
    copy.SetActive(false);
  };
  engine::Object& copy = engine::Instantiate(windowTemplate, &Owner(), prepare);
  // The close button comes from the base template. Without this, the window's own contents could cover it.
  if (engine::Object* closeButton = copy.Find("Content/Close"))
    closeButton->SetSiblingIndex(closeButton->Parent()->ChildCount() - 1);
  return copy.Need<Window>();
}

void GuiManager::Open(Window& window) {
  const bool isNew = std::erase(opened, &window) == 0;
  opened.push_back(&window);
  SortWindows();
  window.Owner().Need<engine::Popup>().Show();
  UpdatePause();
  if (isNew) onWindow.RaiseSafely(window.WindowName(), true);
}

// Sorts the stack by `LowestOrder`, which is higher for messages than for screens. So if a screen opens while a message
// is shown, the message stays on top. Among windows of the same kind, the last one opened is on top.
void GuiManager::SortWindows() {
  std::ranges::stable_sort(opened, {}, &Window::LowestOrder);
  int position = 0;
  for (const Window* window : opened) {
    window->Owner().Need<engine::Canvas>().SetOrder(window->LowestOrder() + position);
    ++position;
  }
}

void GuiManager::Close(Window& window) {
  window.Owner().Need<engine::Popup>().Hide();
  const bool wasOpen = std::erase(opened, &window) > 0;
  if (!wasOpen) return;
  if (Top()) Top()->Owner().Need<engine::Popup>().Show();  // back at the front
  onWindow.RaiseSafely(window.WindowName(), false);
  window.OnClosed();
}

void GuiManager::CloseAll() {
  while (Window* window = Top()) Close(*window);
}

void GuiManager::CloseAbove(const Window& window) {
  while (Top() && Top() != &window) Close(*Top());
}

Window* GuiManager::Top() const {
  return opened.empty() ? nullptr : opened.back();
}

bool GuiManager::IsLessonInCharge() const {
  return app::App::Service<app::Gates>().Applies(app::LessonRule::ScreenIsDark);
}

void GuiManager::HandleEscape() {
  if (loading::LoadingQueue::Instance().IsLoading() || IsLessonInCharge()) return;
  if (Window* window = Top())
    window->Leave();
  else
    leaveRun();
}

void GuiManager::HandlePress() {
  auto* sideWindow = Top() ? Top()->Owner().Get<CloseOutside>() : nullptr;
  if (sideWindow && !IsLessonInCharge()) sideWindow->HandlePress();
}

void GuiManager::Notify(const std::string& text, std::string_view icon) {
  Owner().GetInSubtree<Toast>()->Show(engine::Translate(text), icon, !Top());
}

void GuiManager::HideToast() {
  Owner().GetInSubtree<Toast>()->Hide();
}

void GuiManager::ShowNotice(std::string text, std::string title) {
  ShowPopup<MessageWindow>(Message{
      .title = std::move(title), .description = std::move(text), .confirmButtonText = "ok", .onConfirm = [] {}});
}

void GuiManager::ShowScreenFrame() {
  Owner().Child("ScreenFrame").SetActive(true);
}
void GuiManager::HideScreenFrame() {
  Owner().Child("ScreenFrame").SetActive(false);
}

}  // namespace ui
