#pragma once
#include "game/config/TaskIDs.h"
#include "game/model/loot/LootInfo.h"

namespace model {

// What a task pays: crystals, souls, or as much gold.
Loot RewardThePlayer(Player& account, config::TaskIDs task, config::TaskRewardType type, int amount);

}  // namespace model
