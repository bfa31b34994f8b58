#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/config/StuffTables.h"

namespace model {
class Character;
}

namespace combat {

class Creature;
class Monster;
class PlayerModel;
class PlayerSkill;

// Creates the stats of everyone who fights.
//
// The stats of a monster come from two tables. In both, a row applies from its level up to the level of the next row.
// - The base values say how much life, damage and experience monsters of one type have. All monsters of type `Melee`
//   share them.
// - The monster parameters say how a single monster differs from that. For example, it may have twice the life.
class CreatureFactory {
 public:
  explicit CreatureFactory(const config::StuffTables& stuff);

  // Heroes. An arena opponent has the same stats as a hero, but no skills or companion.
  std::shared_ptr<PlayerModel> GetPlayer(const model::Character& hero) const;
  std::shared_ptr<PlayerModel> CreateArenaOpponent(const std::string& opponentId, int level) const;
  std::vector<std::shared_ptr<const PlayerSkill>> GetPlayerSkills(const model::Character& hero) const;

  // Monsters. The level of the dungeon selects the rows of both tables. A monster's own level is that of the row with
  // its base values, so it can be lower than the dungeon's.
  std::shared_ptr<Monster> CreateMonster(const std::string& monsterId, int dungeonLevel, bool isBoss) const;
  // These are never bosses. If the tables don't reach up to the level of the dungeon, their highest level is used.
  std::shared_ptr<Monster> GetMonster(const std::string& monsterId, int dungeonLevel) const;
  std::shared_ptr<Monster> GetTowerMonster(const std::string& monsterId, int dungeonLevel,
                                           const config::TowerLocation& floor) const;
  std::shared_ptr<Monster> GetEliteMonster(const std::string& monsterId, int dungeonLevel) const;
  const config::MonsterParametersMap& GetMonsterParameter(const std::string& monsterID, int dungeonLevel) const;

  // Sounds of a monster. They don't depend on its level: those of hits are in its first row, all others in its last.
  config::DamageSfxEnum GetMonsterSfxSend(const std::string& monsterID) const;
  config::DamageSfxEnum GetMonsterSfxReceive(const std::string& monsterID) const;
  const std::string& GetMonsterSoundHandlerID(const std::string& monsterID) const;

 private:
  struct BaseValues {
    int Level = 0;  // of the row
    const config::MonsterBase& Row;
  };
  BaseValues GetMonsterBase(int dungeonLevel, config::MonsterType type) const;
  void SetParameterRules(Creature& creature) const;

  const config::StuffTables& stuff;
  // The maximum of each parameter, by level (see Creature::Parameter). Shared by all creatures.
  std::map<config::ParameterEnum, std::shared_ptr<const std::map<int, float>>> maxima;
};

}  // namespace combat
