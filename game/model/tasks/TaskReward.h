#pragma once
#include "game/config/TaskIDs.h"
#include "game/model/loot/LootPiece.h"

namespace model {

// Gives the hero the reward of a task: crystals, souls or gold.
Loot GiveTaskReward(Account& account, config::TaskIDs task, config::TaskRewardType type, int amount);

}  // namespace model
