#pragma once
#include <deque>

#include "engine/core/Log.h"
#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

// Stops and speeds up the game, and shows what it logs. An error opens a window of its own, until it was read.
class ConsolePanel : public DeveloperPanel {
 public:
  ConsolePanel() : DeveloperPanel("Console", engine::Key::F8) {}
  void OnCreate() override;
  void OnDestroy() override;

 protected:
  void Show() override;
  bool LetsPlay() const override { return true; }

 private:
  void Take(const engine::LogEntry& entry);
  void ShowErrors();
  void ShowLog();

  std::deque<engine::LogEntry> log, errors;
  bool logPaused = false;
};

}  // namespace devtools
