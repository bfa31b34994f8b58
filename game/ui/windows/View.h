#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace ui {

class GuiManager;

// Displays a part of the model. `Refresh` updates all of it: when the view appears, and at the end of each frame in
// which the language has changed or an event passed to `RefreshOn` was raised. Hidden views wait until they appear.
class View : public engine::Component {
 public:
  View();
  void OnEnable() override { Invalidate(); }
  void OnLateUpdate() override;

 protected:
  virtual void Refresh() = 0;
  GuiManager& Gui() const;  // the one that contains this view
  void Invalidate() { isDirty = true; }

  template <class... Args>
  void RefreshOn(engine::Event<Args...>& change) {
    Listen(change, [this] { Invalidate(); });
  }

 private:
  bool isDirty = true;
};

}  // namespace ui
