#pragma once
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "game/model/loot/LootInfo.h"
#include "game/online/Messages.h"
#include "game/online/NetworkClient.h"

namespace config {
struct SpecialProductsMap;
}
namespace model {
class Character;
class Data;
}  // namespace model
namespace shop {
class Shop;
}

namespace account {

online::CharacterType TypeOf(const model::Character& hero);  // the game server's name for the class

// A reward that the player has received, for the window that shows it.
struct GivenReward {
  std::string title;  // text key; may be empty
  model::LootView items;
  const config::SpecialProductsMap* companion = nullptr;
  model::Loot loot;  // `items` without the gear of a set; for the result of a fight
};

// Rewards that are waiting for the player on the server. They are granted once the server confirms them, and exactly
// once, whatever happens in between: the save remembers the ids of the last few hundred, and the server lists a reward
// until it has seen a save that contains it.
class Rewards : public engine::Referable {
 public:
  Rewards(online::NetworkClient& client, model::Data& data, shop::Shop& shop);

  void UpdateRewards();  // asks for waiting rewards and claims them
  bool IsUpdating() const { return listRequest || consumeRequest || !waiting.empty(); }
  void Update();                                           // call every frame to process answers
  void Give(const std::vector<online::RewardDto>& gifts);  // immediately, without checking for duplicates

  // Rewards that the player hasn't been shown yet.
  bool HasUnseen(online::RewardPlacement placement) const;
  std::optional<GivenReward> TakeUnseen(online::RewardPlacement placement);
  std::optional<GivenReward> TakeUnseen(online::RewardSource source);

 private:
  struct Unseen {
    online::RewardPlacement placement;
    online::RewardSource source;
    GivenReward given;
  };

  void Receive(std::vector<online::RewardDto> rewards);
  void ConsumeNext();
  void Grant(const online::RewardDto& reward);
  GivenReward GrantContents(const online::ResourceContainerDto& contents, const std::string& reason);
  std::optional<GivenReward> Take(std::deque<Unseen>::iterator reward);

  online::NetworkClient& client;
  model::Data& data;
  shop::Shop& shop;
  std::optional<engine::Operation<online::GetRewardsResponse>> listRequest;
  std::vector<online::RewardDto> waiting;  // in reverse order: the next one is last
  std::optional<engine::Operation<online::ConsumeRewardResponse>> consumeRequest;
  std::deque<Unseen> unseen;
};

}  // namespace account
