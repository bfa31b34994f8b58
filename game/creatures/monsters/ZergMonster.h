#pragma once
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

// A small monster that comes in swarms. It doesn't bleed.
class ZergMonster : public BaseMonster {
 public:
  static void Describe(engine::Description<ZergMonster>& d);

  RoomMonsters::List& ListIn(RoomMonsters& room) const override { return room.zergMonsters; }
  CreatureAgentType AgentType() const override { return CreatureAgentType::Zerg; }
  // Without a push, there is no blood.
  void ShowHit(const combat::Hit& hit, engine::Vector2) override { BaseMonster::ShowHit(hit, {}); }
};

}  // namespace creatures
