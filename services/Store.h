#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Operation.h"
#include "engine/core/Record.h"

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

// How an order has ended.
struct OrderResult {
  bool isPaid = false;
  PurchaseFailureReason failure = PurchaseFailureReason::Unknown;  // only if it isn't paid
};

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

}  // namespace services
