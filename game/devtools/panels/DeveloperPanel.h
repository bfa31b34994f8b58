#pragma once
#include "engine/input/Input.h"
#include "engine/scene/Component.h"
#include "game/devtools/panels/PanelBar.h"

namespace devtools {

// A panel that is opened by its button in the bar or by its key. Only one is open at a time.
class DeveloperPanel : public engine::Component {
 public:
  DeveloperPanel(const char* title, engine::Key launchKeyCode) : title(title), launchKeyCode(launchKeyCode) {}
  bool IsEnabled() const { return isEnabled; }
  void OnOff();

  void OnStart() override;
  void OnUpdate() override;
  void OnDisable() override { Close(); }

 protected:
  virtual void Show() = 0;                                // draws the contents
  virtual bool AllowsGameInput() const { return false; }  // if false, the game ignores the pointer while this is open
  virtual void OnClosed() {}
  void Close();

 private:
  void ShowFrame();

  const char* title;
  const engine::Key launchKeyCode;
  engine::Ref<PanelBar> tools;
  bool isEnabled = false;
};

}  // namespace devtools
