#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace ui {

class GuiManager;

// Displays a part of the model. `Refresh` updates all of it: when the view appears, and at the end of each frame in
// which the language or anything it follows has changed. Hidden views wait until they appear.
class View : public engine::Component {
 public:
  View();
  void OnEnable() override { MarkOld(); }
  void OnLateUpdate() override;

 protected:
  virtual void Refresh() = 0;
  GuiManager& Gui() const;  // the one that contains this view
  void MarkOld() { isOld = true; }

  template <class... Args>
  void Follow(engine::Event<Args...>& change) {
    Listen(change, [this] { MarkOld(); });
  }

 private:
  bool isOld = true;
};

}  // namespace ui
