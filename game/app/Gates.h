#pragma once
#include <array>
#include <bitset>

#include "engine/core/Enumeration.h"
#include "engine/core/Event.h"

namespace app {

// What the tutorial has to say about the rest of the game. There are two kinds of gates:
// - Features are locked until a lesson has introduced them. An open gate means that the player can use the feature.
// - Special rules apply during a lesson. An open gate means that the rule applies.
enum class Gate {
  // Features
  IsOpenShop,
  IsMazeOpen,
  IsTowerOpen,
  IsOpenCraft,
  IsCanSharp,          // gear can be sharpened
  IsSkillUpgraded,     // the skills screen is available
  IsPotionActive,      // the healing potion
  PortalButtonActive,  // the way to the boss
  IsInventoryButtonInteractive,
  IsMainMenuAvailable,     // the hall
  IsSlotInteractive,       // items in the bag can be selected
  IsSlotEquipInteractive,  // the hero's gear can be selected
  IsSellItemInteractive,
  IsRecycleItemInteractive,
  IsQuestButtonInteractive,
  IsSpawnMobLoot,           // monsters drop gold and gear
  IsSpawnInteractiveItems,  // rooms contain chests, obelisks and the like
  IsCanDeath,               // the hero can die
  WasSocketingTutorPassed,
  CanShowSpecialOffer,
  CanContinueWithOfflineResult,  // the game may return to the hall to report offline progress

  // Special rules. `firstRule` is the first of them.
  IsUseExpToPortalSlider,           // the hero's experience takes the place of portal scrolls
  IsSpawnInteractiveBonusEntrance,  // the next room contains the entrance of a bonus room
  DoTabsBlink,                      // in the skills screen
  MustStayOnSkillsScreen,           // the way back to the hero's gear is blocked
  IsHallNew,
  IsScreenDark,               // keys do nothing, and only what the lesson points at can be pressed
  IsFirstBossTutorial,        // the boss is worth a whole level and leaves fixed loot
  DoSharpeningStateTrick,     // the hero seems to own enough gold and shards for sharpening
  IsShopTutorActive,          // the shop has an item for the lesson
  IsShopTutorGenerateSecond,  // it has the lesson's second item instead of the first
  IsMazeTutorActive,
  IsInTowerTutorial,  // the fight has no time limit
};

constexpr Gate firstRule = Gate::IsUseExpToPortalSlider;

// Says which gates are open. Without a tutorial, that is all features and none of the special rules.
class Gates {
 public:
  Gates() {
    for (size_t feature = 0; feature < static_cast<size_t>(firstRule); ++feature) open.set(feature);
  }
  bool IsOpen(Gate gate) const { return open[static_cast<size_t>(gate)]; }
  void Set(Gate gate, bool isOpen) {
    if (IsOpen(gate) == isOpen) return;
    open[static_cast<size_t>(gate)] = isOpen;
    OnChanged.Raise();
  }
  engine::Event<> OnChanged;

  // The hero level at which a lesson opens this gate. 0 if it is already open.
  int LevelOf(Gate gate) const { return IsOpen(gate) ? 0 : levels[static_cast<size_t>(gate)]; }
  void SetLevel(Gate gate, int level) { levels[static_cast<size_t>(gate)] = level; }

 private:
  static constexpr size_t count = engine::Members<Gate>().size();
  std::bitset<count> open;
  std::array<int, count> levels{};
};

}  // namespace app
