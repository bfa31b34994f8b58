/*
 * Builds new items from the config tables, either as asked for or by chance. A chest reward is
 * turned into a plain reward row, which picks gear, a material or a gem. Random gear then gets its
 * attributes first, and FindGear supplies the table row that decides its level, look and main
 * stat. All chance comes from the generator passed in, so adding, dropping or reordering draws
 * changes what the same generator state yields.
 */
#include "game/model/items/ItemFactory.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

#include "engine/core/Random.h"
#include "game/config/Bases.h"
#include "game/config/ItemRecords.h"
#include "game/config/LocationRecords.h"
#include "game/config/RewardChestItem.h"
#include "game/config/TableLookups.h"
#include "game/foundation/Weights.h"

namespace model {

namespace {

constexpr int maxResourceStack = 10000, maxTokenStack = 100;
constexpr config::GearTypeEnum startingSlots[] = {config::GearTypeEnum::Helmet, config::GearTypeEnum::BodyArmor,
                                                  config::GearTypeEnum::Pants, config::GearTypeEnum::Weapon};

bool IsSpecial(config::RarityEnum rarity) {
  // Relies on the order of the enum: whatever is declared from Special upwards counts as special.
  return rarity >= config::RarityEnum::Special;
}

// A double gem gives its other attribute here, since GetGem adds the Endurance part itself. Plain
// Vitality leaves the switch and ends up as Endurance.
config::AttributeEnum AttributeOf(Gem::GemTypeEnum gem) {
  using enum Gem::GemTypeEnum;
  switch (gem) {
    case Strength:
    case VitalityStrength:
      return config::AttributeEnum::Strength;
    case Intelligence:
    case VitalityIntelligence:
      return config::AttributeEnum::Intelligence;
    case Dexterity:
    case VitalityDexterity:
      return config::AttributeEnum::Dexterity;
    case Vitality:
      break;
  }
  return config::AttributeEnum::Endurance;
}

// Shuffles all attributes and takes the first ones.
std::vector<config::AttributeEnum> ChooseAttributes(int count, engine::Random& random) {
  // Each attribute gets a random sort key and appears once, so none can be chosen twice. One
  // number is drawn per attribute, however many are wanted.
  std::vector<std::pair<double, config::AttributeEnum>> shuffled;
  for (auto [name, type] : engine::Members<config::AttributeEnum>()) shuffled.emplace_back(random.NextDouble(), type);
  std::ranges::stable_sort(shuffled, {}, &std::pair<double, config::AttributeEnum>::first);
  std::vector<config::AttributeEnum> chosen;
  for (const auto& [order, type] : shuffled) chosen.push_back(type);
  // Asking for more attributes than there are gives all of them.
  chosen.resize(std::min(chosen.size(), static_cast<size_t>(count)));
  return chosen;
}

// Distributes the points of all attributes among them. Each gets half of its own points, and the other halves are put
// together and shared randomly. For example, two attributes with 10 points each get 5 and a part of the other 10.
std::vector<int> SharePoints(int pointsForEach, size_t attributes, engine::Random& random) {
  // A single attribute would get both halves back anyway, so nothing is drawn.
  if (attributes == 1) return {pointsForEach};
  std::vector<float> weights;
  for (size_t i = 0; i < attributes; ++i) weights.push_back(static_cast<float>(random.NextDouble()));
  const int half = pointsForEach / 2, count = static_cast<int>(attributes);
  std::vector<int> shares = foundation::DistributeValueByWeights(weights, half * count);
  for (int& share : shares) share += half;

  // Half of an odd number was rounded down. What is missing goes to the first attributes, one point each.
  const int missing = pointsForEach * count - std::accumulate(shares.begin(), shares.end(), 0);
  // With 15 points for each of three attributes, half is 7. The halves and the shared 21 make 42
  // of 45, so each attribute gets one of the missing 3.
  for (int i = 0; i < missing; ++i) ++shares[static_cast<size_t>(i % count)];
  return shares;
}

}  // namespace

int ItemFactory::ClampItemLevel(int level) const {
  // The lower bound of 1 holds even if the table's own range starts at 0.
  return std::max(tables.levels.Clamp(level), 1);
}

Tier ItemFactory::GetTier(const config::EquipmentTiersRow& row) {
  // The values follow the order of the fields in Tier. Three of them are strings, so a swap would
  // still compile.
  return {row.Id, row.Tier, row.Subtier, row.NameKey, row.DropModel};
}

// Takes the row with the closest level that this wearer can use, which may be above or below the
// level asked for. Special rows are left out, so they can be had only by passing the row itself to
// GetGear. The result refers into the tables and is valid as long as they are.
const config::EquipmentTiersRow& ItemFactory::FindGear(config::GearTypeEnum type, int level, Wearer wearer) const {
  level = ClampItemLevel(level);
  const config::EquipmentTiersRow* nearest = nullptr;
  for (const auto& [id, row] : tables.equipments) {
    if (row.Type != type || row.IsSpecial) continue;
    if (!config::Includes(row.PlayerClass, wearer.playerClass) || !config::Includes(row.PlayerSex, wearer.sex))
      continue;
    // On equal distance the earlier row stays. For level 12, rows of level 10 and 14 are both 2
    // away, and the first in the table wins.
    if (!nearest || std::abs(row.ItemLvl - level) < std::abs(nearest->ItemLvl - level)) nearest = &row;
  }
  if (!nearest) throw std::runtime_error("Cannot find gear");
  return *nearest;
}

// Fixed items

std::vector<std::shared_ptr<Gear>> ItemFactory::GetStartGear(Wearer wearer) const {
  std::vector<std::shared_ptr<Gear>> gears;
  for (const config::GearTypeEnum slot : startingSlots)
    gears.push_back(GetGear(slot, config::RarityEnum::Common, 1, wearer));
  return gears;
}

std::vector<std::shared_ptr<Token>> ItemFactory::GetStartConsumables() const {
  return {GetToken(config::TokenTypesEnum::Maze, 3), GetToken(config::TokenTypesEnum::Tower, 1)};
}

std::shared_ptr<Gem> ItemFactory::GetGem(Gem::GemTypeEnum type, int level) const {
  auto gem = std::make_shared<Gem>(type, level);
  gem->max = maxResourceStack;
  gem->SetQuantity(1);
  // The two kinds have separate tables, both looked up by gem level. A double gem has two
  // attributes, the second of them Endurance.
  if (gem->IsDouble()) {
    const config::DoubleGemsRow& row = tables.doubleGems.At(level);
    gem->attributes = {{AttributeOf(type), row.Attribute0}, {config::AttributeEnum::Endurance, row.Attribute1}};
  } else {
    gem->attributes = {{AttributeOf(type), tables.gems.At(level).Attribute}};
  }
  return gem;
}

std::shared_ptr<Token> ItemFactory::GetToken(config::TokenTypesEnum type, int amount) const {
  auto token = std::make_shared<Token>(type);
  token->max = maxTokenStack;
  token->SetQuantity(amount);
  return token;
}

std::shared_ptr<Resource> ItemFactory::GetResource(Resource::ResourceEnum type, config::RarityEnum rarity,
                                                   int amount) const {
  auto resource = std::make_shared<Resource>(type);
  resource->max = maxResourceStack;
  resource->SetQuantity(amount);
  resource->SetRarity(rarity);
  return resource;
}

std::shared_ptr<Frame> ItemFactory::GetFrame(config::FrameEnum type, config::RarityEnum rarity, int amount) const {
  auto frame = std::make_shared<Frame>(type);
  frame->max = maxResourceStack;
  frame->SetQuantity(amount);
  frame->SetRarity(rarity);
  return frame;
}

std::shared_ptr<Gear> ItemFactory::GetGear(const config::EquipmentTiersRow& row, config::RarityEnum rarity,
                                           std::vector<Attribute> attributes) const {
  const config::TableLookups lookups(tables);
  const config::GearBase& base = lookups.GetGearBase(row.Type, row.ItemLvl);
  auto gear = std::make_shared<Gear>();
  gear->slot = row.Type;
  // The main stat grows with rarity: a base value of 40 and a factor of 1.5 give 60. The
  // attributes are taken as they come and aren't scaled.
  gear->implicit = {base.implicitParameterType, lookups.GetImplicitParameterFactor(rarity) * base.parameterValue};
  gear->attributes = std::move(attributes);
  gear->SetLevel(row.ItemLvl);
  gear->SetRarity(rarity);
  gear->tier = GetTier(row);
  gear->id = row.Id;
  return gear;
}

std::shared_ptr<Gear> ItemFactory::GetGear(config::GearTypeEnum type, config::RarityEnum rarity, int level,
                                           Wearer wearer, std::vector<Attribute> attributes) const {
  // The gear gets the level of the row found, not the one asked for. If 12 is wanted and the
  // nearest row is 10, its level is 10.
  return GetGear(FindGear(type, level, wearer), rarity, std::move(attributes));
}

// Random items

// Each rarity gets a random score up to its weight, and the highest one wins. This makes rarities with a low weight
// even rarer than the weight suggests.
config::RarityEnum ItemFactory::GetRandomRarity(engine::Random& random, bool isBoss) const {
  // With weights 3 and 1, the second rarity wins one time in six, not one in four. An empty table
  // would leave the enum's zero value.
  config::RarityEnum chosen{};
  // Below any possible score, so the first rarity is taken even if it scores 0.
  double highest = -1;
  for (const auto& [rarity, weight] : config::TableLookups(tables).GetItemRarityWeights(isBoss)) {
    const double score = random.NextDouble() * weight;
    if (score <= highest) continue;
    chosen = rarity;
    highest = score;
  }
  return chosen;
}

config::GearTypeEnum ItemFactory::GetRandomGearType(engine::Random& random) {
  const auto types = static_cast<int>(engine::Members<config::GearTypeEnum>().size());
  // Needs gear types that are numbered from 0 without gaps.
  return static_cast<config::GearTypeEnum>(random.Next(types));
}

std::vector<Attribute> ItemFactory::GetRandomAttributes(config::GearTypeEnum type, config::RarityEnum rarity, int level,
                                                        engine::Random& random) const {
  const config::TableLookups lookups(tables);
  const std::vector<config::AttributeEnum> chosen = ChooseAttributes(lookups.GetAttributesCount(rarity), random);
  // A rarity without attributes ends here, before any points are looked up or shared.
  if (chosen.empty()) return {};

  const int pointsForEach = lookups.GetAttributeBaseValue(type, level);
  // Special gear keeps the full points on each attribute. Otherwise the same total is spread: two
  // attributes with 10 each may become 8 and 12, but still make 20.
  std::vector<int> points(chosen.size(), pointsForEach);
  if (!IsSpecial(rarity)) points = SharePoints(pointsForEach, chosen.size(), random);

  std::vector<Attribute> attributes;
  for (size_t i = 0; i < chosen.size(); ++i) attributes.push_back({chosen[i], static_cast<float>(points[i])});
  // Points move along with their attribute. Special gear skips the sort and keeps the order in
  // which its attributes were drawn.
  if (!IsSpecial(rarity)) std::ranges::stable_sort(attributes, {}, &Attribute::type);
  return attributes;
}

std::shared_ptr<Gear> ItemFactory::GetRandomGear(config::GearTypeEnum type, config::RarityEnum rarity, int level,
                                                 Wearer wearer, engine::Random& random) const {
  // FindGear clamps for itself, but the attribute points are looked up by level too and need a
  // valid one.
  level = ClampItemLevel(level);
  return GetGear(type, rarity, level, wearer, GetRandomAttributes(type, rarity, level, random));
}

std::shared_ptr<Item> ItemFactory::GetRewardFromChest(const config::RewardChestItem& chest, Wearer wearer,
                                                      engine::Random& random) const {
  return GetReward(chest.row, wearer, random);
}

std::shared_ptr<Item> ItemFactory::GetRewardFromChest(const config::ImprovedRewardChestRow& chest, Wearer wearer,
                                                      int heroLevel, engine::Random& random) const {
  using Chest = config::ImprovedRewardChestRow;
  // Callers must expect null here: the hero is still below the level that this chest requires.
  if (chest.Type == Chest::TypeEnum::LevelDependent && heroLevel < chest.LevelRequired) return nullptr;
  // With Delta the parameter is an offset, so a level 20 hero and -3 give level 17. Otherwise the
  // base is 0 and the parameter is the level itself.
  const int base = chest.ItemLevelingType == Chest::ItemLevelingTypeEnum::Delta ? heroLevel : 0;
  // The cast goes by number, so both enums must number their item types alike.
  return GetReward({.Type = static_cast<config::RewardChestRow::TypeEnum>(chest.ItemType),
                    .Rarity = chest.ItemRarity,
                    .Amount = chest.Amount,
                    .Level = ClampItemLevel(base + chest.ItemLevelingParameter)},
                   wearer, random);
}

// Each kind of reward uses only part of the row: gear ignores the amount, materials ignore the
// level, and gems ignore the rarity. Whatever is neither equipment nor resources becomes a gem.
std::shared_ptr<Item> ItemFactory::GetReward(const config::RewardChestRow& row, Wearer wearer,
                                             engine::Random& random) const {
  using Type = config::RewardChestRow::TypeEnum;
  if (row.Type == Type::Equipment) {
    const config::GearTypeEnum slot = GetRandomGearType(random);
    return GetRandomGear(slot, row.Rarity, row.Level, wearer, random);
  }
  if (row.Type == Type::Resources) {
    using enum Resource::ResourceEnum;
    // Only these four can drop; other resource types need to be added here.
    constexpr Resource::ResourceEnum materials[] = {Clothes, Leather, Wood, Metal};
    return GetResource(materials[random.Next(std::ssize(materials))], row.Rarity, row.Amount);
  }
  const auto gemTypes = static_cast<int>(engine::Members<Gem::GemTypeEnum>().size());
  auto gem = GetGem(static_cast<Gem::GemTypeEnum>(random.Next(gemTypes)), row.Level);
  // Replaces the quantity of 1 that GetGem has set.
  gem->SetQuantity(row.Amount);
  return gem;
}

engine::OrderedMap<config::RarityEnum, int> ItemFactory::SplitByRarity(int pieces) const {
  std::vector<float> weights;
  for (const auto& [rarity, weight] : tables.itemRarityWeights) weights.push_back(weight);
  const std::vector<int> shares = foundation::DistributeValueByWeights(weights, pieces);

  engine::OrderedMap<config::RarityEnum, int> counts;
  // The count so far is the index of the next share: the third rarity is added when the count is 2
  // and gets shares[2]. This works because both loops walk the same table in the same order.
  for (const auto& [rarity, weight] : tables.itemRarityWeights) counts.Add(rarity, shares.at(counts.Count()));
  return counts;
}

}  // namespace model
