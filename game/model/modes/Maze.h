#pragma once
#include "engine/core/Event.h"
#include "game/model/loot/LootManager.h"
#include "game/model/modes/TokenManager.h"

namespace model {

namespace save {
struct Dungeon;
}

// How far a hero has come in the maze. Its bosses stand in a row: he may fight all up to the first that he has not
// beaten. Each that falls costs him a token. One that he has beaten may be skipped after a video, for the same price
// and reward.
class Maze {
 public:
  static constexpr int FirstLevel() { return 25; }  // of the hero, from which it is open

  Maze(Player& account, model::LootManager& loot);

  int MazeTokens() { return tokens.Tokens(); }
  engine::TimeSpan TimeToMoreTokens() { return tokens.TimeToMore(); }
  const std::vector<config::MazeBossInfo>& Bosses() const { return stuff.MazeBosses; }
  int LastUnlockedBossIndex() const;  // behind the last one once all are beaten
  void SetLastUnlockedBossIndex(int value);
  bool WasUnlocked(int boss) const { return boss <= LastUnlockedBossIndex(); }
  bool WasDefeated(int boss) const { return boss < LastUnlockedBossIndex(); }

  // They answer what was won, and the hero has it already.
  Loot OnBossDefeated(int boss, const Finder& finder);
  Loot BlitzBoss(int boss, const Finder& finder);

  engine::Event<> OnChanged;

 private:
  Loot Reward(int boss, const Finder& finder);

  Player& account;
  Character& hero;
  const config::StuffTables& stuff;
  model::LootManager& loot;
  save::Dungeon& progress;
  TokenManager tokens;
};

}  // namespace model
