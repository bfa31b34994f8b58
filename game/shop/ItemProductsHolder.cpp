#include "game/shop/ItemProductsHolder.h"

#include <algorithm>
#include <stdexcept>

#include "game/config/StuffTables.h"
#include "game/foundation/Texts.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/items/Stackable.h"
#include "game/model/tasks/Task.h"
#include "game/shop/Goods.h"
#include "game/shop/Payments.h"

namespace shop {

namespace {

constexpr int stockHours = 6, luckHours = 24;
constexpr auto delay = std::chrono::minutes(1);  // after the end of a period, and until the next try to restock
constexpr float luckStep = 0.25f;
constexpr int maxLuck = 16;  // steps

// Time until one minute after the end of the current period. Periods start at midnight and last for `hours`.
engine::TimeSpan TimeToNext(engine::DateTime now, int hours) {
  return std::chrono::hours(hours - now.Hour() % hours) - std::chrono::minutes(now.Minute()) -
         std::chrono::seconds(now.Second()) + delay;
}

}  // namespace

ItemProductsHolder::ItemProductsHolder(model::Player& account, const Payments& payments, const app::Gates& gates,
                                       int seed)
    : hero(account.GetSelectedCharacter()),
      gates(gates),
      random(seed),
      stockTimer(account.Timers.GetOrCreateTimer(foundation::CreateMD5("shop_refrash_" + hero.Id))),
      luckTimer(account.Timers.GetOrCreateTimer(foundation::CreateMD5("shop_refrash_luck_chance_" + hero.Id))) {
  stockTimer.SetMaxDuration(std::chrono::hours(stockHours) + delay);
  luckTimer.SetMaxDuration(std::chrono::hours(luckHours) + delay);
  if (!luckTimer.IsRunning()) ResetLuckChance();
  SetRefreshPrice();  // the saved luck raises the price
  if (!stockTimer.IsRunning() || GetProducts().empty()) RefreshOnTimer();
  Listen(luckTimer.OnEnded, [this] { ResetLuckChance(); });
  Listen(stockTimer.OnEnded, [this, &payments] {
    // The player may be buying crystals for something on sale. Then it has to stay there until they have it.
    if (payments.HasWaiting())
      stockTimer.Start(delay);
    else
      RefreshOnTimer();
  });
}

// Stock

const std::vector<model::ShopItem>& ItemProductsHolder::GetProducts() const {
  return hero.Shop.ShopItems;
}

bool ItemProductsHolder::WasAllItemsSold() const {
  return std::ranges::all_of(GetProducts(), &model::ShopItem::WasSold);
}

bool ItemProductsHolder::IsOnSale(const model::ShopItem& offer) const {
  const auto item = std::ranges::find(GetProducts(), offer.Item, &model::ShopItem::Item);
  return item != GetProducts().end() && !item->WasSold;
}

// The hero gets a copy, because the market keeps displaying the sold item.
void ItemProductsHolder::Sell(const model::ShopItem& offer, model::IWallet& wallet) {
  const auto item = std::ranges::find(hero.Shop.ShopItems, offer.Item, &model::ShopItem::Item);
  if (item == hero.Shop.ShopItems.end()) throw std::runtime_error("The market no longer has " + offer.ID);
  if (item->WasSold) throw std::runtime_error("The market has already sold " + offer.ID);

  wallet.Add(item->Currency, -item->LowestPrice(), {"in_game_payment", {{"key", item->ID}}});
  item->WasSold = true;
  const online::Reason reason{
      "offerwall",  // the market's name in reports
      {{"currency", engine::NameOf(item->Currency)}, {"price", item->Price}, {"discount", item->Discount}}};
  if (const auto* stack = dynamic_cast<const model::Stackable*>(item->Item.get()))
    hero.Gain(*stack, reason);
  else
    hero.Gain(dynamic_cast<const model::Gear&>(*item->Item).Copy(), reason);
  hero.Context().MarkChanged();
  OnProductsListUpdated.RaiseSafely();
}

int ItemProductsHolder::ShopRefreshPrice() const {
  return WasAllItemsSold() ? 0 : hero.Shop.ShopRefreshPrice;
}

void ItemProductsHolder::SetRefreshPrice() {
  const int basePrice = hero.Context().stuff.ShopRefreshPrices.At(hero.Level());
  hero.Shop.ShopRefreshPrice = static_cast<int>(LuckChance() * static_cast<float>(basePrice));
}

void ItemProductsHolder::RefreshStock() {
  const bool isFirst = GetProducts().empty();
  hero.Shop.ShopItems = MakeGoods(hero, gates, LuckChance(), random);
  hero.Shop.LastRefreshTime = hero.Context().clock.Time().UnixMilliseconds();
  SetRefreshPrice();
  hero.Context().MarkChanged();
  OnProductsListUpdated.RaiseSafely();
  if (!isFirst) hero.ReportDeed(model::Deed::RefreshMarket);
}

// Luck may expire at the same moment and must not affect the new goods.
void ItemProductsHolder::RefreshOnTimer() {
  luckTimer.Service();
  RefreshStock();
  stockTimer.Start(TimeToNext(hero.Context().clock.Time(), stockHours));
  hasNewItems = true;
}

void ItemProductsHolder::RefreshForPlayer() {
  hero.Shop.LuckCounter = std::min(hero.Shop.LuckCounter + 1, maxLuck);
  RefreshStock();
}

engine::TimeSpan ItemProductsHolder::LeftTime() const {
  return stockTimer.LeftTime();
}

void ItemProductsHolder::OnShopItemsViewed() {
  hasNewItems = false;
}

// Luck

float ItemProductsHolder::LuckChance() const {
  return 1 + luckStep * static_cast<float>(hero.Shop.LuckCounter);
}
engine::TimeSpan ItemProductsHolder::LuckLeftTime() const {
  return luckTimer.LeftTime();
}

void ItemProductsHolder::ResetLuckChance() {
  hero.Shop.LuckCounter = 0;
  luckTimer.Start(TimeToNext(hero.Context().clock.Time(), luckHours));
}

}  // namespace shop
