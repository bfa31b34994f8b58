#pragma once
#include <string_view>

#include "engine/ui/PointerEvent.h"
#include "game/ui/windows/View.h"

namespace ui {

// A view that opens and closes as a whole. Its template has the name of its class, in Prefabs/UI/Screens/, and is based
// on Prefabs/UI/Window or Prefabs/UI/SideWindow. `GuiManager` creates it on first use.
class Window : public View {
 public:
  void OnLateUpdate() override;

  virtual void Open();  // above all others, or moves it to the top if it's already open
  void Close();         // starts the closing animation, during which its contents don't change
  bool IsOpen() const;

  // Called after it has closed for any reason.
  virtual void OnClosed() {}

  // Called for the close button, Escape and a press outside the window. Does nothing if the close button is hidden.
  virtual void Leave();
  // Whether it stays open when the player presses this object outside it
  virtual bool StaysOpen(const engine::Object& /*pressed*/) const { return false; }

  // The name used by `GuiManager::onWindow`.
  virtual std::string_view WindowName() const;
  virtual int LowestOrder() const { return 30; }  // draw order of its canvas; the loading screen is above all of them
  virtual bool PausesGame() const { return false; }  // whether the run is paused while it's open

 protected:
  // For windows that ask a question. Centres the content, unless the player would then find "Content/Buttons" where
  // they have just clicked: then it moves up, so that nobody answers by accident. Call it in `Refresh`.
  void PlaceButtonsAwayFromPointer();

 private:
  engine::Vector2 pointerWhenOpened;
};

// Leaves the window that contains it when clicked. Windows have one in their cross, and one in the shade around them.
// If a window offers something only once, disable the one in its shade.
class CloseButton : public engine::Component, public engine::ClickHandler {
 public:
  void OnPointerClick(const engine::PointerEvent&) override;
};

// Leaves the window on the same object when the player presses anything outside it. Whatever is there still gets the
// press.
class CloseOutside : public engine::Component {
 public:
  void HandlePress();  // `GuiManager` calls it while the window is the topmost one
};

}  // namespace ui
