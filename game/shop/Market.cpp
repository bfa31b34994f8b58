#include "game/shop/Market.h"

#include <algorithm>
#include <stdexcept>

#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/items/Stackable.h"
#include "game/model/tasks/Task.h"
#include "game/shop/Goods.h"
#include "game/shop/Payments.h"

namespace shop {

namespace {

constexpr int maxLuckCounter = 16;  // luck stops growing after that many refreshes

// The items are replaced at 00:01, 06:01, 12:01 and 18:01 (UTC), and luck is lost at 00:01. In milliseconds:
constexpr int64_t offset = 60'000, itemsPeriod = 6 * 60 * 60'000, luckPeriod = 4 * itemsPeriod;

// The number of the period that contains this time, in Unix milliseconds.
int64_t PeriodAt(int64_t time, int64_t length) {
  return (time - offset) / length;
}
engine::TimeSpan TimeToNextPeriod(int64_t now, int64_t length) {
  return std::chrono::milliseconds((PeriodAt(now, length) + 1) * length + offset - now);
}

}  // namespace

Market::Market(model::Account& account, const Payments& payments, const app::Gates& gates)
    : account(account), hero(account.SelectedHero()), payments(payments), gates(gates) {
  Update();  // the items may have been due while the game was closed
}

int64_t Market::Now() const {
  return hero.Context().clock.Time().UnixMilliseconds();
}

// Items

const std::vector<model::MarketOffer>& Market::GetProducts() const {
  return hero.marketStock.offers;
}

bool Market::AreAllItemsSold() const {
  return std::ranges::all_of(GetProducts(), &model::MarketOffer::wasSold);
}

bool Market::IsOnSale(const model::MarketOffer& offer) const {
  const auto item = std::ranges::find(GetProducts(), offer.item, &model::MarketOffer::item);
  return item != GetProducts().end() && !item->wasSold;
}

model::Wallet& Market::WalletFor(const model::MarketOffer& offer) const {
  return offer.currency == config::CurrencyEnum::Soft ? hero.wallet : account.wallet;
}

// The hero gets a copy, because the market keeps displaying the sold item.
void Market::Sell(const model::MarketOffer& offer) {
  const auto item = std::ranges::find(hero.marketStock.offers, offer.item, &model::MarketOffer::item);
  if (item == hero.marketStock.offers.end()) throw std::runtime_error("The market no longer has " + offer.id);
  if (item->wasSold) throw std::runtime_error("The market has already sold " + offer.id);

  WalletFor(*item).Change(-item->LowestPrice(), {"in_game_payment", {{"key", item->id}}});
  item->wasSold = true;
  const online::Reason reason{
      "offerwall",  // the market's name in reports
      {{"currency", engine::NameOf(item->currency)}, {"price", item->price}, {"discount", item->discount}}};
  if (const auto* stack = dynamic_cast<const model::Stackable*>(item->item.get()))
    hero.Gain(*stack, reason);
  else
    hero.Gain(dynamic_cast<const model::Gear&>(*item->item).Copy(), reason);
  hero.Context().MarkChanged();
}

// Replacing the items

void Market::Update() {
  // If the clock was set back, this may also be an earlier period.
  const bool areDue = PeriodAt(hero.marketStock.lastRefreshTime, itemsPeriod) != PeriodAt(Now(), itemsPeriod);
  // While the player buys crystals, the item that they need them for has to stay on sale.
  const bool canReplace = areDue && !payments.HasWaiting();
  if (!canReplace && !GetProducts().empty()) return;
  ReplaceItems();
  hasNewItems = true;
}

void Market::ReplaceItems() {
  Restock(LuckCounter());
}
void Market::Refresh() {
  Restock(std::min(LuckCounter() + 1, maxLuckCounter));
}

void Market::Restock(int luckCounter) {
  const bool isFirst = GetProducts().empty();
  hero.marketStock.luckCounter = luckCounter;
  hero.marketStock.lastRefreshTime = Now();
  engine::Random random = hero.rolls.Take("market");
  hero.marketStock.offers = MakeGoods(hero, gates, LuckFactor(), random);
  hero.Context().MarkChanged();
  if (!isFirst) hero.ReportDeed(model::Deed::RefreshMarket);
}

int Market::ShopRefreshPrice() const {
  if (AreAllItemsSold()) return 0;
  const int priceWithoutLuck = hero.Context().tables.shopRefreshPrices.At(hero.Level());
  return static_cast<int>(LuckFactor() * static_cast<float>(priceWithoutLuck));
}

engine::TimeSpan Market::LeftTime() const {
  return TimeToNextPeriod(Now(), itemsPeriod);
}

void Market::OnShopItemsViewed() {
  hasNewItems = false;
}

// Luck

int Market::LuckCounter() const {
  const bool isFromToday = PeriodAt(hero.marketStock.lastRefreshTime, luckPeriod) == PeriodAt(Now(), luckPeriod);
  return isFromToday ? hero.marketStock.luckCounter : 0;
}

float Market::LuckFactor() const {
  constexpr float luckPerRefresh = 0.25f;
  return 1 + luckPerRefresh * static_cast<float>(LuckCounter());
}

engine::TimeSpan Market::LuckLeftTime() const {
  return TimeToNextPeriod(Now(), luckPeriod);
}

}  // namespace shop
