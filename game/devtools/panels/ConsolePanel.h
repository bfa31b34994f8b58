#pragma once
#include <deque>

#include "engine/core/Log.h"
#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

// Sets the game's speed and shows its log. An error is also shown in a window of its own until it is dismissed.
class ConsolePanel : public DeveloperPanel {
 public:
  ConsolePanel() : DeveloperPanel("Console", engine::Key::F8) {}
  void OnCreate() override;
  void OnDestroy() override;

 protected:
  void Show() override;
  bool AllowsGameInput() const override { return true; }

 private:
  void AddEntry(const engine::LogEntry& entry);
  void ShowErrors();
  void ShowLog();

  std::deque<engine::LogEntry> log, errors;
  bool logPaused = false;
};

}  // namespace devtools
