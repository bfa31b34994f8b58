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

// Buys for real money. Whatever happens in between, what was paid for arrives, once: the save tells by the purchase's
// id that the player has it, and only once that is on the disk the store may forget it.
class StorePurchases {
 public:
  using Grant = std::function<bool(const services::Purchase&)>;  // false: it can't be given now, and waits

  StorePurchases(services::Store& store, model::Data& data, Grant grant);

  bool IsSold(const std::string& productId) const { return store.PriceOf(productId).has_value(); }
  std::string GetLocalizedPriceText(const std::string& productId) const;

  void Buy(const std::string& productId, const std::string& note);
  bool IsPurchasing() const { return running && running->patience > 0; }
  engine::Event<> PurchasingStarted, PurchasingCompleted;
  engine::Event<const std::string&> OnRefused;  // the term that says why
  engine::Event<> OnGranted;

  // Between the runs purchases are given as they come; in a dungeon they wait.
  void BeginDelivery();
  void PauseDelivery() { isDelivering = false; }
  void Update(float delta);  // each frame

 private:
  struct Running {
    engine::Operation<std::optional<services::PurchaseFailureReason>> answer;
    float patience;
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
