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

// Where the hero fights, whom, and for how long. The main dungeons and the floors of the tower are in the store; fights
// in the maze, the portals and the arena make their own when they start. What differs between the ways to fight, each
// location says by itself: nobody else asks for its `Mode` but the row of that in flow/Modes.cpp, which books how the
// fight has ended.
namespace online {
struct ArenaBotDto;
}

namespace config {

// One kind of monster, as locations ask for it.
struct MonsterSignature {
  MonsterClass Class{};
  MonsterType Type{};
  int Level = 0;
};

// The ways to fight. The road is that of the dungeons.
enum class Mode { Road, Tower, Maze, Portals, Arena };

struct BaseLocation {
  virtual ~BaseLocation() = default;

  std::string Id, UIID, LocaleID;
  int Level = 0;  // of the monsters
  bool IsAssigned = false;
  config::LevelClass LevelClass{};
  std::vector<MonsterSignature> MonsterSignatures;
};

// The rooms in which it is fought.
enum class Ground {
  Dungeon,   // one after the other, and behind a portal that of the boss
  BossRoom,  // that alone
  TowerRoom,
  ArenaRoom
};

struct TowerLocation;

struct DungeonLocation : BaseLocation {
  virtual int LevelToDisplay() const { return Index + 1; }
  virtual std::string Foe() const;                                  // whom he fights there, as the player reads it
  virtual const TowerLocation* AsTower() const { return nullptr; }  // with what only that has

  config::Mode Mode = config::Mode::Road;
  config::Ground Ground = config::Ground::Dungeon;
  bool IsBossFight = false;  // the run goes straight to the boss
  bool AllMustFall = false;  // for a victory; else the boss
  bool PaysAtEnd = false;    // else the boss has a treasure, which lies where he falls
  float FightTime = 0;       // seconds in which it must be won; 0 for as long as it takes
  int Index = 0;             // place among those of its kind, from 0
  int ScrollsAmount = 0;     // to be gathered before the boss's portal opens

  std::string Boss;
  std::string SlainBoss = "boss_lost";  // what reports call it when he falls
  int BossSouls = 0;
  std::vector<const RewardChestItem*> BossChests;
  std::shared_ptr<const online::ArenaBotDto> Opponent;  // another player's hero, in place of boss and monsters

  std::map<InteractiveType, float> Interactives;  // how often each stands in a room
};

struct TowerLocation : DungeonLocation {
  TowerLocation();
  int LevelToDisplay() const override { return Level; }
  std::string Foe() const override;  // the floor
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
  float LootItemsWorth = 0, PetItemsWorth = 0;
  std::vector<const RewardChestItem*> RewardChests;
};

// A fight against a single foe, whose level it shows.
struct DuelLocation : DungeonLocation {
  DuelLocation(config::Mode mode, const char* id, const char* localeID);
  int LevelToDisplay() const override { return Level; }
};
struct ArenaLocation : DuelLocation {
  ArenaLocation(std::shared_ptr<const online::ArenaBotDto> opponent, std::string name, int level);
  std::string Foe() const override { return Name; }

  std::string Name;  // the opponent's
};
struct MazeLocation : DuelLocation {
  MazeLocation(const MazeBossInfo& boss, int index);
};
struct InvasionPortalsLocation : DuelLocation {
  InvasionPortalsLocation(std::string boss, int level, int index, engine::DateTime day);

  engine::DateTime Day;  // whose portal it is: the next day's lead to others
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
