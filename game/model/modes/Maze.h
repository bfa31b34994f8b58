#pragma once
#include "game/model/loot/LootRules.h"
#include "game/model/modes/EntryTokens.h"

namespace model {

namespace save {
struct Dungeon;
}

// A hero's progress in the maze. The bosses have a fixed order, and all up to the first undefeated one can be fought.
// Each victory costs a token. After watching a video, the hero can skip a defeated boss for the same price and reward.
class Maze {
 public:
  static constexpr int FirstLevel() { return 25; }  // hero level of the lesson that unlocks it

  Maze(Account& account, model::LootRules& loot);

  int MazeTokens() { return tokens.Tokens(); }
  engine::TimeSpan TimeToMoreTokens() { return tokens.TimeToMore(); }
  const std::vector<config::MazeBossInfo>& Bosses() const;
  int LastUnlockedBossIndex() const;  // one past the last boss once all are defeated
  void SetLastUnlockedBossIndex(int value);
  bool WasUnlocked(int boss) const { return boss <= LastUnlockedBossIndex(); }
  bool WasDefeated(int boss) const { return boss < LastUnlockedBossIndex(); }

  // Both give the hero the reward, and return it for display.
  Loot OnBossDefeated(int boss, const LootRecipient& recipient);
  Loot BlitzBoss(int boss, const LootRecipient& recipient);

 private:
  Loot PayAndReward(int boss, const LootRecipient& recipient);  // pays with a token

  Account& account;
  Hero& hero;
  const config::Tables& tables;
  model::LootRules& loot;
  save::Dungeon& progress;
  EntryTokens tokens;
};

}  // namespace model
