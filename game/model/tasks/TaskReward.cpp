#include "game/model/tasks/TaskReward.h"

#include "engine/core/Enumeration.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/items/ItemFactory.h"

namespace model {

Loot RewardThePlayer(Player& account, config::TaskIDs task, config::TaskRewardType type, int amount) {
  LootInfo reward = SoftInfo(amount);
  if (type == config::TaskRewardType::Crystals) reward = HardInfo(amount);
  if (type == config::TaskRewardType::ShardsOfSouls) {
    const ItemFactory items(account.GetSelectedCharacter().Context().stuff);
    reward = LootInfo::FromItem(items.GetResource(Resource::ResourceEnum::Soul, config::RarityEnum::Common, amount));
  }
  Loot loot{std::move(reward)};
  Grant(loot, account, {"task_reward", {{"source", engine::NameOf(task)}}});
  return loot;
}

}  // namespace model
