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
  MonsterClass Class{};
  MonsterType Type{};
  int Level = 0;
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
  virtual int LevelToDisplay() const { return Index + 1; }          // beside the location's name
  virtual std::string EnemyName() const;                            // as shown to the player
  virtual const TowerLocation* AsTower() const { return nullptr; }  // null if this isn't a tower floor

  std::string Id, UIID, LocaleID;  // UIID isn't used
  int Level = 0;                   // how strong the enemies are
  config::Theme Theme{};
  std::vector<MonsterSignature> MonsterSignatures;

  // Selects the row of flow/Modes.cpp that handles the end of the fight. Don't use it for anything else: the other
  // differences between game modes are the properties below.
  config::Mode Mode = config::Mode::Dungeons;
  config::Layout Layout = config::Layout::Dungeon;
  bool IsBossFight = false;        // the run starts at the boss, or at the opponent
  bool MustKillAll = false;        // to win, the hero has to kill all monsters instead of the boss; only in the tower
  bool RewardsAfterFight = false;  // false only in dungeons, where the boss drops the rewards when it dies
  float FightTime = 0;             // time limit in seconds; 0 means none
  int Index = 0;                   // among locations of the same kind, from 0
  int ScrollsAmount = 0;           // how many to collect before the boss portal opens

  std::string Boss;
  std::string BossKilledEvent = "boss_lost";  // analytics event for killing the boss
  int BossSouls = 0;
  std::vector<const RewardChestItem*> BossChests;

  std::map<InteractiveType, float> Interactives;  // spawn chance at each of their placeholders
};

struct TowerLocation : Location {
  TowerLocation();
  int LevelToDisplay() const override { return Level; }
  std::string EnemyName() const override;  // the floor number instead of an enemy
  const TowerLocation* AsTower() const override { return this; }

  int TowerFloor = 0;  // from 1
  float HpMultiplier = 0, DpsMultiplier = 0;
  std::map<MonsterType, int> MonsterAmounts;
  // The monsters, dealt out in turn to this many groups and listed group by group.
  std::vector<MonsterType> MonstersInGroups(int groups) const;
};

// A boss of the maze, with its rewards.
struct MazeBossInfo {
  std::string ID;
  int Level = 0;
  config::Theme Theme{};
  int RecommendedPower = 0;
  int Gold = 0, BossSouls = 0;
  float LootItemsWorth = 0, PetItemsWorth = 0;  // not used by the game
  std::vector<const RewardChestItem*> RewardChests;
};

// A fight against a single enemy.
struct DuelLocation : Location {
  DuelLocation(config::Mode mode, config::Layout layout, const char* id, const char* localeID);
  int LevelToDisplay() const override { return Level; }
};
struct MazeLocation : DuelLocation {
  MazeLocation(const MazeBossInfo& boss, int index);
};
struct InvasionPortalsLocation : DuelLocation {
  InvasionPortalsLocation(std::string boss, int level, int index, engine::DateTime day);

  engine::DateTime Day;  // when this portal is open; the next day's portals lead to other bosses
};

// The rewards for a floor of the tower.
struct TowerRewards {
  int Gold = 0, FirstTimeScrolls = 0, Scrolls = 0, EnchantmentResources = 0;
  std::vector<const RewardChestItem*> RewardChests;
};

// The rewards for a boss of the portals.
struct InvasionPortalsRewards {
  std::string ID;
  std::vector<const ImprovedRewardChestRow*> Chests;  // from a table of their own
  int Gold = 0, Crystals = 0;
};

}  // namespace config
