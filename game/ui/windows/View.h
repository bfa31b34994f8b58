#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace ui {

class GuiManager;

// Shows a part of the model. `Refresh` writes all of it: when the view appears, and at the end of each frame in which
// something that it follows has changed, or the language. A hidden view waits.
class View : public engine::Component {
 public:
  View();
  void OnEnable() override { MarkOld(); }
  void OnLateUpdate() override;

 protected:
  virtual void Refresh() = 0;
  GuiManager& Gui() const;  // above it
  void MarkOld() { isOld = true; }

  template <class... Args>
  void Follow(engine::Event<Args...>& change) {
    Listen(change, [this] { MarkOld(); });
  }

 private:
  bool isOld = true;
};

}  // namespace ui
