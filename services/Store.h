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
  ServerUnavailable = 10,
  UnsupportedPlatform,
  InvalidProjectSettings,
};

struct StorePrice {
  double amount = 0;
  std::string currency;
};

// A paid purchase. The note is chosen by the caller of Buy and returned unchanged.
struct Purchase {
  std::string Id, ProductId, Note;
  MEMBERS(Id, ProductId, Note)
};

// Sells products for real money. It keeps each purchase until told that the player has received the product.
class Store {
 public:
  virtual ~Store() = default;
  virtual std::optional<StorePrice> PriceOf(const std::string& productId) const = 0;  // empty if it isn't available
  // Returns why the purchase failed. If it succeeded, the result is empty and the purchase is added to
  // PendingPurchases().
  virtual engine::Operation<std::optional<PurchaseFailureReason>> Buy(const std::string& productId,
                                                                      const std::string& note) = 0;
  virtual std::vector<Purchase> PendingPurchases() const = 0;
  virtual void Confirm(const std::string& purchaseId) = 0;
  // For players who have lost the product since. Moves a purchase back to PendingPurchases(), if it was made here.
  virtual void Redeliver(const std::string& purchaseId) = 0;
};

// A simulated store without real money. The player has a purse with a small weekly allowance, and anything more
// expensive is declined. One frame after Buy, it asks the player to confirm, if `Ask` is set, and then completes the
// purchase. Without files, it forgets everything when the game closes.
class LocalStore : public Store {
 public:
  using PriceList = std::function<std::optional<double>(const std::string& productId)>;

  LocalStore(std::optional<engine::Files> files, PriceList prices);

  SimulatedResult Result = SimulatedResult::Yes;
  double Allowance = 5;  // dollars per week; tests use more
  std::function<void(const std::string& productId, std::function<void(bool)> decide)> Ask;

  std::optional<StorePrice> PriceOf(const std::string& productId) const override;
  engine::Operation<std::optional<PurchaseFailureReason>> Buy(const std::string& productId,
                                                              const std::string& note) override;
  std::vector<Purchase> PendingPurchases() const override { return books.Waiting; }
  void Confirm(const std::string& purchaseId) override;
  void Redeliver(const std::string& purchaseId) override;
  double Balance() const;  // remaining dollars
  void Update();           // call every frame

 private:
  struct Books {
    std::vector<Purchase> Waiting;
    engine::DateTime Since;           // start of the first week with an allowance
    double Spent = 0;                 // dollars since then
    std::vector<Purchase> Confirmed;  // the last 100
    MEMBERS(Waiting, Since, Spent, Confirmed)
  };
  struct PendingOrder {
    Purchase purchase;
    engine::Operation<std::optional<PurchaseFailureReason>> operation;
    bool isAsked = false, isDecided = false, isAccepted = true;  // by the player
  };
  void AskPlayer() const;
  void Save() const;

  const std::optional<engine::Files> files;
  const PriceList prices;
  Books books{.Since = engine::DateTime::UtcNow()};
  std::shared_ptr<PendingOrder> pendingOrder;
};

}  // namespace services
