#include "game/ui/windows/Window.h"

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
  MarkOld();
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
  if (HasCross()) Close();
}

std::string_view Window::WindowName() const {
  return Owner().Name();
}

bool Window::HasCross() const {
  const engine::Object* cross = Owner().Find("Content/Close");
  return cross && cross->ActiveSelf();
}

void CloseButton::OnPointerClick(const engine::PointerEvent&) {
  Owner().GetAbove<Window>()->Leave();
}

void CloseOutside::OnUpdate() {
  if (!engine::Input::PointerWentDown()) return;
  if (app::App::Service<app::Gates>().IsOpen(app::Gate::IsScreenDark)) return;
  Window& window = Owner().Need<Window>();
  const engine::Ref<engine::Object> pressed = engine::Interface::Current().Pointer().under;
  const bool isOutside = !pressed || !pressed->IsWithin(Owner());
  const bool isShown = Owner().Need<engine::Popup>().State() == engine::PopupState::Shown;
  if (isOutside && isShown && Owner().GetAbove<GuiManager>()->Top() == &window) window.Leave();
}

}  // namespace ui
