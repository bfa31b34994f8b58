#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/config/StuffTables.h"

namespace combat {
class Creature;
class Monster;
class PlayerModel;
class PlayerSkill;
}  // namespace combat
namespace model {
class Character;
}

namespace config {

// Makes the numbers of all who fight. Ordinary monsters are copies of masters, one for each kind that the location
// declares; the numbers of dead ones are used again.
class CreatureFactory {
 public:
  explicit CreatureFactory(const StuffTables& stuff);
  ~CreatureFactory();

  // Heroes. An opponent brings his own skills.
  std::shared_ptr<combat::PlayerModel> GetPlayer(const model::Character& hero) const;
  std::shared_ptr<combat::PlayerModel> CreateArenaOpponent(const std::string& opponentId, int level) const;
  std::vector<std::shared_ptr<const combat::PlayerSkill>> GetPlayerSkills(const model::Character& hero) const;

  // Monsters. Bosses are created; the others need a location that was prepared for them.
  void InitMonsterParametersMasterCopies(const BaseLocation& location);
  std::shared_ptr<combat::Monster> CreateMonster(const std::string& monsterId, int monsterLevel, bool isBoss) const;
  std::shared_ptr<combat::Monster> GetMonster(const std::string& monsterId, int monsterLevel);
  std::shared_ptr<combat::Monster> GetTowerMonster(const std::string& id, int level, const TowerLocation& floor);
  std::shared_ptr<combat::Monster> GetEliteMonster(const std::string& id, int level);
  void PutMonsterParamsToPool(std::shared_ptr<combat::Monster> monster);
  void ClearMonsterCorpsesPool() { monsterCorpsesPool.clear(); }

  // What the tables say of them
  const MonsterParametersMap& GetMonsterParameter(const std::string& monsterID, int monsterLevel) const;
  int GetMonsterExperience(MonsterType type, int monsterLevel) const;
  DamageSfxEnum GetMonsterSfxSend(const std::string& monsterID) const;
  DamageSfxEnum GetMonsterSfxReceive(const std::string& monsterID) const;
  const std::string& GetMonsterSoundHandlerID(const std::string& monsterID) const;

 private:
  struct BaseStep {
    int Level = 0;
    const MonsterBase& Base;
  };
  BaseStep GetMonsterBase(int monsterLevel, MonsterType type) const;
  void SetParameters(combat::Creature& creature) const;

  const StuffTables& stuff;
  std::map<ParameterEnum, std::shared_ptr<const std::map<int, float>>> maxima;  // by level; all creatures share them
  std::vector<std::shared_ptr<const combat::Monster>> masterMonsters;
  std::vector<std::shared_ptr<combat::Monster>> monsterCorpsesPool;
};

}  // namespace config
