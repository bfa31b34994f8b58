#pragma once
#include "engine/scene/Object.h"

namespace ui {

// Asks whether the player really wants to leave the game.
class ExitScreen : public engine::Component {
 public:
  static void Describe(engine::Description<ExitScreen>& d);

  bool IsActive() const { return Owner().Active(); }
  void OnOkButton();
  void OnCancelButton();
  virtual void Hide();
  void OnUpdate() override;
};

}  // namespace ui
