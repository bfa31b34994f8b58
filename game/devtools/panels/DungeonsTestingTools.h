#pragma once
#include <set>

#include "game/config/Locations.h"
#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

// Leads into any dungeon of the road, or into one of the developer's own, and opens maze, portals and tower.
class DungeonsTestingTools : public DeveloperPanel {
 public:
  DungeonsTestingTools();

 protected:
  void Show() override;

 private:
  void ShowCustomDungeon();
  void LoadCustomDungeon() const;

  config::DungeonLocation customDungeon;
  std::set<config::MonsterClass> monsters;  // none: those of the road's dungeon of that level
};

}  // namespace devtools
