#pragma once
#include <bitset>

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
  // Open only during a lesson
  IsUseExpToPortalSlider,
  IsSpawnInteractiveBonusEntrance,
  IsUITutorialState,
  IsFirstBossTutorial,
  DoSharpeningStateTrick,
  IsShopTutorActive,
  IsShopTutorGenerateSecond,
  IsMazeTutorActive,
  IsInTowerTutorial,
};

// What a new player may do so far. Whoever has had all lessons finds everything open.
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

 private:
  std::bitset<32> open;
};

}  // namespace app
