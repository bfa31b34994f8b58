/*
 * Keeps the hero's maze progress as one saved number, the index of the furthest unlocked boss. A
 * victory and a skip share the same payment: one token is spent, then the loot is rolled, granted
 * and returned for display. Only a victory can move the progress on.
 */
#include "game/model/modes/Maze.h"

#include <algorithm>

#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/Task.h"

namespace model {

// `tokens` is built from `progress.timer`, so `progress` has to stay declared before it in the
// class.
Maze::Maze(Account& account, model::LootRules& loot)
    : account(account),
      hero(account.SelectedHero()),
      tables(hero.Context().tables),
      loot(loot),
      progress(hero.Record().progress.maze),
      tokens(hero, config::TokenTypesEnum::Maze, progress.timer) {
  progress.max = std::max(0, progress.max);  // negative in a damaged save, which would lock all bosses
}

const std::vector<config::MazeBossInfo>& Maze::Bosses() const {
  return tables.mazeBosses;
}

int Maze::LastUnlockedBossIndex() const {
  return progress.max;
}

void Maze::SetLastUnlockedBossIndex(int value) {
  // The size itself is allowed: with 10 bosses, 10 means that all are defeated.
  progress.max = std::clamp(value, 0, static_cast<int>(Bosses().size()));
  hero.Context().MarkChanged();
}

// A token pays for the victory, not for the fight: after a defeat the hero keeps it.
Loot Maze::PayAndReward(int boss, const LootRecipient& recipient) {
  tokens.DecreaseTokens(1, "maze");
  Loot won = loot.GetMazeBossLoot(Bosses().at(static_cast<size_t>(boss)), recipient, hero.rolls.Take("maze"));
  Grant(won, account, "maze_loot");
  hero.ReportDeed(Deed::BeatMazeBoss);
  return won;
}

Loot Maze::OnBossDefeated(int boss, const LootRecipient& recipient) {
  const Loot won = PayAndReward(boss, recipient);
  // Beating an earlier boss again must not lower the progress: at 5, a win over boss 2 would set
  // it to 3.
  if (boss == progress.max) SetLastUnlockedBossIndex(boss + 1);
  return won;
}

Loot Maze::BlitzBoss(int boss, const LootRecipient& recipient) {
  const Loot won = PayAndReward(boss, recipient);
  hero.Context().analytics.ReportEvent("maze_boss_blitz", {{"location", boss + 1}});
  return won;
}

}  // namespace model
