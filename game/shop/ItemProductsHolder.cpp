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

namespace shop {

namespace {

constexpr int hoursOfStock = 6, hoursOfLuck = 24;
constexpr auto late = std::chrono::minutes(1);
constexpr float luckStep = 0.25f;
constexpr int mostLuck = 16;  // steps

// Time until one minute after the end of the current period. Periods start at midnight and last for `hours`.
engine::TimeSpan TimeToNext(engine::DateTime now, int hours) {
  return std::chrono::hours(hours - now.Hour() % hours) - std::chrono::minutes(now.Minute()) -
         std::chrono::seconds(now.Second()) + late;
}

}  // namespace

ItemProductsHolder::ItemProductsHolder(model::Player& account, const app::Gates& gates, int seed)
    : hero(account.GetSelectedCharacter()),
      gates(gates),
      random(seed),
      stockTimer(account.Timers.GetOrCreateTimer(foundation::CreateMD5("shop_refrash_" + hero.Id))),
      luckTimer(account.Timers.GetOrCreateTimer(foundation::CreateMD5("shop_refrash_luck_chance_" + hero.Id))) {
  stockTimer.Limit(std::chrono::hours(hoursOfStock) + late);
  luckTimer.Limit(std::chrono::hours(hoursOfLuck) + late);
  if (!luckTimer.IsRunning()) ResetLuckChance();
  SetRefreshPrice();  // the saved luck raises the price
  if (!stockTimer.IsRunning() || GetProducts().empty()) RefreshInTime();
  Listen(luckTimer.OnEnded, [this] { ResetLuckChance(); });
  Listen(stockTimer.OnEnded, [this] { RefreshInTime(); });
}

// Stock

const std::vector<model::ShopItem>& ItemProductsHolder::GetProducts() const {
  return hero.Shop.ShopItems;
}

bool ItemProductsHolder::WasAllItemsSold() const {
  return std::ranges::all_of(GetProducts(), &model::ShopItem::WasSold);
}

// The hero gets a copy, because the market keeps displaying the sold item.
void ItemProductsHolder::Sell(const model::ShopItem& offer, model::IWallet& wallet) {
  const auto sold = std::ranges::find(hero.Shop.ShopItems, offer.Item, &model::ShopItem::Item);
  if (sold == hero.Shop.ShopItems.end()) throw std::runtime_error("The market no longer has " + offer.ID);
  if (sold->WasSold) throw std::runtime_error("The market has already sold " + offer.ID);

  wallet.Add(sold->Currency, -sold->LowestPrice(), {"in_game_payment", {{"key", sold->ID}}});
  sold->WasSold = true;
  const online::Reason bought{
      "offerwall",
      {{"currency", engine::NameOf(sold->Currency)}, {"price", sold->Price}, {"discount", sold->Discount}}};
  if (const auto* stack = dynamic_cast<const model::Stackable*>(sold->Item.get()))
    hero.Gain(*stack, bought);
  else
    hero.Gain(dynamic_cast<const model::Gear&>(*sold->Item).Copy(), bought);
  hero.Context().Changed();
  OnProductsListUpdated.RaiseEach();
}

int ItemProductsHolder::ShopRefreshPrice() const {
  return WasAllItemsSold() ? 0 : hero.Shop.ShopRefreshPrice;
}

void ItemProductsHolder::SetRefreshPrice() {
  const int usual = hero.Context().stuff.ShopRefreshPrices.At(hero.Level());
  hero.Shop.ShopRefreshPrice = static_cast<int>(LuckChance() * static_cast<float>(usual));
}

void ItemProductsHolder::RefreshStock() {
  const bool isFirst = GetProducts().empty();
  hero.Shop.ShopItems = MakeGoods(hero, gates, LuckChance(), random);
  hero.Shop.LastRefreshTime = hero.Context().clock.Time().UnixMilliseconds();
  SetRefreshPrice();
  hero.Context().Changed();
  OnProductsListUpdated.RaiseEach();
  if (!isFirst) hero.Did(model::Deed::RefreshMarket);
}

// Luck may expire at the same moment and must not affect the new goods.
void ItemProductsHolder::RefreshInTime() {
  luckTimer.Service();
  RefreshStock();
  stockTimer.Start(TimeToNext(hero.Context().clock.Time(), hoursOfStock));
  hasNewItems = true;
}

void ItemProductsHolder::RefreshForPlayer() {
  hero.Shop.LuckCounter = std::min(hero.Shop.LuckCounter + 1, mostLuck);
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
  luckTimer.Start(TimeToNext(hero.Context().clock.Time(), hoursOfLuck));
}

}  // namespace shop
