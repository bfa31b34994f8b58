/*
 * Checks the tables behind the shop, the videos, the daily quests, the achievements and the
 * special offers for entries that would leave a menu broken, free of charge or impossible to
 * complete. CheckMenus runs one function per menu and lets all of them finish, so a single run
 * reports the faults of every menu. Many checks compare tables with each other, by counting the
 * rows that match an ID or level: a count of 1 means that the reference is valid and unambiguous.
 */
#include <algorithm>
#include <limits>
#include <map>
#include <set>

#include "tools/tables/Check.h"
#include "tools/tables/Curves.h"

namespace tables {

using namespace config;

namespace {

// Gems are found by level in tables of their own, and they don't count as a product for starters
// in CheckMarket.
bool IsGem(const ShopProductRow& product) {
  return product.ProductFamily == ProductFamily::SingleGem || product.ProductFamily == ProductFamily::DoubleGem;
}

// Tests each product by itself, and gathers two facts about the whole table on the way: whether
// beginners can get anything, and which of the tutorial's products are still unseen.
void CheckMarket(const TablesDocument& tables, Faults& faults) {
  bool hasStarter = false;
  std::set<std::string> tutorial{"tutorial_first_item", "tutorial_second_item"};
  for (const ShopProductRow& product : *tables.ShopProducts) {
    const auto require = [&](bool condition, std::string_view problem) {
      faults.Require(condition, "ShopProducts {}: {}", product.ProductID, problem);
    };
    const bool isGear = product.ProductFamily == ProductFamily::Gear;
    // One product must meet all of these conditions. Two products with one kind of chance each
    // don't make up for it.
    hasStarter = hasStarter ||
                 (!IsGem(product) && product.MinPlayerLevel <= 1 && product.SoftChance > 0 && product.HardChance > 0);
    // Gear is sold for what it costs to craft.
    require(isGear || product.SoftPrice > 0, "it would be free");
    // Gear has no exception here, unlike for SoftPrice.
    require(product.HardPrice > 0, "it would be free");
    require(product.Quantity > 0, "Quantity must be above 0");

    // For gems, this number must match exactly one row of the table for their family, so a missing
    // level and a duplicate one are both refused.
    const int level = product.LevelModifyier;
    if (product.ProductFamily == ProductFamily::SingleGem)
      require(std::ranges::count(*tables.Gems, level, &GemsRow::Level) == 1,
              "there are no gems of the level in LevelModifyier");
    if (product.ProductFamily == ProductFamily::DoubleGem)
      require(std::ranges::count(*tables.DoubleGems, level, &DoubleGemsRow::Level) == 1,
              "there are no double gems of the level in LevelModifyier");
    // "Random" stands for no particular slot. Any other type of gear must be the name of a
    // GearTypeEnum value.
    if (isGear && product.ProductType != "Random")
      require(engine::TryParse<GearTypeEnum>(product.ProductType).has_value(), "ProductType is not a slot");

    // Erasing returns 0 for products that aren't in the set, and the rest of the loop is skipped
    // for them. Whatever remains in the set after the loop was not in the table.
    if (tutorial.erase(product.ProductID) == 0) continue;
    require(isGear && product.SoftChance == 0 && product.HardChance == 0,
            "the tutorial's gear must not be drawn at random");
  }
  faults.Require(hasStarter, "ShopProducts: at level 1, no product has both a SoftChance and a HardChance");
  for (const std::string& id : tutorial) faults.Add("ShopProducts: {} is missing", id);
}

// Frames and materials can also be made from the next lower rarity. The market may only charge a little more than that.
void CheckMaterialPrices(const TablesDocument& tables, Faults& faults) {
  constexpr float mostExpensive = 1.25f;
  const auto isMaterial = [](const ShopProductRow& product) {
    return product.ProductFamily == ProductFamily::Frame || product.ProductFamily == ProductFamily::Material;
  };
  // `upgrade.Rarity` is the rarity that is made, so it is compared with the dearer product, and
  // the ingredient is looked up one rarity below.
  for (const ResourceTierUpgradeRow& upgrade : *tables.ResourceTierUpgrade) {
    for (const ShopProductRow& product : *tables.ShopProducts) {
      if (!isMaterial(product) || product.Rarity != upgrade.Rarity) continue;
      // Family, type and quantity must be equal, or the two prices would not be for comparable
      // packs. Without such a product there is nothing to compare, and the price is accepted.
      const auto lesser = std::ranges::find_if(*tables.ShopProducts, [&](const ShopProductRow& other) {
        return other.ProductFamily == product.ProductFamily && other.ProductType == product.ProductType &&
               other.Quantity == product.Quantity && other.Rarity == Rarity::Decrease(product.Rarity);
      });
      if (lesser == tables.ShopProducts->end()) continue;
      // With a Result of 3, a lesser SoftPrice of 100, a Quantity of 10 and an upgrade Price of 5,
      // making costs 3 * 100 + 10 * 5 = 350. The limit is 1.25 * 350 = 437.5, so a SoftPrice of
      // 437 passes and 438 is reported.
      const int making = upgrade.Result * lesser->SoftPrice + product.Quantity * upgrade.Price;
      faults.Require(static_cast<float>(product.SoftPrice) <= mostExpensive * static_cast<float>(making),
                     "ShopProducts {}: SoftPrice is {}, but heroes can make it from {} for {} gold", product.ProductID,
                     product.SoftPrice, lesser->ProductID, making);
    }
  }
}

void CheckPacks(const TablesDocument& tables, Faults& faults) {
  // Equal neighbours count as sorted, and so does an empty table, which CheckRows reports instead.
  faults.Require(std::ranges::is_sorted(*tables.ShopItem, {}, &ShopItemRow::Amount), "ShopItem: packs must ascend");
  faults.Require(std::ranges::is_sorted(*tables.ShopCurrency, {}, &ShopCurrencyRow::Quantity),
                 "ShopCurrency: packs must ascend");
}

// The listed videos belong to certain places in the game and must not appear in the shop, which
// offers those that give Gold or Crystals. As none of them may give Crystals, the last check asks
// for a further video that does.
void CheckAdvertisements(const std::vector<AdvertisementRow>& videos, Faults& faults) {
  constexpr const char* requiredIds[] = {
      "shop_refresh_ad",          "return_skill_points_ad", "resurection_battle_ad", "blitz_ad",
      "double_offline_reward_ad", "fight_escaped_boss_ad",  "roulette_spin_ad",      "fight_arena_token_ad",
      "refresh_arena_token_ad",   "insufficient_gold_ad"};
  for (const char* id : requiredIds) {
    const auto video = std::ranges::find(videos, id, &AdvertisementRow::ID);
    faults.Require(video != videos.end(), "Advertisments: {} is missing", id);
    // There is no row to look at after a missing ID, so its Currency must not be read.
    if (video == videos.end()) continue;
    const bool isShown = video->Currency == VideoReward::Gold || video->Currency == VideoReward::Crystals;
    faults.Require(!isShown, "Advertisments {}: the shop would offer it", id);
  }
  faults.Require(std::ranges::count(videos, VideoReward::Crystals, &AdvertisementRow::Currency) > 0,
                 "Advertisments: one must give Crystals");
}

// Shared by the daily quests and the steps of achievements, which allow the same two rewards.
bool IsCrystalsOrSouls(TaskRewardType reward) {
  return reward == TaskRewardType::Crystals || reward == TaskRewardType::ShardsOfSouls;
}

// Whether heroes who have just unlocked the shop can complete this quest. Quests unlock shortly before the shop.
bool IsForBeginners(TaskIDs quest) {
  constexpr TaskIDs all[] = {TaskIDs::SignIn, TaskIDs::KillNBossesInTheDungeon, TaskIDs::WatchNAd,
                             TaskIDs::PurchaseNItems, TaskIDs::RefreshMarketNTimes};
  return std::ranges::count(all, quest) > 0;
}

// Needs two passes: the number of quests for beginners must be complete for all days before a
// quest that asks for N others can be compared with it.
void CheckQuests(const std::vector<DailyQuestRow>& quests, Faults& faults) {
  // The key is the digit of a day as it occurs in DayOfWeek. A day without suitable quests reads
  // as 0.
  std::map<char, int> forBeginners;
  for (const DailyQuestRow& quest : quests) {
    faults.Require(IsCrystalsOrSouls(quest.Reward), "DailyQuests {}: the reward must be crystals or souls",
                   engine::NameOf(quest.TaskId));
    // The bool adds 1 or 0. CompleteNDailies isn't among the quests for beginners, so it doesn't
    // count towards its own goal.
    for (char day : quest.DayOfWeek) forBeginners[day] += IsForBeginners(quest.TaskId);
  }
  // DayOfWeek is compared as text, so the seven digits must be in this order.
  const std::string week = "0123456";
  for (const DailyQuestRow& quest : quests) {
    faults.Require(quest.TaskId != TaskIDs::SignIn || quest.DayOfWeek == week,
                   "DailyQuests: SignIn must be offered every day");
    if (quest.TaskId != TaskIDs::CompleteNDailies) continue;
    // If three quests for beginners are offered on day 2, an N of 3 passes and an N of 4 is
    // reported for that day.
    for (char day : quest.DayOfWeek)
      faults.Require(quest.N <= forBeginners[day], "DailyQuests: on day {} a beginner can only complete {} others", day,
                     forBeginners[day]);
  }
}

// Gives the largest Count that a step of this task can ask for. Tasks without a known limit get
// the largest int, so CheckAchievements accepts any Count for them.
int HighestCount(TaskIDs task, const TablesDocument& tables) {
  switch (task) {
    case TaskIDs::LevelUp:
      return heroLevels;
    case TaskIDs::KillingNewBossInDungeon:
      return static_cast<int>(tables.Dungeons->size());
    case TaskIDs::SharpenAllEquipmentForNLevels:
      // The number of rows equals the highest level, because CheckGaps demands each level from 1
      // upwards exactly once.
      return static_cast<int>(tables.Sharpening->size());
    case TaskIDs::UsingNewContentFirstTowerFloor:
    case TaskIDs::UsingNewContentFirstMazeBoss:
      return 1;
    default:
      return std::numeric_limits<int>::max();
  }
}

// First makes sure that the listed kinds exist and have steps, then tests all steps, including
// those of other kinds.
void CheckAchievements(const TablesDocument& tables, Faults& faults) {
  using enum TaskIDs;
  constexpr TaskIDs kinds[] = {DailyEntryNConsecutiveDays,
                               StartingBonus,
                               LevelUp,
                               KillingNewBossInDungeon,
                               SharpenAllEquipmentForNLevels,
                               UsingNewContentFirstTowerFloor,
                               UsingNewContentFirstMazeBoss};
  for (TaskIDs kind : kinds) {
    const auto count = std::ranges::count(*tables.Achievements, kind, &AchievementRow::TaskId);
    faults.Require(count == 1, "Achievements: {} is missing", engine::NameOf(kind));
    const auto steps = std::ranges::count(*tables.AchievementsLevels, kind, &AchievementsLevelsRow::TaskId);
    // A first time happens once, so these two kinds have exactly one step, while the others may
    // have any number above 0.
    const bool isOnce = kind == UsingNewContentFirstTowerFloor || kind == UsingNewContentFirstMazeBoss;
    faults.Require(isOnce ? steps == 1 : steps > 0, "AchievementsLevels: {} has {} steps", engine::NameOf(kind), steps);
  }
  for (const AchievementsLevelsRow& step : *tables.AchievementsLevels) {
    const std::string name = fmt::format("AchievementsLevels {} {}", engine::NameOf(step.TaskId), step.Count);
    faults.Require(IsCrystalsOrSouls(step.Reward), "{}: the reward must be crystals or souls", name);
    // A LevelUp step may ask for heroLevels at most, and a step for the first tower floor for no
    // more than 1.
    faults.Require(step.Count <= HighestCount(step.TaskId, tables), "{}: nobody can reach it", name);
  }
}

void CheckSpecialProducts(const TablesDocument& tables, Faults& faults) {
  // This is 604800, and a Duration of exactly that many seconds is still accepted.
  constexpr int week = 7 * 24 * 3600;  // seconds
  for (const SpecialOffersRow& offer : *tables.SpecialOffers)
    faults.Require(offer.Duration > 0 && offer.Duration <= week, "SpecialOffers {}: it must last a week at most",
                   offer.ID);

  for (const SpecialProductsRow& product : *tables.SpecialShopProducts) {
    // The class decides what Parameter refers to: the ID of a companion, or that of an equipment
    // set for every other class.
    const bool exists =
        product.ProductClass == ProductClassEnum::Companion
            ? std::ranges::count(*tables.Companions, product.Parameter, &CompanionsRow::ID) == 1
            : std::ranges::count(*tables.SpecialEquipmentSets, product.Parameter, &SpecialEquipmentSetsRow::ID) == 1;
    faults.Require(exists, "SpecialShopProducts {}: there is no {}", product.ID, product.Parameter);
  }
  for (const CompanionsRow& companion : *tables.Companions) {
    // Both too few and too many buffs are refused, because the shop has a fixed number of places
    // for them.
    const auto buffs = std::ranges::count(*tables.CompanionBuffs, companion.ID, &CompanionBuffsRow::CompanionID);
    faults.Require(buffs == 3, "CompanionBuffs {}: {} of them, the shop shows 3", companion.ID, buffs);
  }
}

}  // namespace

// The checks don't depend on each other, so a new one can be added at any point.
void CheckMenus(const TablesDocument& tables, Faults& faults) {
  for (const PrivacyPolicyRow& policy : *tables.PrivacyPolicy)
    faults.Require(policy.Version >= 0, "PrivacyPolicy {}: its version must not be negative, or it is never shown",
                   policy.Version);
  CheckMarket(tables, faults);
  CheckMaterialPrices(tables, faults);
  CheckPacks(tables, faults);
  CheckAdvertisements(*tables.Advertisments, faults);
  faults.Require(tables.WheelAwards->size() == 12, "WheelAwards: {} on a wheel of 12", tables.WheelAwards->size());
  CheckQuests(*tables.DailyQuests, faults);
  CheckAchievements(tables, faults);
  CheckSpecialProducts(tables, faults);
}

}  // namespace tables
