#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/DeveloperGui.h"

namespace devtools {

// The bar along the top edge, with the version, the seed of the world and a button for each panel. F1 shows and hides
// it.
class ToolsEnabler : public engine::Component {
 public:
  void OnCreate() override;
  void OnUpdate() override;

  void Enable() { isActive = !isActive; }
  bool BarButton(const char* title, bool isOpen) const;  // for who listens to Gui.OnShow

  engine::DeveloperGui Gui;

 private:
  void ShowVersion() const;

  bool isActive = false;
};

}  // namespace devtools
