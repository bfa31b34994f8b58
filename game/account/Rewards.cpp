#include "game/account/Rewards.h"

#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "game/foundation/Log.h"
#include "game/model/account/Data.h"
#include "game/model/items/CraftStuff.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/save/Save.h"
#include "game/shop/Shop.h"

namespace account {

using online::RewardDto;

online::CharacterType TypeOf(const model::Character& hero) {
  return hero.Class == config::PlayerClass::Dwarf ? online::CharacterType::Dwarf : online::CharacterType::Drow;
}

namespace {

// For two comma-separated ids, the first is for the dwarf.
std::string IdFor(const model::Character& hero, const std::string& id) {
  const std::vector<std::string_view> ids = engine::Split(id, ',');
  return std::string(TypeOf(hero) == online::CharacterType::Dwarf ? ids.front() : ids.back());
}

void AddGear(model::Loot& loot, const model::Character& hero, const std::string& id) {
  const model::Context& context = hero.Context();
  const config::EquipmentTiersMap* make = context.stuff.Equipments.Find(IdFor(hero, id));
  if (!make) return LOG_ERROR("A reward contains unknown gear: {}", id);
  const model::ItemFactory items(context.stuff);
  constexpr auto rarity = config::RarityEnum::Legendary;
  loot.push_back(
      model::GearLootInfo(items.GetGear(make->Type, rarity, make->ItemLvl, {hero.Class, hero.Sex}, make->IsSpecial,
                                        items.GetRandomAttributes(make->Type, rarity, make->ItemLvl, context.random))));
}

void AddGem(model::Loot& loot, const model::Character& hero, const online::GemResourceDto& gem) {
  const config::StuffTables& stuff = hero.Context().stuff;
  const auto type = engine::TryParse<model::Gem::GemTypeEnum>(gem.Type);
  if (!type || gem.Level < 1 || gem.Level > model::CraftStuff(stuff).GemMaxLevel(*type))
    return LOG_ERROR("A reward contains an unknown gem: {} {}", gem.Type, gem.Level);
  loot.push_back(model::LootInfo::FromItem(model::ItemFactory(stuff).GetGem(*type, gem.Level)));
}

}  // namespace

Rewards::Rewards(online::NetworkClient& client, model::Data& data, shop::Shop& shop)
    : client(client), data(data), shop(shop) {}

void Rewards::UpdateRewards() {
  if (IsAsking()) return;
  const online::RewardsRequest request{TypeOf(data.Hero()), engine::GameVersion()};
  listed = client.Ask<online::GetRewardsResponse>("get_rewards", request);
}

void Rewards::Update() {
  if (listed && listed->Done()) {
    const auto answer = *std::exchange(listed, {});
    if (answer.Succeeded()) Receive(answer.Value().rewards);
  }
  if (consumed && consumed->Done()) {
    const auto answer = *std::exchange(consumed, {});
    if (answer.Succeeded() && answer.Value().reward) Take(*answer.Value().reward);
  }
  if (!consumed && !waiting.empty()) ConsumeNext();
}

void Rewards::Receive(std::vector<RewardDto> rewards) {
  const std::vector<std::string>& known = data.Player().Record().GrantedRewards;
  std::erase_if(rewards, [&](const RewardDto& reward) { return std::ranges::count(known, reward.Id) > 0; });
  waiting.assign(rewards.rbegin(), rewards.rend());
}

// If the server doesn't confirm a reward, it's left for another day and the next one follows.
void Rewards::ConsumeNext() {
  const online::ConsumeRewardRequest request{TypeOf(data.Hero()), waiting.back().Id};
  waiting.pop_back();
  consumed = client.Ask<online::ConsumeRewardResponse>("consume_reward", request);
}

void Rewards::Give(const std::vector<RewardDto>& gifts) {
  for (const RewardDto& reward : gifts) {
    GivenReward mine = HandOver(reward.Container, std::string(engine::NameOf(reward.SourceType)));
    if (mine.things.empty() && !mine.companion) continue;  // nothing to show
    mine.title = reward.LocaleId;
    given.emplace_back(reward.Placement, std::move(mine));
  }
  data.ForceSave();
}

// Keeps the id even if this server no longer lists the reward, because another one may and would grant it again.
void Rewards::Take(const RewardDto& reward) {
  constexpr size_t enough = 500;
  std::vector<std::string>& known = data.Player().Record().GrantedRewards;
  known.push_back(reward.Id);
  if (known.size() > enough) known.erase(known.begin());
  Give({reward});
}

GivenReward Rewards::HandOver(const online::ResourceContainerDto& goods, const std::string& reason) {
  const model::Character& hero = data.Hero();
  model::Loot loot;
  if (goods.Hard && goods.Hard->Amount > 0) loot.push_back(model::HardInfo(goods.Hard->Amount));
  if (goods.Soft && goods.Soft->Amount > 0) loot.push_back(model::SoftInfo(goods.Soft->Amount));
  for (const auto& gem : goods.Gems) AddGem(loot, hero, gem);
  for (const auto& item : goods.InventoryItems) AddGear(loot, hero, item.Id);
  for (model::LootInfo& info : loot) info.Equip(data.Player(), reason, true);

  GivenReward mine{.things = ViewOf(loot), .loot = loot};
  const auto& products = hero.Context().stuff.SpecialShopProducts;
  if (const auto* set = goods.SpecialSet ? products.Find(goods.SpecialSet->Id) : nullptr) {
    for (const auto& gear : shop.Special.GetProductEquipmentSet(*set)) mine.things.push_back(gear);
    shop.Special.Give(*set);
  }
  mine.companion = goods.Companion ? products.Find(goods.Companion->Id) : nullptr;
  if (mine.companion) shop.Special.Give(*mine.companion);
  return mine;
}

bool Rewards::HasGiven(online::RewardPlacement placement) const {
  return std::ranges::count(given, placement, [](const auto& reward) { return reward.first; }) > 0;
}

std::optional<GivenReward> Rewards::TakeGiven(online::RewardPlacement placement) {
  const auto next = std::ranges::find(given, placement, [](const auto& reward) { return reward.first; });
  if (next == given.end()) return {};
  GivenReward taken = std::move(next->second);
  given.erase(next);
  return taken;
}

}  // namespace account
