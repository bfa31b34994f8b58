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

// What the player got with a reward, for the screens that show it.
struct GivenReward {
  std::string title;      // text key; may be empty
  model::LootView items;  // everything in `loot`, and the gear of a set if the reward contains one
  const config::SpecialProductsMap* companion = nullptr;
  model::Loot loot;
};

// Rewards that the game server has for the player, such as gifts and prizes.
//
// UpdateRewards asks for a list of them. Then the game claims one after the other: it sends the ID, and the server
// answers with the contents, which the player gets immediately. Finally, a screen shows the reward.
//
// The player gets each reward exactly once, even if the game crashes or an answer is lost. The save contains the IDs of
// rewards that the player has got, and the game doesn't claim these again. The server lists a reward until it has seen
// a save with its ID. So if a reward is lost together with an unsaved change, the server lists it again.
class Rewards : public engine::Referable {
 public:
  Rewards(online::NetworkClient& client, model::Data& data, shop::Shop& shop);

  void UpdateRewards();  // no-op while IsUpdating
  bool IsUpdating() const { return listRequest || consumeRequest || !waiting.empty(); }
  void Update();  // call every frame to process the server's answers

  // Gives the player these gifts, which didn't come with the list. Doesn't check whether they have got them before.
  void Give(const std::vector<online::RewardDto>& gifts);

  // Rewards that the player has got, but no screen has shown yet.
  bool HasUnseen(online::RewardPlacement placement) const;
  std::optional<GivenReward> TakeUnseen(online::RewardPlacement placement);
  std::optional<GivenReward> TakeUnseen(online::RewardSource source);

 private:
  struct Unseen {
    online::RewardPlacement placement;
    online::RewardSource source;
    GivenReward given;
  };

  // In this order
  void ReceiveList(std::vector<online::RewardDto> rewards);
  void ClaimNext();
  void ReceiveClaimed(const online::RewardDto& reward);
  GivenReward GiveContents(const online::ResourceContainerDto& contents, const std::string& reason);
  std::optional<GivenReward> Take(std::deque<Unseen>::iterator reward);

  online::NetworkClient& client;
  model::Data& data;
  shop::Shop& shop;
  std::optional<engine::Operation<online::GetRewardsResponse>> listRequest;
  std::deque<online::RewardDto> waiting;  // to be claimed
  std::optional<engine::Operation<online::ConsumeRewardResponse>> consumeRequest;
  std::deque<Unseen> unseen;
};

}  // namespace account
