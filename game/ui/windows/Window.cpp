/*
 * Opens and closes windows through the GuiManager and holds back their refresh unless they are
 * open. Open also remembers the pointer, which PlaceButtonsAwayFromPointer needs later.
 * CloseButton and CloseOutside both end in the virtual Leave, so an override of it covers both
 * ways out.
 */
#include "game/ui/windows/Window.h"

#include "engine/ui/Element.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Popup.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void Window::OnLateUpdate() {
  if (IsOpen()) View::OnLateUpdate();
}

void Window::Open() {
  pointerWhenOpened = engine::Interface::Current().Pointer().position;
  // A window that is already open may be opened again with other contents, so this doesn't rely on
  // OnEnable.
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
  const engine::Object* button = Owner().Find("Content/Close");
  if (button && button->ActiveSelf()) Close();
}

void Window::PlaceButtonsAwayFromPointer() {
  constexpr float distance = 12;  // canvas units
  auto& content = Owner().Child("Content").Need<engine::Element>();
  const engine::Rect buttons = content.Owner().Child("Buttons").Need<engine::Element>().LocalIn(content);
  // The shade fills the screen, and doesn't grow with the content while the window appears.
  const engine::Vector2 pointer = Owner().Child("Shade").Need<engine::Element>().ToLocal(pointerWhenOpened);
  const bool isThere = pointer.x > buttons.x - distance && pointer.x < buttons.MaxX() + distance &&
                       pointer.y > buttons.y - distance && pointer.y < buttons.MaxY() + distance;
  // Puts the lower edge of the buttons 12 units above the pointer. With the buttons at -150 and
  // the pointer at -130, the content moves up by 32, and the buttons then start at -118.
  content.SetPosition({0, isThere ? pointer.y - buttons.y + distance : 0});
}

std::string_view Window::WindowName() const {
  return Owner().Name();
}

void CloseButton::OnPointerClick(const engine::PointerEvent&) {
  if (Running()) Owner().GetInAncestors<Window>()->Leave();
}

void CloseOutside::HandlePress() {
  const engine::Interface& interface = engine::Interface::Current();
  if (!interface.WasPressedOutside(Owner())) return;
  Window& window = Owner().Need<Window>();
  const auto& pressed = interface.Pointer().under;
  // A press on nothing at all also leaves the window; only an object can keep it open.
  if (!pressed || !window.StaysOpen(*pressed)) window.Leave();
}

}  // namespace ui
