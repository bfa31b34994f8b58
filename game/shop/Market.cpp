#include "game/shop/Market.h"

#include <algorithm>
#include <stdexcept>

#include "game/config/Tables.h"
#include "game/foundation/MD5.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/items/Stackable.h"
#include "game/model/tasks/Task.h"
#include "game/shop/Goods.h"
#include "game/shop/Payments.h"

namespace shop {

namespace {

constexpr int itemsHours = 6, luckHours = 24;
constexpr auto reserve = std::chrono::minutes(1);
constexpr int maxLuckCounter = 16;  // luck stops growing after that many refreshes

// Time until the current period has ended. Periods start at midnight and last for `hours`. The reserve makes sure that
// the next period has begun by then, even if a timer ends a little early.
engine::TimeSpan TimeToNextPeriod(engine::DateTime now, int hours) {
  const int hoursLeft = hours - now.Hour() % hours;
  return std::chrono::hours(hoursLeft) - std::chrono::minutes(now.Minute()) - std::chrono::seconds(now.Second()) +
         reserve;
}

}  // namespace

Market::Market(model::Account& account, const Payments& payments, const app::Gates& gates, int seed)
    : account(account),
      hero(account.SelectedHero()),
      gates(gates),
      random(seed),
      itemsTimer(account.Timers.GetOrCreateTimer(foundation::CreateMD5("shop_refrash_" + hero.Id))),
      luckTimer(account.Timers.GetOrCreateTimer(foundation::CreateMD5("shop_refrash_luck_chance_" + hero.Id))) {
  itemsTimer.SetMaxDuration(std::chrono::hours(itemsHours) + reserve);
  luckTimer.SetMaxDuration(std::chrono::hours(luckHours) + reserve);

  // Catch up on what was due while the game was closed. Luck comes first, because it affects the items.
  if (!luckTimer.IsRunning()) ResetLuck();
  if (!itemsTimer.IsRunning() || GetProducts().empty()) StartNextPeriod();

  Listen(luckTimer.OnEnded, [this] { ResetLuck(); });
  Listen(itemsTimer.OnEnded, [this, &payments] { OnItemsTimeIsUp(payments); });
}

// Items

const std::vector<model::MarketOffer>& Market::GetProducts() const {
  return hero.MarketStock.Offers;
}

bool Market::AreAllItemsSold() const {
  return std::ranges::all_of(GetProducts(), &model::MarketOffer::WasSold);
}

bool Market::IsOnSale(const model::MarketOffer& offer) const {
  const auto item = std::ranges::find(GetProducts(), offer.Item, &model::MarketOffer::Item);
  return item != GetProducts().end() && !item->WasSold;
}

model::Wallet& Market::WalletFor(const model::MarketOffer& offer) const {
  return offer.Currency == config::CurrencyEnum::Soft ? hero.Wallet : account.Wallet;
}

// The hero gets a copy, because the market keeps displaying the sold item.
void Market::Sell(const model::MarketOffer& offer) {
  const auto item = std::ranges::find(hero.MarketStock.Offers, offer.Item, &model::MarketOffer::Item);
  if (item == hero.MarketStock.Offers.end()) throw std::runtime_error("The market no longer has " + offer.ID);
  if (item->WasSold) throw std::runtime_error("The market has already sold " + offer.ID);

  WalletFor(*item).Change(-item->LowestPrice(), {"in_game_payment", {{"key", item->ID}}});
  item->WasSold = true;
  const online::Reason reason{
      "offerwall",  // the market's name in reports
      {{"currency", engine::NameOf(item->Currency)}, {"price", item->Price}, {"discount", item->Discount}}};
  if (const auto* stack = dynamic_cast<const model::Stackable*>(item->Item.get()))
    hero.Gain(*stack, reason);
  else
    hero.Gain(dynamic_cast<const model::Gear&>(*item->Item).Copy(), reason);
  hero.Context().MarkChanged();
}

// Replacing the items

void Market::ReplaceItems() {
  const bool isFirst = GetProducts().empty();
  hero.MarketStock.Offers = MakeGoods(hero, gates, LuckFactor(), random);
  hero.MarketStock.LastRefreshTime = hero.Context().clock.Time().UnixMilliseconds();
  hero.Context().MarkChanged();
  if (!isFirst) hero.ReportDeed(model::Deed::RefreshMarket);
}

void Market::Refresh() {
  hero.MarketStock.LuckCounter = std::min(hero.MarketStock.LuckCounter + 1, maxLuckCounter);
  ReplaceItems();
}

void Market::OnItemsTimeIsUp(const Payments& payments) {
  // While the player buys crystals, the item that they need them for has to stay on sale. Try again later.
  const bool isPlayerBuying = payments.HasWaiting();
  if (isPlayerBuying) {
    constexpr auto retryTime = std::chrono::minutes(1);
    itemsTimer.Start(retryTime);
  } else {
    StartNextPeriod();
  }
}

void Market::StartNextPeriod() {
  // At midnight, the luck is lost at the same time. That must happen first, because luck affects the new items. If its
  // timer hasn't noticed yet that it has ended, it does so now.
  luckTimer.Service();
  ReplaceItems();
  itemsTimer.Start(TimeToNextPeriod(hero.Context().clock.Time(), itemsHours));
  hasNewItems = true;
}

int Market::ShopRefreshPrice() const {
  if (AreAllItemsSold()) return 0;
  const int priceWithoutLuck = hero.Context().tables.ShopRefreshPrices.At(hero.Level());
  return static_cast<int>(LuckFactor() * static_cast<float>(priceWithoutLuck));
}

engine::TimeSpan Market::LeftTime() const {
  return itemsTimer.LeftTime();
}

void Market::OnShopItemsViewed() {
  hasNewItems = false;
}

// Luck

float Market::LuckFactor() const {
  constexpr float luckPerRefresh = 0.25f;
  return 1 + luckPerRefresh * static_cast<float>(hero.MarketStock.LuckCounter);
}

bool Market::CanLuckGrow() const {
  return hero.MarketStock.LuckCounter < maxLuckCounter;
}

engine::TimeSpan Market::LuckLeftTime() const {
  return luckTimer.LeftTime();
}

void Market::ResetLuck() {
  hero.MarketStock.LuckCounter = 0;
  luckTimer.Start(TimeToNextPeriod(hero.Context().clock.Time(), luckHours));
}

}  // namespace shop
