#pragma once
#include <map>
#include <set>
#include <variant>

#include "engine/core/Enumeration.h"
#include "engine/core/Event.h"

namespace app {

// What players may use. Most features stay closed until a lesson introduces them. Templates refer to them by these
// names.
enum class Feature {
  Shop,
  Maze,
  Tower,
  Crafting,
  Sharpening,
  Skills,  // the skills screen
  BossPortal,
  GearDuringRun,  // the way from the dungeon to the hero's gear
  Hall,
  ItemsInBag,  // and the screens for them
  Recycling,
  Quests,  // and achievements
  LootOfMonsters,
  InteractiveItems,  // chests, obelisks and the like
  Gems,
  SpecialOffers,
  // Things that interrupt the player: a new level, an offer, or the way to the hall for offline progress. Closed while
  // a lesson has darkened the screen, or the player has yet to read a report.
  Interruptions,
};

// Special rules that only apply during a certain lesson.
enum class LessonRule {
  ScrollsForExperience,  // the hero gets portal scrolls for experience, and keeps them after a death
  BonusEntranceAppears,  // in the next room
  ScreenIsDark,          // keys do nothing, and only what the lesson points at can be pressed
  FirstBossIsSpecial,    // it is worth a whole level and leaves fixed loot
  ShopHasLessonItem,
  HeroCantDie,  // in the fights of lessons, not even when their time is up
};

// The tutorial opens a gate for each feature, and one for each rule while it applies.
using Gate = std::variant<Feature, LessonRule>;

// Says which gates are open. Without a tutorial, that is all features and none of the rules.
class Gates {
 public:
  Gates() {
    for (const auto& [name, feature] : engine::Members<Feature>()) open.insert(feature);
  }
  bool IsOpen(Feature feature) const { return open.contains(feature); }
  bool Applies(LessonRule rule) const { return open.contains(rule); }

  // For the tutorial
  void Set(Gate gate, bool isOpen) {
    const bool hasChanged = isOpen ? open.insert(gate).second : open.erase(gate) > 0;
    if (hasChanged) onChanged.Raise();
  }
  engine::Event<> onChanged;

  // The hero level that the player needs for the lesson on this feature.
  int LevelOf(Feature feature) const { return levels.at(feature); }
  void SetLevel(Gate gate, int level) { levels[gate] = level; }

 private:
  std::set<Gate> open;
  std::map<Gate, int> levels;
};

}  // namespace app
