/*
 * Decides which promotions are active, when they end and which of their packs are left, with EndOf
 * as the single source for the first two. PacksLeft returns nothing for a promotion without an
 * end, so ActivePromotions only has to ask for packs. The end is also the key for purchases:
 * Bought saves it, and PacksLeft compares it with the current one. Both must therefore calculate
 * it in the same way, or bought packs would be offered again.
 */
#include "game/shop/PromotionsModel.h"

#include <algorithm>

#include "game/config/StuffTables.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"

namespace shop {

namespace {

const config::Promotion forBeginners{
    .Id = "ShopUnlocked",
    .PromotionNameLocalizationKey = "shopUnlockedPromotions",
    .ProductIds = {"crystals_01", "crystals_02", "crystals_03", "crystals_04", "crystals_05", "crystals_06"}};

engine::DateTime NextMidnight(engine::DateTime now) {
  // The result is later than `now` even at exactly 00:00, when it is 24 hours away.
  return now.Date() + std::chrono::days(1);
}

// Returns nullopt both on the wrong day and outside the testers' time window, so callers needn't
// tell these cases apart.
std::optional<engine::DateTime> EndOfScheduled(const config::PromotionSchedule& schedule, engine::DateTime now) {
  const bool isToday = std::ranges::count(schedule.DaysOfTheWeek, now.DayOfWeek()) > 0 ||
                       std::ranges::count(schedule.SpecificDates, now.Date(), &engine::DateTime::Date) > 0;
  if (!isToday) return {};
  if (!schedule.DebugTimesSet) return NextMidnight(now);

  // Testers can limit the promotion to a part of the day.
  const int minute = now.Hour() * 60 + now.Minute();
  // With limits of 600 and 660, 10:00 is still outside. 10:30 is inside, and the end is then
  // 11:00.
  const bool isActive =
      schedule.DebugDayTimeActivationInMin < minute && minute < schedule.DebugDayTimeDeactivationInMin;
  if (!isActive) return {};
  return now.Date() + std::chrono::minutes(schedule.DebugDayTimeDeactivationInMin);
}

}  // namespace

PromotionsModel::PromotionsModel(model::Player& account, model::Context& context) : account(account), context(context) {
  // Each purchase is saved with the end of the promotion on that day. It isn't needed any longer.
  const int64_t now = context.clock.Time().UnixSeconds();
  // An end is the first moment at which the promotion is over, so a purchase whose end is exactly
  // now goes as well.
  std::erase_if(account.Record().PromotedPurchases, [now](const auto& purchase) { return purchase.End <= now; });
}

std::optional<engine::DateTime> PromotionsModel::EndOf(const config::Promotion& promotion) const {
  const engine::DateTime now = context.clock.Time();
  // The address identifies the promotion for beginners. A copy of it would be judged by its
  // schedule, which isn't filled in.
  if (&promotion != &forBeginners) return EndOfScheduled(promotion.Schedule, now);

  // The saved end is 0 until the promotion is started, so it isn't active before that.
  const bool isActive = now.UnixSeconds() < account.Record().BeginnersPromotionEnd;
  if (!isActive) return {};
  return NextMidnight(now);  // the saved end can be days away, if the clock was ahead when the promotion started
}

std::vector<std::string> PromotionsModel::PacksLeft(const config::Promotion& promotion) const {
  const std::optional<engine::DateTime> end = EndOf(promotion);
  if (!end) return {};
  std::vector<std::string> packs = promotion.ProductIds;
  for (const auto& purchase : account.Record().PromotedPurchases) {
    // With the testers' times, the end is the deactivation time instead of midnight. If they move
    // it, packs bought earlier that day count as unsold again.
    const bool isFromToday = purchase.End == end->UnixSeconds();
    if (isFromToday && purchase.PromotionID == promotion.Id) std::erase(packs, purchase.ProductID);
  }
  return packs;
}

std::vector<const config::Promotion*> PromotionsModel::ActivePromotions() const {
  std::vector<const config::Promotion*> active;
  if (const auto& configured = context.stuff.PromotionsList.Promotions) {
    for (const config::Promotion& promotion : *configured) {
      if (!PacksLeft(promotion).empty()) active.push_back(&promotion);
    }
  }
  // The promotion for beginners has all packs, so it would overlap with the others.
  if (active.empty() && !PacksLeft(forBeginners).empty()) active.push_back(&forBeginners);
  return active;
}

// The order of ActivePromotions decides if a pack is in several promotions: the first in the
// tables wins.
const config::Promotion* PromotionsModel::FindForProduct(const std::string& productId) const {
  for (const config::Promotion* promotion : ActivePromotions()) {
    if (std::ranges::count(PacksLeft(*promotion), productId) > 0) return promotion;
  }
  return nullptr;
}

engine::TimeSpan PromotionsModel::LeftTime(const config::Promotion& promotion) const {
  const std::optional<engine::DateTime> end = EndOf(promotion);
  // A promotion that isn't active gives a default TimeSpan, not a negative one.
  return end ? *end - context.clock.Time() : engine::TimeSpan();
}

// Deliveries can come long after the payment, so the promotion is looked up again. It is also
// missing from the list if all its packs have been bought today; then nothing is saved or
// reported.
void PromotionsModel::Bought(const std::string& productId, const std::string& promotionId) {
  const auto active = ActivePromotions();
  const auto promotion =
      std::ranges::find(active, promotionId, [](const config::Promotion* entry) { return entry->Id; });
  if (promotion == active.end()) return;
  account.Record().PromotedPurchases.push_back({productId, promotionId, EndOf(**promotion)->UnixSeconds()});
  context.analytics.ReportEvent("product_promotion_bought", {{"product_id", productId}, {"promotion_id", promotionId}});
  context.MarkChanged();
}

void PromotionsModel::StartPromotionOnShopUnlock() {
  // Nothing in this class resets the end, so later calls do nothing, even on other days.
  const bool wasStarted = account.Record().BeginnersPromotionEnd > 0;
  if (wasStarted) return;
  account.Record().BeginnersPromotionEnd = NextMidnight(context.clock.Time()).UnixSeconds();
  context.MarkChanged();
}

}  // namespace shop
