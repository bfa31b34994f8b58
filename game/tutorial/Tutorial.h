#pragma once
#include "game/foundation/ModelItem.h"

namespace tutorial {

// What the game lets a new player do so far. Everything is open, as it is after the tutorial's end.
class Tutorial {
 public:
  // Features that screens watch
  foundation::ModelItem<bool> IsOpenShop{true};
  foundation::ModelItem<bool> IsMazeOpen{true};
  foundation::ModelItem<bool> IsTowerOpen{true};
  foundation::ModelItem<bool> IsOpenCraft{true};
  foundation::ModelItem<bool> IsCanSharp{true};
  foundation::ModelItem<bool> IsSkillUpgraded{true};

  // Gates that are asked when they matter
  bool IsPotionActive() const { return true; }
  bool PortalButtonActive() const { return true; }
  bool IsSlotInteractive() const { return true; }
  bool IsSlotEquipInteractive() const { return true; }
  bool IsSellItemInteractive() const { return true; }
  bool IsRecycleItemInteractive() const { return true; }
  bool IsQuestButtonInteractive() const { return true; }
  bool IsSpawnMobLoot() const { return true; }
  bool IsSpawnInteractiveItems() const { return true; }
  bool IsCanDeath() const { return true; }
  bool WasSocketingTutorPassed() const { return true; }
  bool CanContinueWithOfflineResult() const { return true; }

  // True only during a lesson
  bool IsUseExpToPortalSlider() const { return false; }
  bool IsSpawnInteractiveBonusEntrance() const { return false; }
  bool IsUITutorialState() const { return false; }
  bool IsFirstBossTutorial() const { return false; }
  bool IsShopTutorActive() const { return false; }
  bool IsMazeTutorActive() const { return false; }
  bool IsInTowerTutorial() const { return false; }
};

}  // namespace tutorial
