#pragma once
#include <set>

#include "game/config/Locations.h"
#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

// Loads any dungeon, also a custom one, and sets the progress in the maze, the portals and the tower.
class DungeonsPanel : public DeveloperPanel {
 public:
  DungeonsPanel();

 protected:
  void Show() override;

 private:
  void ShowCustomDungeon();
  void LoadCustomDungeon() const;

  config::Location customDungeon;
  std::set<config::MonsterClass> monsters;  // empty: those of the regular dungeon of that level
};

}  // namespace devtools
