/*
 * Maps a rarity to the action for found gear by using its number as an array index, and saves the
 * actions as plain integers in that order.
 */
#include "game/model/account/AutoOperationLootSetting.h"

#include <algorithm>

#include "game/model/Context.h"

namespace model {

std::vector<int> AutoOperationLootSetting::Write() const {
  std::vector<int> saved;
  for (const ActionType action : actions) saved.push_back(static_cast<int>(action));
  return saved;
}

void AutoOperationLootSetting::Read(const std::vector<int>& saved) {
  // A shorter list leaves the remaining rarities as they were, and surplus numbers are ignored.
  for (size_t i = 0; i < std::min(saved.size(), actions.size()); ++i) actions[i] = static_cast<ActionType>(saved[i]);
}

AutoOperationLootSetting::ActionType AutoOperationLootSetting::GetSetting(config::RarityEnum rarity) const {
  const auto index = static_cast<size_t>(rarity);
  return index < actions.size() ? actions[index] : ActionType::None;
}

void AutoOperationLootSetting::ChangeSetting(config::RarityEnum rarity, ActionType action) {
  // Choosing the same action again returns before MarkChanged.
  if (GetSetting(rarity) == action) return;
  actions.at(static_cast<size_t>(rarity)) = action;
  context.MarkChanged();
}

}  // namespace model
