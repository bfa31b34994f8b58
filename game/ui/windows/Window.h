#pragma once
#include <string_view>

#include "engine/ui/PointerEvent.h"
#include "game/ui/windows/View.h"

namespace ui {

// A view that opens and closes as a whole. Its template is Prefabs/UI/Screens/ and the name of its class, built on one
// of the frames Prefabs/UI/Window and Prefabs/UI/SideWindow. `GuiManager` makes it when it is first asked for.
class Window : public View {
 public:
  void OnLateUpdate() override;

  virtual void Open();  // above all others; what is open comes to the top
  void Close();         // ends with its animation, in which it stays as it is
  bool IsOpen() const;

  // Whichever way it has closed, also when others took it away.
  virtual void OnClosed() {}

  // What its cross, the back key and a press beside it do. With its cross hidden, they do nothing.
  virtual void Leave();

  // By which others know it.
  virtual std::string_view WindowName() const;
  virtual int LowestOrder() const { return 30; }    // of its canvas; the loading screen lies above all
  virtual bool HoldsGame() const { return false; }  // the run stands still until it has closed

 protected:
  bool HasCross() const;
};

// Leaves the window in which it stands, with a click.
class CloseButton : public engine::Component, public engine::ClickHandler {
 public:
  void OnPointerClick(const engine::PointerEvent&) override;
};

// Leaves the window beside it, if that is the topmost, with a press on anything else. The press goes on to what lies
// there. A lesson that darkens all else takes such presses.
class CloseOutside : public engine::Component {
 public:
  void OnUpdate() override;
};

}  // namespace ui
