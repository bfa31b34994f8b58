/*
 * Builds gear, gems, tokens and resources from the balance tables, either to order or by chance.
 * The chance methods settle what to make and then hand over to the plain ones: for equipment,
 * GetRewardFromChest calls GetRandomGear, which draws attributes and calls GetGear, which asks
 * ParameterFactory for the slot's own parameter and GetTier for the model. Both factories hold
 * only a reference to the tables, so these must outlive them. Chance comes from the generator
 * passed in, so the order of draws affects the outcome.
 */
#include "game/config/ItemFactory.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

#include "engine/core/Random.h"
#include "game/config/StuffManager.h"
#include "game/foundation/Weights.h"

namespace config {

namespace {

constexpr int resourceStack = 10000, tokenStack = 100;

// Special is tested as a bit, so a rarity that combines it with other bits counts too. It is
// separate from the isSpecial flag of gear, which GetRandomGear leaves false whatever the rarity.
bool IsSpecial(RarityEnum rarity) {
  return (static_cast<int>(rarity) & static_cast<int>(RarityEnum::Special)) != 0;
}

// One of an enumeration that counts from 0.
template <class E>
E OneOf(int count, engine::Random& random) {
  return static_cast<E>(random.Next(count));
}

// For a double gem this is the attribute besides Endurance, which GetGem adds itself; a plain
// Vitality gem leaves the switch and gets Endurance.
AttributeEnum AttributeOf(model::Gem::GemTypeEnum gem) {
  using enum model::Gem::GemTypeEnum;
  switch (gem) {
    case Strength:
    case VitalityStrength:
      return AttributeEnum::Strength;
    case Intelligence:
    case VitalityIntelligence:
      return AttributeEnum::Intelligence;
    case Dexterity:
    case VitalityDexterity:
      return AttributeEnum::Dexterity;
    case Vitality:
      break;
  }
  return AttributeEnum::Endurance;
}

// Gives every attribute a random key, sorts by it and keeps the first ones, so that none comes
// twice. A count above the number of attributes yields them all.
std::vector<AttributeEnum> ChooseAttributes(int count, engine::Random& random) {
  std::vector<std::pair<double, AttributeEnum>> drawn;
  for (auto [name, type] : engine::Members<AttributeEnum>()) drawn.emplace_back(random.NextDouble(), type);
  std::ranges::stable_sort(drawn, {}, &std::pair<double, AttributeEnum>::first);
  std::vector<AttributeEnum> chosen;
  for (const auto& [draw, type] : drawn) chosen.push_back(type);
  chosen.resize(std::min(chosen.size(), static_cast<size_t>(count)));
  return chosen;
}

// Each gets half of the points at least; together they have as many as if each had all.
std::vector<int> SharePoints(int points, size_t attributes, engine::Random& random) {
  if (attributes == 1) return {points};
  std::vector<float> weights;
  for (size_t i = 0; i < attributes; ++i) weights.push_back(static_cast<float>(random.NextDouble()));
  // With 11 points and two attributes, half is 5 and 10 points are distributed by weight. If they
  // fall as 3 and 7, the shares become 8 and 12.
  const int half = points / 2, count = static_cast<int>(attributes);
  std::vector<int> shares = foundation::DistributeValueByWeights(weights, half * count);
  for (int& share : shares) share += half;

  // Halving an odd number drops a point per attribute, and these go back one at a time from the
  // first share on. In the example 22 - 20 = 2 are missing, which makes 9 and 13.
  const int missing = points * count - std::accumulate(shares.begin(), shares.end(), 0);
  for (int i = 0; i < missing; ++i) ++shares[static_cast<size_t>(i % count)];
  return shares;
}

}  // namespace

int ItemFactory::ClampItemLevel(int level) const {
  return std::max(stuff.Levels.Clamp(level), 1);
}

model::Tier ItemFactory::GetTier(PlayerClass playerClass, PlayerSex playerSex, GearTypeEnum type, int itemLevel,
                                 bool isSpecial) const {
  // Special gear keeps its level as given, even outside the levels table, so it is matched without
  // clamping.
  const int level = isSpecial ? itemLevel : ClampItemLevel(itemLevel);
  const EquipmentTiersMap* nearest = nullptr;
  for (const auto& [id, row] : stuff.Equipments) {
    if (row.Type != type || row.IsSpecial != isSpecial) continue;
    if (!Includes(row.PlayerClass, playerClass) || !Includes(row.PlayerSex, playerSex)) continue;
    // Only a strictly nearer row replaces the choice, so on a tie the first one visited stays: for
    // level 10, models of level 8 and 12 are equally near.
    if (!nearest || std::abs(row.ItemLvl - level) < std::abs(nearest->ItemLvl - level)) nearest = &row;
  }
  if (!nearest) throw std::runtime_error("Cannot find tier");
  return {nearest->Id, nearest->Tier, nearest->Subtier, nearest->NameKey, nearest->DropModel};
}

// Without chance

std::shared_ptr<model::Gear> ItemFactory::GetGear(GearTypeEnum type, RarityEnum rarity, int level, Wearer wearer,
                                                  bool isSpecial, std::vector<model::Attribute> attributes) const {
  if (!isSpecial) level = ClampItemLevel(level);
  auto gear = std::make_shared<model::Gear>();
  gear->Slot = type;
  gear->Implicit = ParameterFactory(stuff).GetImplicitParameter(type, rarity, level);
  gear->Attributes = std::move(attributes);
  gear->SetLevel(level);
  gear->SetRarity(rarity);
  gear->Tier = GetTier(wearer.Class, wearer.Sex, type, level, isSpecial);
  gear->ID = gear->Tier.ID;
  return gear;
}

std::vector<std::shared_ptr<model::Gear>> ItemFactory::GetStartGears(Wearer wearer) const {
  std::vector<std::shared_ptr<model::Gear>> gears;
  for (const GearTypeEnum slot :
       {GearTypeEnum::Helmet, GearTypeEnum::BodyArmor, GearTypeEnum::Pants, GearTypeEnum::Weapon}) {
    gears.push_back(GetGear(slot, RarityEnum::Common, 1, wearer, false, {}));
  }
  return gears;
}

std::vector<std::shared_ptr<model::Token>> ItemFactory::GetStartConsumables() const {
  return {GetToken(TokenTypesEnum::Maze, 3), GetToken(TokenTypesEnum::Tower, 1)};
}

std::shared_ptr<model::Gem> ItemFactory::GetGem(model::Gem::GemTypeEnum type, int level) const {
  auto gem = std::make_shared<model::Gem>(type, level);
  gem->Max = resourceStack;
  gem->SetQuantity(1);
  if (gem->IsDouble()) {
    const DoubleGemsMap& row = stuff.DoubleGems.At(level);
    gem->Attributes = {{AttributeOf(type), row.Attribute0}, {AttributeEnum::Endurance, row.Attribute1}};
  } else {
    gem->Attributes = {{AttributeOf(type), stuff.Gems.At(level).Attribute}};
  }
  return gem;
}

std::shared_ptr<model::Token> ItemFactory::GetToken(TokenTypesEnum type, int amount) const {
  auto token = std::make_shared<model::Token>(type);
  token->Max = tokenStack;
  token->SetQuantity(amount);
  return token;
}

std::shared_ptr<model::Resource> ItemFactory::GetResource(model::Resource::ResourceEnum type, RarityEnum rarity,
                                                          int amount) const {
  auto resource = std::make_shared<model::Resource>(type);
  resource->Max = resourceStack;
  resource->SetQuantity(amount);
  resource->SetRarity(rarity);
  return resource;
}

// By chance

RarityEnum ItemFactory::GetRandomRarity(bool isBoss, engine::Random& random) const {
  RarityEnum chosen{};
  // Starting below zero lets a score of 0 be chosen, so the result comes from the table even if
  // every weight is 0.
  double highest = -1;
  for (const auto& [rarity, weight] : StuffManager(stuff).GetItemRarityWeights(isBoss)) {
    // Each weight is scaled by its own draw and the highest score wins. This favours large weights
    // more than a draw in proportion would: 3 against 1 wins about 5 times in 6, not 3 in 4.
    const double score = random.NextDouble() * weight;
    if (score > highest) chosen = rarity, highest = score;
  }
  return chosen;
}

GearTypeEnum ItemFactory::GetRandomGearType(engine::Random& random) {
  return OneOf<GearTypeEnum>(static_cast<int>(engine::Members<GearTypeEnum>().size()), random);
}

std::vector<model::Attribute> ItemFactory::GetRandomAttributes(GearTypeEnum type, RarityEnum rarity, int level,
                                                               engine::Random& random) const {
  const StuffManager manager(stuff);
  const std::vector<AttributeEnum> chosen = ChooseAttributes(manager.GetAttributesCount(rarity), random);
  if (chosen.empty()) return {};
  const int points = manager.GetAttributeBaseValue(type, level);
  const std::vector<int> shares =
      IsSpecial(rarity) ? std::vector(chosen.size(), points) : SharePoints(points, chosen.size(), random);

  std::vector<model::Attribute> attributes;
  for (size_t i = 0; i < chosen.size(); ++i) attributes.push_back({chosen[i], static_cast<float>(shares[i])});
  // Ordinary attributes are listed in the order of their enumeration, special ones as drawn. The
  // shares are already paired, so each moves with its attribute.
  if (!IsSpecial(rarity)) std::ranges::stable_sort(attributes, {}, &model::Attribute::Type);
  return attributes;
}

std::shared_ptr<model::Gear> ItemFactory::GetRandomGear(GearTypeEnum type, RarityEnum rarity, int level, Wearer wearer,
                                                        engine::Random& random) const {
  // GetGear clamps too, but the attribute points are looked up before it runs and need the clamped
  // level as well.
  level = ClampItemLevel(level);
  return GetGear(type, rarity, level, wearer, false, GetRandomAttributes(type, rarity, level, random));
}

std::shared_ptr<model::Item> ItemFactory::GetRewardFromChest(const RewardChestItem& chest, Wearer wearer,
                                                             engine::Random& random) const {
  // Both counts take values from the start of their enumerations, so reordering these changes what
  // chests can hold. Seven matches the number of gem types that AttributeOf lists.
  constexpr int materials = 4, gems = 7;  // souls and frames are no materials
  const RewardChestMap& map = chest.Map;
  switch (map.Type) {
    case RewardChestMap::TypeEnum::Equipment:
      return GetRandomGear(GetRandomGearType(random), map.Rarity, map.Level, wearer, random);
    case RewardChestMap::TypeEnum::Resources:
      return GetResource(OneOf<model::Resource::ResourceEnum>(materials, random), map.Rarity, map.Amount);
    case RewardChestMap::TypeEnum::Gem:
      break;
  }
  auto gem = GetGem(OneOf<model::Gem::GemTypeEnum>(gems, random), map.Level);
  gem->SetQuantity(map.Amount);
  return gem;
}

// The rarity scales the table value: a factor of 0.8 turns 50 into 40.
model::Parameter ParameterFactory::GetImplicitParameter(GearTypeEnum gearType, RarityEnum rarity, int level) const {
  const StuffManager manager(stuff);
  const GearBase& base = manager.GetGearBase(gearType, level);
  return {base.ImplicitParameterType, manager.GetImplicitParameterPenalty(rarity) * base.ParameterValue};
}

}  // namespace config
