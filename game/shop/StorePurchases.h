#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "services/Store.h"

namespace model {
class Data;
}

namespace shop {

// Purchases for real money. Everything that was paid for is delivered exactly once, even if the game crashes in
// between: the save records the purchase id, and only after it is on disk may the store forget the purchase.
class StorePurchases {
 public:
  using Grant = std::function<bool(const services::Purchase&)>;  // false if it can't be delivered now and has to wait

  StorePurchases(services::Store& store, model::Data& data, Grant grant);

  bool IsSold(const std::string& productId) const { return store.PriceOf(productId).has_value(); }
  std::string GetLocalizedPriceText(const std::string& productId) const;

  void Buy(const std::string& productId, const std::string& note);
  bool IsPurchasing() const { return running && running->timeout > 0; }
  engine::Event<> PurchasingStarted, PurchasingCompleted;
  engine::Event<const std::string&> OnRefused;  // term for the reason
  engine::Event<> OnGranted;

  // While the player is in a dungeon, purchases wait. Otherwise, they are delivered as they arrive.
  void BeginDelivery();
  void PauseDelivery() { isDelivering = false; }
  void Update(float delta);  // call every frame, in real time: the run is paused in the meantime

 private:
  struct Running {
    engine::Operation<std::optional<services::PurchaseFailureReason>> answer;
    float timeout;
  };
  void Deliver();
  bool TryToGrant(const services::Purchase& purchase) const;
  void ReportStart() const;
  void Report(const std::string& productId) const;

  services::Store& store;
  model::Data& data;
  const Grant grant;
  std::optional<Running> running;
  bool isDelivering = false;
};

}  // namespace shop
