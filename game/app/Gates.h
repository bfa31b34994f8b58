#pragma once
#include <array>
#include <bitset>

#include "engine/core/Enumeration.h"
#include "engine/core/Event.h"

namespace app {

// Questions that the rest of the game asks the tutorial, such as "may players use the shop?". If a gate is open, the
// answer is yes. Templates refer to features by these names.
enum class Gate {
  // Features: may players use this? Most stay closed until a lesson introduces the feature.
  IsOpenShop,
  IsMazeOpen,
  IsTowerOpen,
  IsOpenCraft,
  IsCanSharp,                    // sharpening gear
  IsSkillUpgraded,               // the skills screen
  IsPotionActive,                // the healing potion
  PortalButtonActive,            // the portal to the boss
  IsInventoryButtonInteractive,  // the way from the dungeon to the hero's gear
  IsMainMenuAvailable,           // the hall
  IsSlotInteractive,             // items in the bag
  IsSlotEquipInteractive,        // gear that the hero wears
  IsSellItemInteractive,         // selling items
  IsRecycleItemInteractive,      // salvaging gear
  IsQuestButtonInteractive,      // quests and achievements
  IsSpawnMobLoot,                // gold and gear that monsters drop
  IsSpawnInteractiveItems,       // chests, obelisks and the like
  IsCanDeath,                    // until then, the hero can't die
  WasSocketingTutorPassed,       // gems
  CanShowSpecialOffer,           // special offers; closed during lessons
  CanContinueWithOfflineResult,  // the way to the hall for a report of offline progress; closed during lessons

  // Rules: is this the case? Only during a certain lesson.
  IsUseExpToPortalSlider,           // the hero gets portal scrolls for experience
  IsSpawnInteractiveBonusEntrance,  // the next room contains the entrance of a bonus room
  DoTabsBlink,                      // the other tabs of the skills screen attract attention
  MustStayOnSkillsScreen,           // the player can't go back to the hero's gear
  IsHallNew,                        // the button that leads to the hall attracts attention
  IsScreenDark,                     // keys do nothing, and only what the lesson points at can be pressed
  IsFirstBossTutorial,              // the boss is worth a whole level and leaves fixed loot
  DoSharpeningStateTrick,           // the hero seems to own enough gold and shards for sharpening
  IsShopTutorActive,                // the shop has an item for the lesson
  IsShopTutorGenerateSecond,        // this is the lesson's second item instead of the first
  IsMazeTutorActive,                // fights in the maze are free
  IsInTowerTutorial,                // the fight has no time limit
};

constexpr Gate firstRule = Gate::IsUseExpToPortalSlider;

// Says which gates are open. Without a tutorial, that is all features and none of the rules.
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

  // The hero level that the player needs for the lesson that opens this gate. 0 if it is already open.
  int LevelOf(Gate gate) const { return IsOpen(gate) ? 0 : levels[static_cast<size_t>(gate)]; }
  void SetLevel(Gate gate, int level) { levels[static_cast<size_t>(gate)] = level; }

 private:
  static constexpr size_t count = engine::Members<Gate>().size();
  std::bitset<count> open;
  std::array<int, count> levels{};
};

}  // namespace app
