#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/DeveloperGui.h"

namespace devtools {

// The bar along the top edge: frame rate, build, seed and server, and below them a button for each panel. F1 toggles
// it.
class PanelBar : public engine::Component {
 public:
  void OnCreate() override;
  void OnUpdate() override;
  void Enable() { isActive = !isActive; }          // shows or hides the bar
  bool BarButton(const char* title, bool isOpen);  // call it from a listener of gui.onShow

  engine::DeveloperGui gui;

 private:
  void MeasureFrames();
  void ShowState();

  bool isActive = false;
  int buttons = 0;  // in this frame
  int frames = 0;   // since the last measurement
  double measured = 0;
  float frameRate = 0;
};

}  // namespace devtools
