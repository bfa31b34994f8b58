#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/config/GearType.h"
#include "game/config/MonsterType.h"
#include "game/config/Parameters.h"

namespace config {
struct MonsterBase;
struct MonsterParametersRow;
struct Tables;
struct TowerLocation;
}  // namespace config
namespace model {
class Hero;
}

namespace combat {

class CreatureStats;
class MonsterStats;
class HeroStats;
class Skill;

// Creates the stats of everyone who fights.
//
// The stats of a monster come from two tables:
// - The base values say how much life, damage and experience monsters of one type have. All monsters of type `Melee`
//   share them.
// - The monster parameters say how a single monster differs from that. For example, it may have twice the life.
//
// The level of the dungeon selects a row in both tables. A row applies from its own level up to that of the next row:
// if there are base values for the levels 1, 5 and 12, those for 5 apply in a dungeon of level 9. The new monster then
// has level 5, too. This level selects its skills and, for an elite monster, by how much it is stronger.
class StatsFactory {
 public:
  explicit StatsFactory(const config::Tables& tables);

  // Heroes. `CreateHero` leaves out their companion and skills. It also creates arena opponents.
  std::shared_ptr<HeroStats> GetHero(const model::Hero& hero) const;
  std::shared_ptr<HeroStats> CreateHero(const std::string& heroId, int level) const;
  std::vector<std::shared_ptr<const Skill>> GetHeroSkills(const model::Hero& hero) const;

  // Creates a boss, or any other monster.
  std::shared_ptr<MonsterStats> CreateMonster(const std::string& monsterId, int dungeonLevel, bool isBoss) const;

  // Create monsters that aren't bosses. If the level of the dungeon is outside the table of base values, it is clamped.
  std::shared_ptr<MonsterStats> GetMonster(const std::string& monsterId, int dungeonLevel) const;
  std::shared_ptr<MonsterStats> GetTowerMonster(const std::string& monsterId, int dungeonLevel,
                                                const config::TowerLocation& floor) const;
  std::shared_ptr<MonsterStats> GetEliteMonster(const std::string& monsterId, int dungeonLevel) const;

  // Returns the row of the monster parameters that applies in a dungeon of this level.
  const config::MonsterParametersRow& GetMonsterParameter(const std::string& monsterID, int dungeonLevel) const;
  // Skills do more damage to ordinary monsters than to bosses. Returns the factor for monsters of this level.
  float GetSkillWeakness(int dungeonLevel) const;

  // Sounds of a monster. They don't depend on its level: those of hits are in its first row, all others in its last.
  config::DamageSfxEnum GetMonsterSfxSend(const std::string& monsterID) const;
  config::DamageSfxEnum GetMonsterSfxReceive(const std::string& monsterID) const;
  const std::string& GetMonsterSoundHandlerID(const std::string& monsterID) const;

 private:
  struct BaseValues {
    int level = 0;  // of the row
    const config::MonsterBase& row;
  };
  BaseValues GetMonsterBase(int dungeonLevel, config::MonsterType type) const;
  void SetParameterRules(CreatureStats& creature) const;  // the same for everyone

  const config::Tables& tables;
  // How much of each parameter counts as 100%, by level. Shared by all creatures.
  std::map<config::ParameterEnum, std::shared_ptr<const std::map<int, float>>> fullValues;
};

}  // namespace combat
