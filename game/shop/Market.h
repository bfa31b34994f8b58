#pragma once
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Random.h"
#include "game/model/account/MarketStock.h"

namespace app {
class Gates;
}
namespace model {
class Hero;
class Account;
class Wallet;
}  // namespace model

namespace shop {

class Payments;

// The market of the selected hero, with six items generated for them.
//
// Every six hours, all items are replaced by new ones. Players can also pay for a refresh, which replaces them right
// away. Each refresh adds some luck. Luck makes discounts more likely, but it also raises the price of the next
// refresh. It is lost at midnight (UTC).
class Market {
 public:
  Market(model::Account& account, const Payments& payments, const app::Gates& gates);

  const std::vector<model::MarketOffer>& GetProducts() const;
  bool AreAllItemsSold() const;
  bool IsOnSale(const model::MarketOffer& offer) const;
  model::Wallet& WalletFor(const model::MarketOffer& offer) const;  // that pays for it
  void Sell(const model::MarketOffer& offer);                       // throws if it's gone or sold

  void Update();                      // call every frame; replaces the items every six hours
  void ReplaceItems();                // without adding luck
  void Refresh();                     // replaces the items and adds luck; the player has already paid
  int ShopRefreshPrice() const;       // in gold; grows with the hero's level and with luck; 0 if everything is sold
  engine::TimeSpan LeftTime() const;  // until the items are replaced without a refresh

  // Luck, as a factor for the chances of discounts and for the price of a refresh. From 1 without luck to 5.
  float LuckFactor() const;
  engine::TimeSpan LuckLeftTime() const;  // until it is lost

  // Whether the items have been replaced without a refresh, and the player hasn't seen the new ones yet.
  bool HasNewItems() const { return hasNewItems; }
  void OnShopItemsViewed();

 private:
  int64_t Now() const;      // Unix milliseconds
  int LuckCounter() const;  // refreshes since the luck was last lost
  void Restock(int luckCounter);

  model::Account& account;
  model::Hero& hero;
  const Payments& payments;
  const app::Gates& gates;
  bool hasNewItems = false;
};

}  // namespace shop
