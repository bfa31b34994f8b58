#pragma once
#include <array>
#include <bitset>

#include "engine/core/Enumeration.h"
#include "engine/core/Event.h"

namespace app {

enum class Gate {
  IsOpenShop,
  IsMazeOpen,
  IsTowerOpen,
  IsOpenCraft,
  IsCanSharp,
  IsSkillUpgraded,
  IsPotionActive,
  PortalButtonActive,
  IsInventoryButtonInteractive,
  IsMainMenuAvailable,
  IsSlotInteractive,
  IsSlotEquipInteractive,
  IsSellItemInteractive,
  IsRecycleItemInteractive,
  IsQuestButtonInteractive,
  IsSpawnMobLoot,
  IsSpawnInteractiveItems,
  IsCanDeath,
  WasSocketingTutorPassed,
  CanShowSpecialOffer,
  CanContinueWithOfflineResult,
  // Only open during a tutorial lesson
  IsUseExpToPortalSlider,
  IsSpawnInteractiveBonusEntrance,
  DoTabsBlink,
  MustStayOnSkillsScreen,  // the way back to the hero's gear is blocked
  IsHallNew,
  IsScreenDark,  // except for what the lesson points at
  IsFirstBossTutorial,
  DoSharpeningStateTrick,
  IsShopTutorActive,
  IsShopTutorGenerateSecond,
  IsMazeTutorActive,
  IsInTowerTutorial,
};

// Features that are locked until the tutorial has introduced them. After the last lesson, all of them are open.
class Gates {
 public:
  Gates() {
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
