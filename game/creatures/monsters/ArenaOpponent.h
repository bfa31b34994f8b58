#pragma once
#include <memory>
#include <string>

#include "game/creatures/Potion.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace model {
class Equipment;
}
namespace online {
struct ArenaBotDto;
}

namespace creatures {

// Another player's hero in the arena. Behaves like a boss, but has a hero's attacks, skills and gear, and drinks a
// potion when low on life. It never attacks from off-screen, but comes closer first.
class ArenaOpponent : public BaseMonster {
 public:
  static void Describe(engine::Description<ArenaOpponent>& d);
  ArenaOpponent();
  ~ArenaOpponent() override;

  void Init(const online::ArenaBotDto& opponent);  // call before spawning
  const std::string& OppName() const { return name; }

  RoomMonsters::List& ListIn(RoomMonsters& room) const override { return room.arenaOpponents; }
  bool IsVisibleOverWalls() const override { return false; }
  // A walking hero stops as soon as the two touch. With this radius, that happens at `MinHeroDistance`, because the
  // hero's own radius is about the same as `Radius`.
  float AvoidanceRadius() const override { return MinHeroDistance() - Radius(); }
  void ApplyDeltaMove() override;
  void OnUpdate() override;

 protected:
  bool CanStrike(const combat::Attack& attack) override;
  void SetUpSounds() override;

 private:
  std::string name;
  std::string voice;
  std::unique_ptr<model::Equipment> equipment;
  Potion potion{*this};
};

}  // namespace creatures
