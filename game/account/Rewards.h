#pragma once
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "game/model/loot/LootPiece.h"
#include "game/online/Messages.h"
#include "game/online/NetworkClient.h"

namespace config {
struct SpecialProductsRow;
}
namespace model {
class Hero;
class SavedGame;
}  // namespace model
namespace shop {
class Shop;
}

namespace account {

online::CharacterType TypeOf(const model::Hero& hero);  // the game server's name for the class

// What the player got with a reward, for the screens that show it.
struct GivenReward {
  std::string title;       // text key
  model::ShownLoot items;  // everything in `loot`, and the gear of a set if the reward contains one
  const config::SpecialProductsRow* companion = nullptr;
  model::Loot loot;
};

// Rewards from the game server, such as gifts and prizes.
//
// 1. UpdateRewards asks for a list of the rewards that the player can have.
// 2. The game claims them one after another. The server answers with the contents, which the player gets immediately.
// 3. A screen takes the reward from this class and shows it.
//
// The player gets each reward exactly once, because its ID is saved together with the contents:
// - If the game crashes before it has saved, both are lost. The server lists a reward until it has seen a save with its
//   ID, so it lists this one again.
// - If the server hasn't seen the save yet, it lists a reward that the player already has. But the game finds its ID in
//   the save, and doesn't claim it again.
class Rewards : public engine::Referable {
 public:
  Rewards(online::NetworkClient& client, model::SavedGame& savedGame, shop::Shop& shop);

  void UpdateRewards();  // no-op while IsUpdating
  bool IsUpdating() const { return listRequest || claimRequest || !toClaim.empty(); }
  void Update();  // call every frame to process the server's answers

  // Gives the player these rewards right now, and saves the game. They needn't come from the list: for example, the
  // prizes of an arena fight are part of its result.
  void Give(const std::vector<online::RewardDto>& rewards);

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

  void ReceiveList(std::vector<online::RewardDto> rewards);
  void ClaimNext();
  void ReceiveClaimed(const online::RewardDto& reward);
  GivenReward GiveContents(const online::ResourceContainerDto& contents, const std::string& reason);
  std::optional<GivenReward> Take(std::deque<Unseen>::iterator reward);

  online::NetworkClient& client;
  model::SavedGame& savedGame;
  shop::Shop& shop;
  std::optional<engine::Operation<online::GetRewardsResponse>> listRequest;
  std::deque<online::RewardDto> toClaim;  // the rest of the list
  std::optional<engine::Operation<online::ConsumeRewardResponse>> claimRequest;
  std::deque<Unseen> unseen;
};

}  // namespace account
