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

// The market of the selected hero: six things, made for him. New ones come every six hours, or when the player asks for
// them. Each time he does raises his luck, which brings better prices, and makes the next time dearer. It ends at
// midnight (UTC).
class ItemProductsHolder : public engine::Listener {
 public:
  ItemProductsHolder(model::Player& account, const app::Gates& gates, int seed);

  const std::vector<model::ShopItem>& GetProducts() const;
  bool WasAllItemsSold() const;
  void Sell(const model::ShopItem& offer, model::IWallet& wallet);  // throws if it is gone or sold

  int ShopRefreshPrice() const;  // in gold; none when everything is sold
  void RefreshStock();
  void RefreshForPlayer();  // he has paid
  engine::TimeSpan LeftTime() const;

  float LuckChance() const;  // 1 to 5
  void ResetLuckChance();
  engine::TimeSpan LuckLeftTime() const;

  bool HasNewItems() const { return hasNewItems; }
  void OnShopItemsViewed();
  engine::Event<> OnProductsListUpdated;  // also when one of them was sold

 private:
  void SetRefreshPrice();
  void RefreshInTime();

  model::Character& hero;
  const app::Gates& gates;
  engine::Random random;
  model::PTimer& stockTimer;
  model::PTimer& luckTimer;
  bool hasNewItems = false;
};

}  // namespace shop
