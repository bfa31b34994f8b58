/*
 * Builds a single piece of loot from a task's reward type and amount, grants it to the account
 * with the task as its source, and returns it.
 */
#include "game/model/tasks/TaskReward.h"

#include "engine/core/Enumeration.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/items/ItemFactory.h"

namespace model {

Loot GiveTaskReward(Account& account, config::TaskIDs task, config::TaskRewardType type, int amount) {
  // Gold is also the fallback for each type that isn't checked below.
  LootPiece reward = GoldLoot(amount);
  if (type == config::TaskRewardType::Crystals) reward = CrystalLoot(amount);
  if (type == config::TaskRewardType::ShardsOfSouls) {
    const ItemFactory items(account.SelectedHero().Context().tables);
    reward = LootPiece::FromItem(items.GetResource(Resource::ResourceEnum::Soul, config::RarityEnum::Common, amount));
  }
  Loot loot{std::move(reward)};
  Grant(loot, account, {"task_reward", {{"source", engine::NameOf(task)}}});
  return loot;
}

}  // namespace model
