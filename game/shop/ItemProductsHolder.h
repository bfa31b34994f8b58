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

// The market of the selected hero, with six items generated for them. It restocks every six hours, or when the player
// pays for it. Each paid restock raises the hero's luck, which makes discounts more likely but the next restock more
// expensive. Luck resets at midnight (UTC).
class ItemProductsHolder : public engine::Listener {
 public:
  ItemProductsHolder(model::Player& account, const Payments& payments, const app::Gates& gates, int seed);

  const std::vector<model::ShopItem>& GetProducts() const;
  bool WasAllItemsSold() const;
  bool IsOnSale(const model::ShopItem& offer) const;
  void Sell(const model::ShopItem& offer, model::IWallet& wallet);  // throws if it's gone or sold

  int ShopRefreshPrice() const;  // in gold; 0 if everything is sold
  void RefreshStock();
  void RefreshForPlayer();  // after the player has paid
  engine::TimeSpan LeftTime() const;

  float LuckChance() const;  // 1 to 5
  void ResetLuckChance();
  engine::TimeSpan LuckLeftTime() const;

  bool HasNewItems() const { return hasNewItems; }
  void OnShopItemsViewed();
  engine::Event<> OnProductsListUpdated;  // also when an item is sold

 private:
  void SetRefreshPrice();
  void RefreshOnTimer();

  model::Character& hero;
  const app::Gates& gates;
  engine::Random random;
  model::PTimer& stockTimer;
  model::PTimer& luckTimer;
  bool hasNewItems = false;
};

}  // namespace shop
