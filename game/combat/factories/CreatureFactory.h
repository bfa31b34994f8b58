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

// Creates the stats of everyone who fights. Ordinary monsters are copies of masters, one for each kind that the
// location declares. The stats of dead monsters are recycled.
class CreatureFactory {
 public:
  explicit CreatureFactory(const config::StuffTables& stuff);
  ~CreatureFactory();

  // Heroes. An arena opponent has the same stats as a hero, but no skills or companion.
  std::shared_ptr<PlayerModel> GetPlayer(const model::Character& hero) const;
  std::shared_ptr<PlayerModel> CreateArenaOpponent(const std::string& opponentId, int level) const;
  std::vector<std::shared_ptr<const PlayerSkill>> GetPlayerSkills(const model::Character& hero) const;

  // Monsters. The tables have base values for some levels only. A monster gets those of the nearest level up to the one
  // asked for, and that becomes its `Level`. CreateMonster is for bosses.
  std::shared_ptr<Monster> CreateMonster(const std::string& monsterId, int monsterLevel, bool isBoss) const;

  // Ordinary monsters. They need the masters of the location.
  void InitMonsterParametersMasterCopies(const config::BaseLocation& location);
  std::shared_ptr<Monster> GetMonster(const std::string& monsterId, int monsterLevel);
  std::shared_ptr<Monster> GetTowerMonster(const std::string& id, int level, const config::TowerLocation& floor);
  std::shared_ptr<Monster> GetEliteMonster(const std::string& id, int level);
  // Recycles the stats of a dead monster. Don't use them afterwards: they soon belong to another one.
  void PutMonsterParamsToPool(std::shared_ptr<Monster> monster);

  // Table data of monsters, which have a row for each range of levels. Sounds don't depend on the level: those of hits
  // are taken from the first row, all others from the last.
  const config::MonsterParametersMap& GetMonsterParameter(const std::string& monsterID, int monsterLevel) const;
  config::DamageSfxEnum GetMonsterSfxSend(const std::string& monsterID) const;
  config::DamageSfxEnum GetMonsterSfxReceive(const std::string& monsterID) const;
  const std::string& GetMonsterSoundHandlerID(const std::string& monsterID) const;

 private:
  struct BaseStep {
    int Level = 0;
    const config::MonsterBase& Base;
  };
  BaseStep GetMonsterBase(int monsterLevel, config::MonsterType type) const;
  void SetParameters(Creature& creature) const;

  const config::StuffTables& stuff;
  // By level; shared by all creatures.
  std::map<config::ParameterEnum, std::shared_ptr<const std::map<int, float>>> maxima;
  std::vector<std::shared_ptr<const Monster>> masterMonsters;
  std::vector<std::shared_ptr<Monster>> monsterCorpsesPool;
};

}  // namespace combat
