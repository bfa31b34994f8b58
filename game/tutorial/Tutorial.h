#pragma once
namespace tutorial {

// What the game lets a new player do so far. Everything is open, as it is after the tutorial's end.
class Tutorial {
 public:
  bool IsSpawnMobLoot() const { return true; }
  bool IsSpawnInteractiveItems() const { return true; }
  bool IsCanDeath() const { return true; }

  // True only during a lesson
  bool IsUseExpToPortalSlider() const { return false; }
  bool IsSpawnInteractiveBonusEntrance() const { return false; }
};

}  // namespace tutorial
