#pragma once
#include "engine/input/Input.h"
#include "engine/scene/Component.h"

namespace devtools {

class ToolsEnabler;

// A panel that opens by its button in the bar or by its key. Only one is open at a time, and the game's own buttons
// wait meanwhile.
class DeveloperPanel : public engine::Component {
 public:
  DeveloperPanel(const char* title, engine::Key launchKeyCode) : title(title), launchKeyCode(launchKeyCode) {}

  bool IsEnabled() const { return isEnabled; }
  void OnOff();

  void OnStart() override;
  void OnUpdate() override;

 protected:
  virtual void Show() = 0;  // what stands in it

 private:
  void ShowFrame();
  ToolsEnabler& Tools() const;

  const char* title;
  const engine::Key launchKeyCode;
  bool isEnabled = false;
};

}  // namespace devtools
