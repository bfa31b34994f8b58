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
// The stats of a monster come from two tables:
// - The base values say how much life, damage and experience monsters of a type have at a level. Only some levels have
//   a row. The monster gets the highest one up to the level of the dungeon, and the level of that row.
// - The monster parameters say how this monster differs from others of its type. For example, it may have twice the
//   life. A monster can have several rows, each for a range of levels.
//
// Ordinary monsters appear in large numbers. So the factory builds one master for each kind when a location is loaded,
// and then only copies it. The copies reuse the stats of monsters that have died.
class CreatureFactory {
 public:
  explicit CreatureFactory(const config::StuffTables& stuff);
  ~CreatureFactory();

  // Heroes. An arena opponent has the same stats as a hero, but no skills or companion.
  std::shared_ptr<PlayerModel> GetPlayer(const model::Character& hero) const;
  std::shared_ptr<PlayerModel> CreateArenaOpponent(const std::string& opponentId, int level) const;
  std::vector<std::shared_ptr<const PlayerSkill>> GetPlayerSkills(const model::Character& hero) const;

  // Builds a monster from the tables. For a boss, or for a master.
  std::shared_ptr<Monster> CreateMonster(const std::string& monsterId, int monsterLevel, bool isBoss) const;

  // Ordinary monsters. Call the first function when a location is loaded, because all others copy its masters.
  void InitMonsterParametersMasterCopies(const config::BaseLocation& location);
  std::shared_ptr<Monster> GetMonster(const std::string& monsterId, int monsterLevel);
  std::shared_ptr<Monster> GetTowerMonster(const std::string& id, int level, const config::TowerLocation& floor);
  std::shared_ptr<Monster> GetEliteMonster(const std::string& id, int level);
  void PutMonsterParamsToPool(std::shared_ptr<Monster> monster);  // reuses the stats of a dead monster for another one

  // The monster's row for this level
  const config::MonsterParametersMap& GetMonsterParameter(const std::string& monsterID, int monsterLevel) const;

  // Sounds of a monster. They don't depend on its level: those of hits are in its first row, all others in its last.
  config::DamageSfxEnum GetMonsterSfxSend(const std::string& monsterID) const;
  config::DamageSfxEnum GetMonsterSfxReceive(const std::string& monsterID) const;
  const std::string& GetMonsterSoundHandlerID(const std::string& monsterID) const;

 private:
  struct BaseValues {
    int Level = 0;  // of the row
    const config::MonsterBase& Row;
  };
  BaseValues GetMonsterBase(int monsterLevel, config::MonsterType type) const;
  std::shared_ptr<const Monster> FindMaster(const std::string& monsterId, int monsterLevel) const;
  std::shared_ptr<Monster> TakeFromPool();
  void SetParameterRules(Creature& creature) const;

  const config::StuffTables& stuff;
  // The maximum of each parameter, by level (see Creature::Parameter). Shared by all creatures.
  std::map<config::ParameterEnum, std::shared_ptr<const std::map<int, float>>> maxima;
  std::vector<std::shared_ptr<const Monster>> masterMonsters;
  std::vector<std::shared_ptr<Monster>> monsterCorpsesPool;  // stats of dead monsters
};

}  // namespace combat
