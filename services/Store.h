#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Operation.h"
#include "engine/core/Record.h"
#include "engine/data/Files.h"
#include "services/SimulatedResult.h"

namespace services {

// Why a purchase failed.
enum class PurchaseFailureReason {
  PurchasingUnavailable,
  ExistingPurchasePending,
  ProductUnavailable,
  SignatureInvalid,
  UserCancelled,
  PaymentDeclined,
  DuplicateTransaction,
  Unknown,
  ServerUnavailable = 10,  // 8 and 9 aren't used
  UnsupportedPlatform,
  InvalidProjectSettings,
};

struct StorePrice {
  double amount = 0;
  std::string currency;  // the term "currency_..." is its name
};

// A paid purchase. The note is chosen by the caller of Buy and returned unchanged.
struct Purchase {
  std::string Id, ProductId, Note;
  MEMBERS(Id, ProductId, Note)
};

// The answer of the store to an order: why there was no purchase, or nullopt if the player has paid.
using OrderResult = std::optional<PurchaseFailureReason>;

// Sells products for real money. It keeps each purchase until the game confirms that the player has received the
// product.
class Store {
 public:
  virtual ~Store() = default;
  virtual std::optional<StorePrice> PriceOf(const std::string& productId) const = 0;  // nullopt if it isn't available

  // The operation fails only if there is no answer. If the player pays, the purchase is added to PendingPurchases.
  virtual engine::Operation<OrderResult> Buy(const std::string& productId, const std::string& note) = 0;
  virtual std::vector<Purchase> PendingPurchases() const = 0;  // paid, but not confirmed
  virtual void Confirm(const std::string& purchaseId) = 0;

  // Delivers a confirmed purchase again, to a player who has lost the product since. Does nothing if this store doesn't
  // know the purchase.
  virtual void Redeliver(const std::string& purchaseId) = 0;
};

// A simulated store without real money. The player has a purse with a small weekly allowance of play dollars, which
// the game calls bones. A purchase takes these steps:
//
// 1. The game orders a product with Buy. In the next frame, the store declines the order if the purse doesn't have
//    enough. Otherwise, it asks the player to confirm it, if `ask` is set.
// 2. If they do, the purchase is pending.
// 3. The game gives the player the product, adds its price to `Purse::spent`, and confirms the purchase.
//
// The purse belongs to the account, so it's the same on all computers of the player. Imagine that they buy crystals on
// one of them, but then go on with the save of the other: it has neither the crystals nor the payment. So the game
// calls Redeliver, and the purchase is pending again as soon as the purse can pay for it. If it arrived in any case,
// players could spend the same bones on each computer.
//
// Without files, the store forgets everything when the game closes.
class LocalStore : public Store {
 public:
  using PriceList = std::function<std::optional<double>(const std::string& productId)>;
  struct Purse {
    engine::DateTime& since;  // when the player got the first allowance; the next ones follow every seven days
    double& spent;            // bones, on purchases that the account has received
    engine::DateTime now;
  };

  LocalStore(std::optional<engine::Files> files, PriceList prices, std::function<Purse()> purse);

  // How the store answers once the player has decided. With `Yes`, it does what they have decided. For tests and
  // developers, `No` always cancels the order, `Fail` declines it, and `Never` doesn't answer. With `Fail`, there are
  // no products either.
  SimulatedResult result = SimulatedResult::Yes;
  double allowance = 5;  // bones per week; tests use more
  std::function<void(const std::string& productId, std::function<void(bool isAccepted)> decide)> ask;

  std::optional<StorePrice> PriceOf(const std::string& productId) const override;
  engine::Operation<OrderResult> Buy(const std::string& productId, const std::string& note) override;
  std::vector<Purchase> PendingPurchases() const override;
  void Confirm(const std::string& purchaseId) override;
  void Redeliver(const std::string& purchaseId) override;
  double Balance() const;  // remaining bones
  void Update();           // call every frame

 private:
  struct Books {
    std::vector<Purchase> Waiting;  // for the game to confirm them
    engine::DateTime Since;         // these two are from older versions, when the purse wasn't part of the account
    double Spent = 0;
    std::vector<Purchase> Confirmed;  // the last 100
    std::vector<Purchase> Lost;       // to be delivered again, once the purse can pay for them
    MEMBERS(Waiting, Since, Spent, Confirmed, Lost)
  };
  enum class Decision { NotAsked, Asked, Accepted, Cancelled };  // by the player
  struct Order {
    Purchase purchase;
    engine::Operation<OrderResult> operation;
    Decision decision = Decision::NotAsked;
  };

  void OpenPurse(const Purse& account) const;
  double PriceOrZero(const std::string& productId) const;
  void AskPlayer();
  void Sell();
  void Answer(OrderResult answer);
  void Save() const;

  const std::optional<engine::Files> files;
  const PriceList prices;
  const std::function<Purse()> purse;
  Books books;
  std::shared_ptr<Order> order;  // the one that hasn't been answered yet; null if there is none
};

}  // namespace services
