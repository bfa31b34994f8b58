#include "game/shop/PromotionsModel.h"

#include <algorithm>

#include "game/config/StuffTables.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"

namespace shop {

namespace {

const config::Promotion shopUnlocked{
    .Id = "ShopUnlocked",
    .PromotionNameLocalizationKey = "shopUnlockedPromotions",
    .ProductIds = {"crystals_01", "crystals_02", "crystals_03", "crystals_04", "crystals_05", "crystals_06"}};

engine::DateTime NextMidnight(engine::DateTime now) {
  return now.Date() + std::chrono::days(1);
}

}  // namespace

PromotionsModel::PromotionsModel(model::Player& account, model::Context& context) : account(account), context(context) {
  const int64_t now = context.clock.Time().UnixSeconds();
  std::erase_if(account.Record().PromotedPurchases, [now](const auto& purchase) { return purchase.End <= now; });
}

engine::DateTime PromotionsModel::EndOf(const config::Promotion& promotion) const {
  const engine::DateTime now = context.clock.Time(), midnight = NextMidnight(now);
  if (&promotion == &shopUnlocked) {
    const bool isRunning = now.UnixSeconds() < account.Record().ShopUnlockedPromotion;
    return isRunning ? midnight : engine::DateTime();
  }
  const config::PromotionSchedule& schedule = promotion.Schedule;
  const bool isToday = std::ranges::count(schedule.DaysOfTheWeek, now.DayOfWeek()) > 0 ||
                       std::ranges::count(schedule.SpecificDates, now.Date(), &engine::DateTime::Date) > 0;
  if (!isToday) return {};
  if (!schedule.DebugTimesSet) return midnight;
  const int minute = now.Hour() * 60 + now.Minute();
  const bool isInWindow =
      schedule.DebugDayTimeActivationInMin < minute && minute < schedule.DebugDayTimeDeactivationInMin;
  return isInWindow ? now.Date() + std::chrono::minutes(schedule.DebugDayTimeDeactivationInMin) : engine::DateTime();
}

std::vector<std::string> PromotionsModel::BoughtIn(const config::Promotion& promotion) const {
  const int64_t end = EndOf(promotion).UnixSeconds();
  std::vector<std::string> products;
  for (const auto& purchase : account.Record().PromotedPurchases) {
    if (purchase.PromotionID == promotion.Id && purchase.End == end) products.push_back(purchase.ProductID);
  }
  return products;
}

std::vector<const config::Promotion*> PromotionsModel::ActivePromotions() const {
  const auto isActive = [this](const config::Promotion& promotion) {
    return EndOf(promotion) != engine::DateTime() && BoughtIn(promotion).size() < promotion.ProductIds.size();
  };
  std::vector<const config::Promotion*> active;
  if (const auto& configured = context.stuff.PromotionsList.Promotions) {
    for (const config::Promotion& promotion : *configured) {
      if (isActive(promotion)) active.push_back(&promotion);
    }
  }
  if (active.empty() && isActive(shopUnlocked)) active.push_back(&shopUnlocked);
  return active;
}

const config::Promotion* PromotionsModel::FindForProduct(const std::string& productId) const {
  for (const config::Promotion* promotion : ActivePromotions()) {
    const bool isIncluded = std::ranges::count(promotion->ProductIds, productId) > 0;
    if (isIncluded && std::ranges::count(BoughtIn(*promotion), productId) == 0) return promotion;
  }
  return nullptr;
}

engine::TimeSpan PromotionsModel::LeftTime(const config::Promotion& promotion) const {
  return std::max(EndOf(promotion) - context.clock.Time(), engine::TimeSpan());
}

void PromotionsModel::Bought(const std::string& productId, const std::string& promotionId) {
  for (const config::Promotion* promotion : ActivePromotions()) {
    if (promotion->Id != promotionId) continue;
    account.Record().PromotedPurchases.push_back({productId, promotionId, EndOf(*promotion).UnixSeconds()});
    context.analytics.ReportEvent("product_promotion_bought",
                                  {{"product_id", productId}, {"promotion_id", promotionId}});
    return context.MarkChanged();
  }
}

void PromotionsModel::StartPromotionOnShopUnlock() {
  if (account.Record().ShopUnlockedPromotion > 0) return;
  account.Record().ShopUnlockedPromotion = NextMidnight(context.clock.Time()).UnixSeconds();
  context.MarkChanged();
}

}  // namespace shop
