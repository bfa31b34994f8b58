#pragma once
#include "engine/scene/Component.h"

namespace ui {

class IngameInterface;

// All screens of the running session; the states of the game flow show and hide them.
class GuiManager : public engine::Component {
 public:
  void Init();
  IngameInterface& Ingame() const;

  void ShowIngame();
  void HideIngame();

 private:
  engine::Ref<IngameInterface> ingame;
};

}  // namespace ui
