#pragma once
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "game/model/account/Shop.h"

namespace app {
class Gates;
}
namespace model {
class Character;
class IWallet;
class Player;
class PTimer;
}  // namespace model

namespace shop {

class Payments;

// The market of the selected hero, with six items generated for them.
//
// A refresh replaces all items by new ones. It happens every six hours, and whenever the player pays for it. Each paid
// refresh adds some luck. Luck makes discounts more likely, but it also raises the price of the next refresh. It is
// lost at midnight (UTC).
class ItemProductsHolder : public engine::Listener {
 public:
  ItemProductsHolder(model::Player& account, const Payments& payments, const app::Gates& gates, int seed);

  const std::vector<model::ShopItem>& GetProducts() const;
  bool WasAllItemsSold() const;
  bool IsOnSale(const model::ShopItem& offer) const;
  void Sell(const model::ShopItem& offer, model::IWallet& wallet);  // throws if it's gone or sold
  engine::Event<> OnProductsListUpdated;                            // also when an item is sold

  void RefreshStock();                // neither adds luck nor affects the timer
  void RefreshForPlayer();            // adds luck; the player has already paid
  int ShopRefreshPrice() const;       // in gold; 0 if everything is sold
  engine::TimeSpan LeftTime() const;  // until the next refresh

  // A factor for the chances of discounts and for the price of a refresh. From 1 without luck to 5.
  float LuckChance() const;
  void ResetLuckChance();
  engine::TimeSpan LuckLeftTime() const;

  // Whether the player still has to see the items of the last refresh on time.
  bool HasNewItems() const { return hasNewItems; }
  void OnShopItemsViewed();

 private:
  void UpdateRefreshPrice();
  void OnStockTimeIsUp(const Payments& payments);
  void RefreshOnTime();

  model::Character& hero;
  const app::Gates& gates;
  engine::Random random;
  model::PTimer& stockTimer;
  model::PTimer& luckTimer;
  bool hasNewItems = false;
};

}  // namespace shop
