#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Operation.h"
#include "engine/core/Record.h"
#include "engine/data/Files.h"
#include "services/Answer.h"

namespace services {

// Why nothing was bought.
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

// What was paid for. The note is the buyer's, and comes back to him.
struct Purchase {
  std::string Id, ProductId, Note;
  MEMBERS(Id, ProductId, Note)
};

// Sells for real money. It keeps each purchase until it is told that the player has what he paid for.
class Store {
 public:
  virtual ~Store() = default;
  virtual std::optional<StorePrice> PriceOf(const std::string& productId) const = 0;  // none: it isn't sold now
  // Why it wasn't bought, or nothing: then it is among those that wait.
  virtual engine::Operation<std::optional<PurchaseFailureReason>> Buy(const std::string& productId,
                                                                      const std::string& note) = 0;
  virtual std::vector<Purchase> Waiting() const = 0;
  virtual void Confirm(const std::string& purchaseId) = 0;
  // For a player who has lost it since: it waits again, if it was bought here.
  virtual void BringAgain(const std::string& purchaseId) = 0;
};

// Takes no real money: it has a purse for the player, which gets a little each week, and declines what costs more. A
// frame later it asks him, if there is somebody who can, and then answers. Without files it forgets everything with the
// game.
class LocalStore : public Store {
 public:
  using PriceList = std::function<std::optional<double>(const std::string& productId)>;

  LocalStore(std::optional<engine::Files> files, PriceList prices);

  services::Answer Answer = services::Answer::Yes;
  double Allowance = 5;  // dollars a week; tests order more
  std::function<void(const std::string& productId, std::function<void(bool)> decide)> Ask;

  std::optional<StorePrice> PriceOf(const std::string& productId) const override;
  engine::Operation<std::optional<PurchaseFailureReason>> Buy(const std::string& productId,
                                                              const std::string& note) override;
  std::vector<Purchase> Waiting() const override { return books.Waiting; }
  void Confirm(const std::string& purchaseId) override;
  void BringAgain(const std::string& purchaseId) override;
  double Purse() const;  // what lies in it
  void Update();         // each frame

 private:
  struct Books {
    std::vector<Purchase> Waiting;
    engine::DateTime Since;
    double Spent = 0;
    std::vector<Purchase> Confirmed;  // the last hundred
    MEMBERS(Waiting, Since, Spent, Confirmed)
  };
  struct Asked {
    Purchase purchase;
    engine::Operation<std::optional<PurchaseFailureReason>> answer;
    bool isAsked = false, isDecided = false, isWanted = true;
  };
  void AskPlayer() const;
  void Keep() const;

  const std::optional<engine::Files> files;
  const PriceList prices;
  Books books{.Since = engine::DateTime::UtcNow()};
  std::shared_ptr<Asked> asked;
};

}  // namespace services
