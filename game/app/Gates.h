#pragma once
#include <array>
#include <bitset>

#include "engine/core/Enumeration.h"
#include "engine/core/Event.h"

namespace app {

// Features that the tutorial unlocks, and special rules that apply during a lesson.
enum class Gate {
  // Features that are locked until a lesson has introduced them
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
  // Only open during a tutorial lesson
  IsUseExpToPortalSlider,           // the hero's experience takes the place of portal scrolls
  IsSpawnInteractiveBonusEntrance,  // the next room contains the entrance of a bonus room
  DoTabsBlink,                      // in the skills screen
  MustStayOnSkillsScreen,           // the way back to the hero's gear is blocked
  IsHallNew,
  IsScreenDark,               // except for what the lesson points at
  IsFirstBossTutorial,        // the boss is worth a whole level and leaves fixed loot
  DoSharpeningStateTrick,     // the hero seems to own enough gold and shards for sharpening
  IsShopTutorActive,          // the shop has an item for the lesson
  IsShopTutorGenerateSecond,  // it has the lesson's second item instead of the first
  IsMazeTutorActive,
  IsInTowerTutorial,  // the fight has no time limit
};

// Says which gates are open. The tutorial locks the features it hasn't introduced yet; without it, all are unlocked.
class Gates {
 public:
  Gates() {  // opens the features, which come first in the enum
    for (int gate = 0; gate < static_cast<int>(Gate::IsUseExpToPortalSlider); ++gate) open.set(gate);
  }
  bool IsOpen(Gate gate) const { return open[static_cast<size_t>(gate)]; }
  void Open(Gate gate, bool value) {
    if (IsOpen(gate) == value) return;
    open[static_cast<size_t>(gate)] = value;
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
