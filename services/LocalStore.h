#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/data/Files.h"
#include "services/SimulatedResult.h"
#include "services/Store.h"

namespace services {

// A simulated store without real money. Players pay with play dollars, which the game calls bones. Each week, they get
// a few more. A purchase takes these steps:
//
// 1. The game orders a product with Buy. In the next frame, the store declines the order if the player doesn't have
//    enough bones. Otherwise, it asks them whether they want to pay.
// 2. If they do, the purchase is pending.
// 3. The game gives the player the product, adds its price to `Purse::spent`, and confirms the purchase.
//
// The player's save contains both the products and the bones that they have spent. Imagine that they buy crystals on
// one computer, but then go on with the save of another one. The crystals are gone, but the bones are back. So the game
// calls Redeliver, and the player pays for the same purchase again. Until they have enough bones, it isn't pending.
// Without this payment, they could spend the same bones on each computer. They only don't pay for a companion or gear
// set that they have also bought on the other one.
class LocalStore : public Store {
 public:
  using PriceList = std::function<std::optional<double>(const std::string& productId)>;

  // What the player's save knows about their bones.
  struct Purse {
    engine::DateTime& firstAllowance;  // set by the store; the next ones follow every seven days
    double& spent;
    engine::DateTime now;
  };

  // Without files, the store forgets everything when the game closes.
  LocalStore(std::optional<engine::Files> files, PriceList prices, std::function<Purse()> openPurse);

  // Asks the player whether they want to pay. If this isn't set, they always do.
  std::function<void(const std::string& productId, std::function<void(bool pays)> decide)> ask;

  // For tests and developers: what happens once the player has decided. With `Yes`, the store does what they want. With
  // the others, it ignores that: `No` cancels the order, `Fail` declines it, and `Never` doesn't answer. With `Fail`,
  // there are no products either.
  SimulatedResult result = SimulatedResult::Yes;
  double allowance = 5;  // bones per week; tests use more

  std::optional<StorePrice> PriceOf(const std::string& productId) const override;
  engine::Operation<OrderResult> Buy(const std::string& productId, const std::string& note) override;
  std::vector<Purchase> PendingPurchases() const override;
  void Confirm(const std::string& purchaseId) override;
  void Redeliver(const std::string& purchaseId) override;
  double Balance() const;  // how many bones the player has
  void Update();           // call every frame

 private:
  struct Order {
    enum class Decision { NotAsked, Asked, Pays, Cancels };  // by the player
    Purchase purchase;
    engine::Operation<OrderResult> operation;
    Decision decision = Decision::NotAsked;
  };

  // All purchases on this computer, as they are saved.
  struct Books {
    std::vector<Purchase> Waiting;    // paid; the game has yet to confirm them
    std::vector<Purchase> Confirmed;  // the last 100
    std::vector<Purchase> Lost;       // by the player, who will get them again
    engine::DateTime Since;           // the purse of older versions, which wasn't part of the player's save
    double Spent = 0;
    MEMBERS(Waiting, Since, Spent, Confirmed, Lost)
  };

  void AskPlayer();
  void Sell();
  void Refuse(PurchaseFailureReason reason);
  void BeginAllowances(Purse& purse) const;
  double PriceOrZero(const std::string& productId) const;
  void Save() const;

  const std::optional<engine::Files> files;
  const PriceList prices;
  const std::function<Purse()> openPurse;
  Books books;
  std::shared_ptr<Order> order;  // the one that hasn't been answered yet; null if there is none
};

}  // namespace services
