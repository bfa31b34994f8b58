#pragma once
#include <array>
#include <vector>

#include "game/config/Rarity.h"

namespace model {

struct Context;

// The player's choice of what happens to found gear, by rarity. Special gear is always kept, and so is gear that the
// hero needs: see `LootPiece::PickUp`.
class AutoOperationLootSetting {
 public:
  // Saves contain these numbers, so only add new members at the end.
  enum class ActionType { Sell, Recycle, None };

  explicit AutoOperationLootSetting(Context& context) : context(context) { actions.fill(ActionType::None); }
  std::vector<int> Write() const;
  void Read(const std::vector<int>& saved);

  ActionType GetSetting(config::RarityEnum rarity) const;
  void ChangeSetting(config::RarityEnum rarity, ActionType action);

 private:
  Context& context;
  std::array<ActionType, 4> actions;  // for Common to Legendary
};

}  // namespace model
