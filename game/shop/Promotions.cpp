/*
 * Works out which promotions still have packs for the player right now, and records the packs
 * bought under them. Nothing is cached: each call starts from the clock, the schedules in the
 * tables and two values in the account's record, the promoted purchases and the end of the
 * beginners' promotion. FindForProduct and Bought both build on ActivePromotions, which relies on
 * PacksLeft. Purchases are stored with the midnight that follows them, so they stop counting when
 * the day changes, without a timer.
 */
#include "game/shop/Promotions.h"

#include <algorithm>

#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/save/Save.h"

namespace shop {

namespace {

// It has no schedule, since ActivePromotions derives its day from the account's record. Its Id is
// saved with purchases, so changing it would make packs that were bought today available again.
const config::Promotion forBeginners{
    .Id = "ShopUnlocked",
    .PromotionNameLocalizationKey = "shopUnlockedPromotions",
    .ProductIds = {"crystals_01", "crystals_02", "crystals_03", "crystals_04", "crystals_05", "crystals_06"}};

// At 14:30 on the 5th, this is 00:00 on the 6th. At exactly 00:00 it is a full day away, so the
// result is later than `now`.
engine::DateTime NextMidnight(engine::DateTime now) {
  return now.Date() + std::chrono::days(1);
}

// Whether the promotion is for today. Testers can also limit it to a part of the day, in minutes after midnight.
bool IsActive(const config::PromotionSchedule& schedule, engine::DateTime now) {
  const bool isToday = std::ranges::count(schedule.DaysOfTheWeek, now.DayOfWeek()) > 0 ||
                       std::ranges::count(schedule.SpecificDates, now.Date(), &engine::DateTime::Date) > 0;
  if (!schedule.DebugTimesSet) return isToday;
  const int minute = now.Hour() * 60 + now.Minute();
  // Both limits are exclusive: with 600 and 660, the promotion is active from 10:01 until 11:00.
  return isToday && schedule.DebugDayTimeActivationInMin < minute && minute < schedule.DebugDayTimeDeactivationInMin;
}

}  // namespace

Promotions::Promotions(model::Account& account, model::Context& context) : account(account), context(context) {
  // Forget the purchases of earlier days.
  const int64_t now = context.clock.Time().UnixSeconds();
  std::erase_if(account.Record().promotedPurchases, [now](const auto& purchase) { return purchase.endOfDay <= now; });
}

std::vector<const config::Promotion*> Promotions::ActivePromotions() const {
  const engine::DateTime now = context.clock.Time();
  std::vector<const config::Promotion*> active;
  if (const auto& configured = context.tables.promotionsList.Promotions) {
    for (const config::Promotion& promotion : *configured) {
      if (IsActive(promotion.Schedule, now) && !PacksLeft(promotion).empty()) active.push_back(&promotion);
    }
  }
  if (!active.empty()) return active;

  // The promotion for beginners has all packs, so it would overlap with the others.
  const bool isFirstDayInShop = NextMidnight(now).UnixSeconds() == account.Record().beginnersPromotionEnd;
  // The saved end equals the next midnight only on the day on which the promotion was started.
  // Before that it is 0, which doesn't match.
  if (isFirstDayInShop && !PacksLeft(forBeginners).empty()) active.push_back(&forBeginners);
  return active;
}

std::vector<std::string> Promotions::PacksLeft(const config::Promotion& promotion) const {
  const int64_t endOfToday = NextMidnight(context.clock.Time()).UnixSeconds();
  std::vector<std::string> packs = promotion.ProductIds;
  for (const auto& purchase : account.Record().promotedPurchases) {
    // Only the constructor removes old purchases, so yesterday's are still in the list if the game
    // runs past midnight.
    const bool wasToday = purchase.endOfDay == endOfToday;
    if (wasToday && purchase.PromotionID == promotion.Id) std::erase(packs, purchase.ProductID);
  }
  return packs;
}

// If several active promotions contain the pack, the first one in the tables wins.
const config::Promotion* Promotions::FindForProduct(const std::string& productId) const {
  for (const config::Promotion* promotion : ActivePromotions()) {
    if (std::ranges::count(PacksLeft(*promotion), productId) > 0) return promotion;
  }
  return nullptr;
}

// Doesn't check that the promotion is active. With a deactivation at minute 660, the result at
// 10:30 is 30 minutes.
engine::TimeSpan Promotions::LeftTime(const config::Promotion& active) const {
  const engine::DateTime now = context.clock.Time();
  const config::PromotionSchedule& schedule = active.Schedule;
  if (schedule.DebugTimesSet) return now.Date() + std::chrono::minutes(schedule.DebugDayTimeDeactivationInMin) - now;
  return NextMidnight(now) - now;
}

void Promotions::Bought(const std::string& productId, const std::string& promotionId) {
  // This has to come before the purchase is added: once the last pack is recorded, the promotion
  // is no longer listed as active.
  const bool isActive = std::ranges::count(ActivePromotions(), promotionId, &config::Promotion::Id) > 0;
  if (!isActive) return;
  const int64_t endOfToday = NextMidnight(context.clock.Time()).UnixSeconds();
  account.Record().promotedPurchases.push_back({productId, promotionId, endOfToday});
  context.analytics.ReportEvent("product_promotion_bought", {{"product_id", productId}, {"promotion_id", promotionId}});
  context.MarkChanged();
}

void Promotions::StartPromotionOnShopUnlock() {
  // The end stays in the record after it has passed, which keeps the promotion from starting a
  // second time.
  const bool wasStarted = account.Record().beginnersPromotionEnd > 0;
  if (wasStarted) return;
  account.Record().beginnersPromotionEnd = NextMidnight(context.clock.Time()).UnixSeconds();
  context.MarkChanged();
}

}  // namespace shop
