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
  // The money was taken: the hero has it, and it is marked as sold.
  void Give(const model::ShopItem& offer);
  // The offer as it stands now; throws if it is gone, sold or has another price.
  const model::ShopItem& Expect(const model::ShopItem& offer) const;

  int ShopRefreshPrice() const;  // in gold; none when everything is sold
  void RefreshStock();
  void RefreshForPlayer();  // he has paid
  engine::TimeSpan LeftTime() const;

  float LuckChance() const;  // 1 to 5
  void ResetLuckChance();
  engine::TimeSpan LuckLeftTime() const;

  bool HasNewItems() const { return hasNewItems; }
  void OnShopItemsViewed();
  engine::Event<> OnProductsListUpdated;

 private:
  void RefreshInTime();
  void SetTimer(const std::string& name, int hours);

  model::Player& account;
  model::Character& hero;
  const app::Gates& gates;
  engine::Random random;
  const std::string stockName, luckName;
  model::PTimer& stockTimer;
  model::PTimer& luckTimer;
  bool hasNewItems = false;
};

}  // namespace shop
