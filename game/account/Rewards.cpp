/*
 * Fetches rewards from the server, claims them one by one, puts their contents into the save and
 * keeps them until the interface shows them. UpdateRewards only sends the request for the list;
 * Update has to be called repeatedly, since it polls the answers and sends the next claim. A
 * claimed reward passes through ReceiveClaimed to Give, which saves the game and queues the result
 * in unseen. TakeUnseen then removes it from there. The ids of granted rewards in the save keep a
 * reward from being claimed again when a list still contains it.
 */
#include "game/account/Rewards.h"

#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "game/config/ItemRecords.h"
#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/foundation/Log.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/ItemPrices.h"
#include "game/model/save/Save.h"
#include "game/shop/Shop.h"

namespace account {

using online::RewardDto;

// The server request knows two types here, so a hero of any class but Dwarf counts as Drow.
online::CharacterType TypeOf(const model::Hero& hero) {
  return hero.playerClass == config::PlayerClass::Dwarf ? online::CharacterType::Dwarf : online::CharacterType::Drow;
}

namespace {

// Gear and special sets can have two comma-separated ids. The first is for the dwarf, the second for the drow.
std::string IdFor(const model::Hero& hero, const std::string& id) {
  // "axe_1,bow_1" gives "axe_1" for the dwarf and "bow_1" for the drow. With a single id, front
  // and back are the same, so both get it.
  const std::vector<std::string_view> ids = engine::Split(id, ',');
  return std::string(TypeOf(hero) == online::CharacterType::Dwarf ? ids.front() : ids.back());
}

void AddGear(model::Loot& loot, const model::Hero& hero, const std::string& id) {
  const model::Context& context = hero.Context();
  const config::EquipmentTiersRow* row = context.tables.equipments.Find(IdFor(hero, id));
  const bool isUsable = row && config::Includes(row->PlayerClass, hero.playerClass);
  // Gear that is unknown or made for another class is logged and left out, but the rest of the
  // reward is still given.
  if (!isUsable) return LOG_ERROR("A reward contains no gear for this hero: {}", id);
  const model::ItemFactory items(context.tables);
  constexpr auto rarity = config::RarityEnum::Legendary;
  auto attributes = items.GetRandomAttributes(row->Type, rarity, row->ItemLvl, context.random);
  loot.push_back(model::GearLoot(items.GetGear(*row, rarity, std::move(attributes))));
}

void AddGem(model::Loot& loot, const model::Hero& hero, const online::GemResourceDto& gem) {
  const config::Tables& tables = hero.Context().tables;
  const auto type = engine::TryParse<model::Gem::GemTypeEnum>(gem.Type);
  // The type is tested first because GemMaxLevel needs a valid one. Levels from 1 up to that
  // maximum are accepted.
  if (!type || gem.Level < 1 || gem.Level > model::ItemPrices(tables).GemMaxLevel(*type))
    return LOG_ERROR("A reward contains an unknown gem: {} {}", gem.Type, gem.Level);
  loot.push_back(model::LootPiece::FromItem(model::ItemFactory(tables).GetGem(*type, gem.Level)));
}

// Null if the reward has no such product for this hero.
template <class Dto>
const config::SpecialProductsRow* FindProduct(const model::Hero& hero, const std::optional<Dto>& wanted,
                                              config::ProductClassEnum kind) {
  // A reward without this kind of product is normal, so nothing is logged. An id that leads to no
  // usable product is an error.
  if (!wanted) return nullptr;
  const auto* product = hero.Context().tables.specialShopProducts.Find(IdFor(hero, wanted->Id));
  // The kind is checked too, so that the id of a companion in the field for a set isn't given as a
  // set.
  const bool isUsable =
      product && product->ProductClass == kind && config::Includes(product->PlayerClass, hero.playerClass);
  if (isUsable) return product;
  LOG_ERROR("A reward contains no {} for this hero: {}", engine::NameOf(kind), wanted->Id);
  return nullptr;
}

// The game chooses the titles of its own rewards. A newer server could name a text that this version doesn't have.
std::string TitleOf(const RewardDto& reward) {
  using enum online::RewardSource;
  switch (reward.SourceType) {
    case ArenaSeasonPlacesRewards:
      return "arena_seasonover";
    case ArenaSeasonStarsRewards:
      // Also the source of gifts from older servers, which didn't set one. Those don't belong to the arena.
      return reward.Placement == online::RewardPlacement::Arena ? "arena_seasonstars" : "uilabel_reward_title";
    case ArenaSeasonLeagueEnterReward:
      return "arena_newleague";
    case OfferwallReward:
      return "uilabel_reward_offerwall";
    default:
      return engine::HasTerm(reward.LocaleId) ? reward.LocaleId : "uilabel_reward_title";
  }
}

}  // namespace

Rewards::Rewards(online::NetworkClient& client, model::SavedGame& savedGame, shop::Shop& shop)
    : client(client), savedGame(savedGame), shop(shop) {}

// Claiming

void Rewards::UpdateRewards() {
  // A second request would replace listRequest, and the first answer would be lost.
  if (IsUpdating()) return;
  const online::RewardsRequest request{TypeOf(savedGame.Hero()), engine::GameVersion()};
  listRequest = client.Send<online::GetRewardsResponse>("get_rewards", request);
}

void Rewards::Update() {
  if (listRequest && listRequest->Done()) {
    // Copied because the reset in the next line destroys the original. The reset comes before the
    // answer is handled, so a failed request also frees its place.
    const auto response = *listRequest;
    listRequest.reset();
    if (response.Succeeded()) ReceiveList(response.Value().rewards);
  }
  if (claimRequest && claimRequest->Done()) {
    const auto response = *claimRequest;
    claimRequest.reset();
    // If that has failed, the player doesn't get this reward now. It will be on the next list again.
    if (response.Succeeded() && response.Value().reward) ReceiveClaimed(*response.Value().reward);
  }
  // Only one claim is under way at a time. As this comes last, a list or claim that has just been
  // answered leads to the next claim in the same call.
  if (!claimRequest && !toClaim.empty()) ClaimNext();
}

void Rewards::ReceiveList(std::vector<RewardDto> rewards) {
  const std::vector<std::string>& grantedIds = savedGame.Account().Record().grantedRewards;
  // If the list has A, B and C and the save already has B, only A and C are claimed. The new list
  // replaces what was left of the previous one.
  std::erase_if(rewards, [&](const RewardDto& reward) { return std::ranges::count(grantedIds, reward.Id) > 0; });
  toClaim.assign(rewards.begin(), rewards.end());
}

void Rewards::ClaimNext() {
  const online::ConsumeRewardRequest request{TypeOf(savedGame.Hero()), toClaim.front().Id};
  // Removed before the answer is known, so a failed claim isn't repeated until another list
  // arrives. The request has taken the id by then. The queue must not be empty, which Update
  // checks.
  toClaim.pop_front();
  claimRequest = client.Send<online::ConsumeRewardResponse>("consume_reward", request);
}

void Rewards::ReceiveClaimed(const RewardDto& reward) {
  // The save keeps the IDs of the last 500 rewards. That is more than this server needs, but players can change to
  // another one, which may still list old rewards.
  constexpr size_t maxIds = 500;
  std::vector<std::string>& grantedIds = savedGame.Account().Record().grantedRewards;
  // Must come before Give. Otherwise, the save written there would contain the reward without its
  // id, and a later list could grant it a second time.
  grantedIds.push_back(reward.Id);
  // New ids go to the back, so the 501st pushes out the oldest at the front.
  if (grantedIds.size() > maxIds) grantedIds.erase(grantedIds.begin());

  Give({reward});  // also saves the ID
}

// Giving

void Rewards::Give(const std::vector<RewardDto>& rewards) {
  for (const RewardDto& reward : rewards) {
    GivenReward given = GiveContents(reward.Container, std::string(engine::NameOf(reward.SourceType)));
    const bool isEmpty = given.items.empty() && !given.companion;
    // Nothing is left to show if, for example, the only gem was unknown. Such a reward isn't
    // queued, but the save below is still written.
    if (isEmpty) continue;
    given.title = TitleOf(reward);
    unseen.push_back({reward.Placement, reward.SourceType, std::move(given)});
  }
  // Saves once after the loop, so several rewards are written together.
  savedGame.ForceSave();
}

GivenReward Rewards::GiveContents(const online::ResourceContainerDto& contents, const std::string& reason) {
  const model::Hero& hero = savedGame.Hero();
  GivenReward given;
  // Amounts of 0 or less add no loot.
  if (contents.Hard && contents.Hard->Amount > 0) given.loot.push_back(model::CrystalLoot(contents.Hard->Amount));
  if (contents.Soft && contents.Soft->Amount > 0) given.loot.push_back(model::GoldLoot(contents.Soft->Amount));
  for (const auto& gem : contents.Gems) AddGem(given.loot, hero, gem);
  for (const auto& item : contents.InventoryItems) AddGear(given.loot, hero, item.Id);
  Grant(given.loot, savedGame.Account(), reason);
  // This assignment replaces the whole list, so it has to come before the gear of a special set is
  // appended.
  given.items = ViewOf(given.loot);

  if (const auto* set = FindProduct(hero, contents.SpecialSet, config::ProductClassEnum::SpecialEquipmentSet)) {
    // These entries are only for showing. The set itself is given by the shop in the next step and
    // doesn't go through Grant.
    for (const auto& gear : shop.special.GetProductEquipmentSet(*set)) given.items.push_back(gear);
    shop.special.Give(*set);
  }
  const auto* companion = FindProduct(hero, contents.Companion, config::ProductClassEnum::Companion);
  // The companion is shown only if the shop reports that it was given.
  if (companion && shop.special.Give(*companion)) given.companion = companion;
  return given;
}

// Showing

bool Rewards::HasUnseen(online::RewardPlacement placement) const {
  return std::ranges::count(unseen, placement, &Unseen::placement) > 0;
}

std::optional<GivenReward> Rewards::TakeUnseen(online::RewardPlacement placement) {
  // Finds the oldest match, since Give appends at the back. Both overloads take from the same
  // queue, so a reward taken by placement can't be taken again by source.
  return Take(std::ranges::find(unseen, placement, &Unseen::placement));
}
std::optional<GivenReward> Rewards::TakeUnseen(online::RewardSource source) {
  return Take(std::ranges::find(unseen, source, &Unseen::source));
}
// Expects an iterator into unseen; its end means that nothing matched and gives an empty result.
std::optional<GivenReward> Rewards::Take(std::deque<Unseen>::iterator reward) {
  if (reward == unseen.end()) return {};
  // Moved out first, because erase destroys the entry.
  GivenReward taken = std::move(reward->given);
  unseen.erase(reward);
  return taken;
}

}  // namespace account
