#include "game/shop/PromotionsModel.h"

#include <algorithm>

#include "game/config/StuffTables.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"

namespace shop {

namespace {

constexpr engine::DateTime notRunning{};

const config::Promotion forBeginners{
    .Id = "ShopUnlocked",
    .PromotionNameLocalizationKey = "shopUnlockedPromotions",
    .ProductIds = {"crystals_01", "crystals_02", "crystals_03", "crystals_04", "crystals_05", "crystals_06"}};

engine::DateTime NextMidnight(engine::DateTime now) {
  return now.Date() + std::chrono::days(1);
}

bool IsPlannedForToday(const config::PromotionSchedule& schedule, engine::DateTime now) {
  return std::ranges::count(schedule.DaysOfTheWeek, now.DayOfWeek()) > 0 ||
         std::ranges::count(schedule.SpecificDates, now.Date(), &engine::DateTime::Date) > 0;
}

engine::DateTime EndOfScheduledRun(const config::PromotionSchedule& schedule, engine::DateTime now) {
  if (!IsPlannedForToday(schedule, now)) return notRunning;
  if (!schedule.DebugTimesSet) return NextMidnight(now);

  // Testers can limit the run to a part of the day.
  const int minute = now.Hour() * 60 + now.Minute();
  const bool hasBegun = schedule.DebugDayTimeActivationInMin < minute;
  const bool hasEnded = schedule.DebugDayTimeDeactivationInMin <= minute;
  if (!hasBegun || hasEnded) return notRunning;
  return now.Date() + std::chrono::minutes(schedule.DebugDayTimeDeactivationInMin);
}

}  // namespace

PromotionsModel::PromotionsModel(model::Player& account, model::Context& context) : account(account), context(context) {
  // Forget purchases in runs that have ended.
  const int64_t now = context.clock.Time().UnixSeconds();
  std::erase_if(account.Record().PromotedPurchases, [now](const auto& purchase) { return purchase.End <= now; });
}

engine::DateTime PromotionsModel::EndOfRun(const config::Promotion& promotion) const {
  const engine::DateTime now = context.clock.Time();
  if (&promotion != &forBeginners) return EndOfScheduledRun(promotion.Schedule, now);

  // The saved end is the midnight after the start. Usually, that is the next midnight. But if the clock was ahead at
  // the start, it is far away, and there is a new run every day until then.
  const bool isRunning = now.UnixSeconds() < account.Record().BeginnersPromotionEnd;
  return isRunning ? NextMidnight(now) : notRunning;
}

std::vector<std::string> PromotionsModel::BoughtInRun(const config::Promotion& promotion) const {
  const int64_t end = EndOfRun(promotion).UnixSeconds();
  std::vector<std::string> products;
  for (const auto& purchase : account.Record().PromotedPurchases) {
    if (purchase.PromotionID == promotion.Id && purchase.End == end) products.push_back(purchase.ProductID);
  }
  return products;
}

bool PromotionsModel::HasPacksLeft(const config::Promotion& promotion) const {
  return BoughtInRun(promotion).size() < promotion.ProductIds.size();
}

std::vector<const config::Promotion*> PromotionsModel::ActivePromotions() const {
  const auto isActive = [this](const config::Promotion& promotion) {
    return EndOfRun(promotion) != notRunning && HasPacksLeft(promotion);
  };
  std::vector<const config::Promotion*> active;
  if (const auto& configured = context.stuff.PromotionsList.Promotions) {
    for (const config::Promotion& promotion : *configured) {
      if (isActive(promotion)) active.push_back(&promotion);
    }
  }
  // The promotion for beginners includes all packs. A pack can't be on two promotions, so it has to wait for the
  // others.
  if (active.empty() && isActive(forBeginners)) active.push_back(&forBeginners);
  return active;
}

const config::Promotion* PromotionsModel::FindForProduct(const std::string& productId) const {
  for (const config::Promotion* promotion : ActivePromotions()) {
    const bool isIncluded = std::ranges::count(promotion->ProductIds, productId) > 0;
    const bool isBought = std::ranges::count(BoughtInRun(*promotion), productId) > 0;
    if (isIncluded && !isBought) return promotion;
  }
  return nullptr;
}

engine::TimeSpan PromotionsModel::LeftTime(const config::Promotion& promotion) const {
  return std::max(EndOfRun(promotion) - context.clock.Time(), engine::TimeSpan());
}

void PromotionsModel::Bought(const std::string& productId, const std::string& promotionId) {
  for (const config::Promotion* promotion : ActivePromotions()) {
    if (promotion->Id != promotionId) continue;
    account.Record().PromotedPurchases.push_back({productId, promotionId, EndOfRun(*promotion).UnixSeconds()});
    context.analytics.ReportEvent("product_promotion_bought",
                                  {{"product_id", productId}, {"promotion_id", promotionId}});
    return context.MarkChanged();
  }
}

void PromotionsModel::StartPromotionOnShopUnlock() {
  const bool wasStarted = account.Record().BeginnersPromotionEnd > 0;
  if (wasStarted) return;
  account.Record().BeginnersPromotionEnd = NextMidnight(context.clock.Time()).UnixSeconds();
  context.MarkChanged();
}

}  // namespace shop
