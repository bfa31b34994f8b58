#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/creatures/monsters/Encirclement.h"

namespace world {
class Room;
}

namespace creatures {

class BaseMonster;

// The living monsters of a room. Each is in one of the lists, from its spawn until it dies.
class RoomMonsters : public engine::Component {
 public:
  using List = std::vector<engine::Ref<BaseMonster>>;
  List ordinaryMonsters, zergMonsters, arenaOpponents;

  std::vector<BaseMonster*> All() const;  // from all three lists, in this order
  bool IsEmpty() const { return ordinaryMonsters.empty() && zergMonsters.empty() && arenaOpponents.empty(); }

  creatures::Encirclement& Encirclement() { return encirclement; }  // where they find a place around the hero

  void OnDisable() override;  // clears the lists, because the room returns to its pool

 private:
  creatures::Encirclement encirclement{*this};
};

// The component belongs to the room's object, and is added when it is first needed.
RoomMonsters& MonstersIn(const world::Room& room);

}  // namespace creatures
