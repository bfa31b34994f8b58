#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace ui {

class GuiManager;

// Displays a part of the game. `Refresh` updates all of it: when the view appears, and at the end of each frame in
// which anything has changed that views may show, such as the hero, the language or an open window. Hidden views wait
// until they appear.
//
// So `Refresh` may run although nothing in this view has changed. It must not restart animations, for example.
class View : public engine::Component {
 public:
  View();
  static void RefreshAll();  // see `KeepViewsCurrent` in flow/Session.cpp
  void OnEnable() override { Invalidate(); }
  void OnLateUpdate() override;

 protected:
  virtual void Refresh() = 0;
  GuiManager& Gui() const;  // the one that contains this view
  void Invalidate() { shownChange = 0; }

  // For changes that only this view shows
  template <class... Args>
  void RefreshOn(engine::Event<Args...>& change) {
    Listen(change, [this] { Invalidate(); });
  }

 private:
  int shownChange = 0;  // 0 if the view has to be refreshed in any case
};

}  // namespace ui
