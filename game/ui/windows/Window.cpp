#include "game/ui/windows/Window.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Popup.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void Window::OnLateUpdate() {
  if (IsOpen()) View::OnLateUpdate();
}

void Window::Open() {
  Invalidate();
  Gui().Open(*this);
}

void Window::Close() {
  Gui().Close(*this);
}

bool Window::IsOpen() const {
  const engine::PopupState state = Owner().Need<engine::Popup>().State();
  return state == engine::PopupState::Showing || state == engine::PopupState::Shown;
}

void Window::Leave() {
  if (HasCloseButton()) Close();
}

std::string_view Window::WindowName() const {
  return Owner().Name();
}

bool Window::HasCloseButton() const {
  const engine::Object* button = Owner().Find("Content/Close");
  return button && button->ActiveSelf();
}

void CloseButton::OnPointerClick(const engine::PointerEvent&) {
  Owner().GetInAncestors<Window>()->Leave();
}

void CloseOutside::OnUpdate() {
  Window& window = Owner().Need<Window>();
  const double now = engine::Time::RealNow();
  const bool isOnTop = Owner().GetInAncestors<GuiManager>()->Top() == &window;
  if (!isOnTop) lastCovered = now;
  // The pointer's position was checked at the start of this frame. While the window was still appearing, that found
  // nothing, not even the window itself.
  const bool isShown = Owner().Need<engine::Popup>().State() == engine::PopupState::Shown;
  const bool wasAppearing = !std::exchange(wasShown, isShown);
  if (!engine::Input::PointerWentDown() || wasAppearing) return;

  // If players double-click a button that closes the window above, the second click mustn't close this one, too.
  constexpr double longestDoubleClick = 0.3;  // seconds
  if (now - lastCovered < longestDoubleClick) return;
  if (app::App::Service<app::Gates>().IsOpen(app::Gate::IsScreenDark)) return;
  const engine::Ref<engine::Object> pressed = engine::Interface::Current().Pointer().under;
  const bool isOutside = !pressed || !pressed->IsWithin(Owner());
  if (isOutside && isShown) window.Leave();
}

}  // namespace ui
