#pragma once
#include "engine/core/Ref.h"

namespace creatures {

class HeroBody;
class Portal;

// The hero's way to the boss. They collect scrolls on their run. When they have enough, the player can open a portal,
// which carries the hero to the boss.
//
// This class doesn't count the scrolls. The button that opens the portal does.
class BossPortal {
 public:
  explicit BossPortal(HeroBody& hero) : hero(hero) {}

  bool CanOpen() const;  // is the hero free to go? Ignores the scrolls
  void Open();           // no-op unless `CanOpen`

  // Called by the hero's portal state
  void Appear();  // under the hero
  void Forget() { portal = nullptr; }
  void Cancel();  // the hero stays where they are

 private:
  HeroBody& hero;
  engine::Ref<Portal> portal;  // set while the hero goes through it
};

}  // namespace creatures
