#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "game/config/InteractiveType.h"
#include "game/config/LevelClass.h"
#include "game/config/LocationRecords.h"
#include "game/config/MonsterType.h"
#include "game/config/RewardChestItem.h"

namespace online {
struct ArenaBotDto;
}

// Where a fight takes place, against whom, and its time limit. StuffTables holds the main dungeons and the tower
// floors; maze, portal and arena locations are created when a fight starts. Differences between the game modes are
// properties of the location, so don't branch on `Mode`. It only selects the row of flow/Modes.cpp that handles the end
// of the fight.
namespace config {

// A kind of monster that a location asks for.
struct MonsterSignature {
  MonsterClass Class{};
  MonsterType Type{};
  int Level = 0;
};

enum class Mode { Dungeons, Tower, Maze, Portals, Arena };

struct BaseLocation {
  virtual ~BaseLocation() = default;

  std::string Id, UIID, LocaleID;  // UIID isn't used
  int Level = 0;                   // of the monsters
  config::LevelClass LevelClass{};
  std::vector<MonsterSignature> MonsterSignatures;
};

// Which rooms the fight takes place in.
enum class LevelLayout {
  Dungeon,   // a series of rooms, then the boss room behind a portal
  BossRoom,  // only the boss room
  TowerRoom,
  ArenaRoom
};

struct TowerLocation;

struct DungeonLocation : BaseLocation {
  virtual int LevelToDisplay() const { return Index + 1; }
  virtual std::string EnemyName() const;                            // name of the enemy, as shown to the player
  virtual const TowerLocation* AsTower() const { return nullptr; }  // null if this isn't a tower floor

  config::Mode Mode = config::Mode::Dungeons;
  config::LevelLayout LevelLayout = config::LevelLayout::Dungeon;
  bool IsBossFight = false;        // the run starts at the boss
  bool MustKillAll = false;        // victory takes every monster, not just the boss
  bool RewardsAfterFight = false;  // rewards come after the fight; otherwise the boss drops them where it dies
  float FightTime = 0;             // time limit in seconds; 0 means none
  int Index = 0;                   // among locations of the same kind, from 0
  int ScrollsAmount = 0;           // how many to collect before the boss portal opens

  std::string Boss;
  std::string BossKilledEvent = "boss_lost";  // analytics event for killing the boss
  int BossSouls = 0;
  std::vector<const RewardChestItem*> BossChests;
  std::shared_ptr<const online::ArenaBotDto> Opponent;  // another player's hero, replaces boss and monsters

  std::map<InteractiveType, float> Interactives;  // spawn chance at each of their placeholders
};

struct TowerLocation : DungeonLocation {
  TowerLocation();
  int LevelToDisplay() const override { return Level; }
  std::string EnemyName() const override;  // the floor number instead of an enemy
  const TowerLocation* AsTower() const override { return this; }

  int TowerFloor = 0;  // from 1
  float HpMultiplier = 0, DpsMultiplier = 0;
  std::map<MonsterType, int> MonsterAmounts;
};

struct MazeBossInfo {
  std::string ID;
  int Level = 0;
  config::LevelClass LevelClass{};
  int RecommendedPower = 0;
  int Gold = 0, BossSouls = 0;
  float LootItemsWorth = 0, PetItemsWorth = 0;  // not used by the game
  std::vector<const RewardChestItem*> RewardChests;
};

// A fight against a single enemy. Shows the enemy's level to the player.
struct DuelLocation : DungeonLocation {
  DuelLocation(config::Mode mode, const char* id, const char* localeID);
  int LevelToDisplay() const override { return Level; }
};
struct ArenaLocation : DuelLocation {
  ArenaLocation(std::shared_ptr<const online::ArenaBotDto> opponent, std::string name, int level);
  std::string EnemyName() const override { return Name; }

  std::string Name;  // of the opponent
};
struct MazeLocation : DuelLocation {
  MazeLocation(const MazeBossInfo& boss, int index);
};
struct InvasionPortalsLocation : DuelLocation {
  InvasionPortalsLocation(std::string boss, int level, int index, engine::DateTime day);

  engine::DateTime Day;  // when this portal is open; the next day's portals lead to other bosses
};

struct TowerRewards {
  int Gold = 0, FirstTimeScrolls = 0, Scrolls = 0, EnchantmentResources = 0;
  std::vector<const RewardChestItem*> RewardChests;
};

struct InvasionPortalsRewards {
  std::string ID;
  std::vector<const ImprovedRewardChestMap*> Chests;
  int Gold = 0, Crystals = 0;
};

}  // namespace config
