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

online::CharacterType TypeOf(const model::Character& hero);  // as the game server calls it

// What the player has got, for the window that tells him.
struct GivenReward {
  std::string title;  // a term, or empty
  model::LootView things;
  const config::SpecialProductsMap* companion = nullptr;
  model::Loot loot;  // gold, crystals, gems and gear among them
};

// What waits for the player at the server. It is his as soon as the server has confirmed it. Whatever happens in
// between, he gets it once: the save knows the last few hundred by their ids, and the server lists one until it has
// seen such a save.
class Rewards : public engine::Referable {
 public:
  Rewards(online::NetworkClient& client, model::Data& data, shop::Shop& shop);

  void UpdateRewards();  // asks what waits, and takes it
  bool IsAsking() const { return listed || consumed || !waiting.empty(); }
  void Update();                                           // each frame: looks for answers
  void Give(const std::vector<online::RewardDto>& gifts);  // at once, whatever else he has had

  // What he has not been told of yet.
  bool HasGiven(online::RewardPlacement placement) const;
  std::optional<GivenReward> TakeGiven(online::RewardPlacement placement);

 private:
  void Receive(std::vector<online::RewardDto> rewards);
  void ConsumeNext();
  void Take(const online::RewardDto& reward);
  GivenReward HandOver(const online::ResourceContainerDto& goods, const std::string& reason);

  online::NetworkClient& client;
  model::Data& data;
  shop::Shop& shop;
  std::optional<engine::Operation<online::GetRewardsResponse>> listed;
  std::vector<online::RewardDto> waiting;  // the next one last
  std::optional<engine::Operation<online::ConsumeRewardResponse>> consumed;
  std::deque<std::pair<online::RewardPlacement, GivenReward>> given;
};

}  // namespace account
