#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "services/Store.h"

namespace model {
class SavedGame;
}

namespace shop {

// Purchases for real money. The player orders a product and pays for it in the store. The store keeps the purchase
// until the game confirms that the player has received the product.
//
// Everything that was paid for is delivered exactly once, even if the game crashes in between. To make sure of that,
// three things happen in this order:
// 1. The player gets the product, and their save records the id of the purchase.
// 2. The save is written to disk.
// 3. The game confirms the purchase, and the store forgets it.
class StorePurchases {
 public:
  enum class Delivery {
    Done,
    Unneeded,  // the player already has the product, and doesn't pay for it again
    Waits      // it can't be delivered now
  };
  using Grant = std::function<Delivery(const services::Purchase&)>;

  StorePurchases(services::Store& store, model::SavedGame& savedGame, Grant grant);

  bool IsSold(const std::string& productId) const { return store.PriceOf(productId).has_value(); }
  std::string GetLocalizedPriceText(const std::string& productId) const;

  // Orders. The player has to wait for the store's answer, but for a minute at most. After that, they can go on
  // playing, and the answer still counts if it arrives before their next order.
  void Buy(const std::string& productId, const std::string& note);
  bool IsPlayerWaiting() const { return order && order->secondsToWait > 0; }
  engine::Event<> onWaitBegun, onWaitEnded;     // when IsPlayerWaiting changes
  engine::Event<const std::string&> onRefused;  // term for the reason

  // Delivery. Purchases are delivered as they arrive, but not while the player is in a dungeon: then they wait in the
  // store.
  void BeginDelivery();
  void PauseDelivery() { isDelivering = false; }
  engine::Event<> onGranted;

  void Update(float delta);  // call every frame, in real time: the run is paused in the meantime

 private:
  using Answer = engine::Operation<services::OrderResult>;
  struct Order {
    Answer answer;
    float secondsToWait;  // for the player, at most
  };

  void HandleAnswer(const Answer& answer);
  void HandleRefusal(services::PurchaseFailureReason why);
  void Deliver();
  Delivery TryToDeliver(const services::Purchase& purchase);
  void ReportStart() const;
  void Report(const std::string& productId) const;

  services::Store& store;
  model::SavedGame& savedGame;
  const Grant grant;
  std::optional<Order> order;  // the last one, until the store has answered
  bool isDelivering = false;
};

}  // namespace shop
