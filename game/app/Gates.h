#pragma once
#include <array>
#include <bitset>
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
  Potion,
  BossPortal,
  GearDuringRun,  // the way from the dungeon to the hero's gear
  Hall,
  ItemsInBag,
  WornGear,
  Selling,
  Recycling,
  Quests,  // and achievements
  LootOfMonsters,
  InteractiveItems,  // chests, obelisks and the like
  Death,             // until then, the hero can't die
  Gems,
  SpecialOffers,  // closed during lessons
  Interruptions,  // by a new level, or the way to the hall for offline progress; closed during lessons
};

// Special rules that only apply during a certain lesson.
enum class LessonRule {
  ScrollsForExperience,   // the hero gets portal scrolls for experience
  BonusEntranceAppears,   // in the next room
  OtherTabsBlink,         // on the skills screen
  SkillsScreenStaysOpen,  // the player can't go back to the hero's gear
  HallAttractsAttention,  // the button that leads there
  ScreenIsDark,           // keys do nothing, and only what the lesson points at can be pressed
  FirstBossIsSpecial,     // it is worth a whole level and leaves fixed loot
  ShopHasLessonItem,
  ShopHasSecondItem,  // of the lesson, instead of the first
  MazeIsFree,
  TowerHasNoTimeLimit,
};

// The tutorial opens a gate for each feature, and one for each rule while it applies.
using Gate = std::variant<Feature, LessonRule>;

// Says which gates are open. Without a tutorial, that is all features and none of the rules.
class Gates {
 public:
  Gates() {
    for (const auto& [name, feature] : engine::Members<Feature>()) open.set(IndexOf(feature));
  }
  bool IsOpen(Feature feature) const { return IsSet(feature); }
  bool Applies(LessonRule rule) const { return IsSet(rule); }

  // For the tutorial
  bool IsSet(Gate gate) const { return open[IndexOf(gate)]; }
  void Set(Gate gate, bool isOpen) {
    if (IsSet(gate) == isOpen) return;
    open[IndexOf(gate)] = isOpen;
    OnChanged.Raise();
  }
  engine::Event<> OnChanged;

  // The hero level that the player needs for the lesson on this feature. 0 if it is already open.
  int LevelOf(Feature feature) const { return IsOpen(feature) ? 0 : levels[IndexOf(feature)]; }
  void SetLevel(Gate gate, int level) { levels[IndexOf(gate)] = level; }

 private:
  static constexpr size_t featureCount = engine::Members<Feature>().size();
  static constexpr size_t count = featureCount + engine::Members<LessonRule>().size();
  static size_t IndexOf(Gate gate) {
    const Feature* feature = std::get_if<Feature>(&gate);
    return feature ? static_cast<size_t>(*feature) : featureCount + static_cast<size_t>(std::get<LessonRule>(gate));
  }

  std::bitset<count> open;
  std::array<int, count> levels{};
};

}  // namespace app
