#pragma once
#include "game/app/Game.h"
#include "game/combat/MonsterStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/navigation/NavData.h"
#include "game/world/rooms/Room.h"
#include "tests/support/TestWorld.h"

// An empty room of 18 x 18 units with a hero in the middle, who only does what the test says. The hero deals 10 damage
// per second.
struct CombatFixture : TestWorld {
  // The walls of the room are at 9 in all directions. Nobody gets closer to them than `wallDistance`.
  static constexpr float wallDistance = 0.4f, edge = 9 - wallDistance;

  struct Hero : creatures::HeroBody {
    void Spawn(world::Room& room) override { BaseCreature::Spawn(room); }
    void OnUpdate() override { BaseCreature::OnUpdate(); }
    void OnRoomChanged(world::Room* oldRoom, world::Room* newRoom) override {
      BaseCreature::OnRoomChanged(oldRoom, newRoom);
    }
    void SpawnState_Enter() override { BaseCreature::SpawnState_Enter(); }
    void SpawnState_Exit() override { BaseCreature::SpawnState_Exit(); }
    void IdleState_Enter() override {}
    void IdleState_Update() override { StartSkillWithoutTarget(); }
    void AddTargetsNear(combat::Area::Targets& found, engine::Vector2, float) override {
      for (auto* monster : creatures::MonstersIn(*CurrentRoom()).All()) found.push_back(monster);
    }
    void DieState_Enter() override { BaseCreature::DieState_Enter(); }
    void ChangeHealth(float delta) override { BaseCreature::ChangeHealth(delta); }
  };
  // Waits for orders, and counts its deaths.
  struct Monster : creatures::BaseMonster {
    int deaths = 0;
    bool CanAct() override { return false; }
    void Chase() override {}
    void AttachAgent() override { BaseCreature::AttachAgent(); }
    void FollowAgent() override { BaseCreature::FollowAgent(); }
    void ApplyDeltaMove() override { BaseCreature::ApplyDeltaMove(); }
    void OnKilled() override { ++deaths; }
  };
  using Stats = std::initializer_list<std::pair<config::ParameterEnum, float>>;

  CombatFixture();

  // Adds a living, idle creature with these stats and, unless they say otherwise, 100 health.
  template <class Creature = Monster>
  Creature& Add(engine::Vector2 position, Stats stats = {}) {
    auto& creature = TestWorld::Add("creature").Add<Creature>();
    Enter(creature, position, stats);
    return creature;
  }

  // Adds an existing creature in the same way.
  void Enter(creatures::BaseCreature& creature, engine::Vector2 position, Stats stats);

  // Adds another, empty room, drawn as for RoomFromText.
  world::Room& AddRoom(const std::vector<std::string>& rows);
  world::Room& AddRoom(const std::shared_ptr<world::RoomFile>& file);

  app::Game& game = TestWorld::Add("Game").Add<app::Game>();
  creatures::NavData& nav = TestWorld::Add("Level").Add<creatures::NavData>();
  engine::Scene templates{"Templates"};  // its objects are inactive
  world::Room& room;
  Hero& hero;

 private:
  world::Room& MakeRoom();  // also makes the nav mesh
};
