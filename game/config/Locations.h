#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "game/config/InteractiveType.h"
#include "game/config/MonsterType.h"
#include "game/config/Theme.h"

// Locations: where a fight takes place, and against whom. Each game mode has its own kind:
//
//   Mode       type                      layout      enemies
//   Dungeons   Location                  Dungeon     monsters and a boss
//   Tower      TowerLocation             TowerRoom   monsters
//   Maze       MazeLocation              BossRoom    a boss
//   Portals    InvasionPortalsLocation   BossRoom    a boss
//   Arena      ArenaLocation             ArenaRoom   another player's hero
//
// The tables contain the dungeons and the floors of the tower. All others are created when a fight starts. That of the
// arena is in model/modes/ArenaLocation.h.
namespace config {

struct ImprovedRewardChestRow;
struct RewardChestItem;

// A kind of monster that a location asks for.
struct MonsterSignature {
  MonsterClass monsterClass{};
  MonsterType type{};
  int level = 0;
};

enum class Mode { Dungeons, Tower, Maze, Portals, Arena };

// Which rooms a location has.
enum class Layout {
  Dungeon,   // a series of rooms, then the boss room behind a portal
  BossRoom,  // a single room with a boss
  TowerRoom,
  ArenaRoom
};

struct TowerLocation;

struct Location {
  virtual ~Location() = default;
  virtual int LevelToDisplay() const { return index + 1; }          // beside the location's name
  virtual std::string EnemyName() const;                            // as shown to the player
  virtual const TowerLocation* AsTower() const { return nullptr; }  // null if this isn't a tower floor

  std::string id, localeID;
  int level = 0;  // how strong the enemies are
  Theme theme{};
  std::vector<MonsterSignature> monsterSignatures;

  // Selects the row of flow/Modes.cpp that handles the end of the fight. Don't use it for anything else: the other
  // differences between game modes are the properties below.
  Mode mode = Mode::Dungeons;
  Layout layout = Layout::Dungeon;
  bool isBossFight = false;        // the run starts at the boss, or at the opponent
  bool mustKillAll = false;        // to win, the hero has to kill all monsters instead of the boss; only in the tower
  bool rewardsAfterFight = false;  // false only in dungeons, where the boss drops the rewards when it dies
  float fightTime = 0;             // time limit in seconds; 0 means none
  int index = 0;                   // among locations of the same kind, from 0
  int scrollsAmount = 0;           // how many to collect before the boss portal opens

  std::string boss;
  std::string bossKilledEvent = "boss_lost";  // analytics event for killing the boss
  int bossSouls = 0;
  std::vector<const RewardChestItem*> bossChests;

  std::map<InteractiveType, float> interactives;  // spawn chance at each of their placeholders
};

struct TowerLocation : Location {
  TowerLocation();
  int LevelToDisplay() const override { return level; }
  std::string EnemyName() const override;  // the floor number instead of an enemy
  const TowerLocation* AsTower() const override { return this; }

  int towerFloor = 0;  // from 1
  float hpMultiplier = 0, dpsMultiplier = 0;
  std::map<MonsterType, int> monsterAmounts;
  // The monsters, dealt out in turn to this many groups and listed group by group.
  std::vector<MonsterType> MonstersInGroups(int groups) const;
};

// A boss of the maze, with its rewards.
struct MazeBossInfo {
  std::string id;
  int level = 0;
  Theme theme{};
  int recommendedPower = 0;
  int gold = 0, bossSouls = 0;
  float lootItemsWorth = 0, petItemsWorth = 0;  // not used by the game
  std::vector<const RewardChestItem*> rewardChests;
};

// A fight against a single enemy.
struct DuelLocation : Location {
  DuelLocation();
  int LevelToDisplay() const override { return level; }
};
struct MazeLocation : DuelLocation {
  MazeLocation(const MazeBossInfo& info, int bossIndex);
};
struct InvasionPortalsLocation : DuelLocation {
  InvasionPortalsLocation(std::string bossID, int bossLevel, int bossIndex, engine::DateTime day);

  engine::DateTime day;  // when this portal is open; the next day's portals lead to other bosses
};

// The rewards for a floor of the tower.
struct TowerRewards {
  int gold = 0, firstTimeScrolls = 0, scrolls = 0, enchantmentResources = 0;
  std::vector<const RewardChestItem*> rewardChests;
};

// The rewards for a boss of the portals.
struct InvasionPortalsRewards {
  std::string id;
  std::vector<const ImprovedRewardChestRow*> chests;  // from a table of their own
  int gold = 0, crystals = 0;
};

}  // namespace config
