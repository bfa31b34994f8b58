#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/model/account/IWallet.h"

namespace shop {

// A price in gold or crystals, and what the player gets for it. The action has to deduct the price itself, as all
// workshop functions do.
struct Payment {
  std::string PaymentID;  // "sharp_item"
  std::reference_wrapper<model::IWallet> Wallet;
  config::CurrencyEnum Currency;
  int Price;
  std::function<void()> Action;
  std::function<bool()> IsPossible = [] { return true; };  // false once the offer has ended
};

// Charges payments. If the player has enough, the action runs immediately. Otherwise, a message shows how much is
// missing, and the payment waits. It is retried after the next successful payment, and dropped when the player closes
// the message or the offer ends.
class Payments {
 public:
  void Charge(Payment payment);  // passes on exceptions from the action
  // Call after the player has received money. Retries the last waiting payment; drops it if its action fails.
  void ChargeWaiting();
  void ClearWaiting() { waiting.clear(); }
  bool HasWaiting() const;  // false if there is none, or if one of them is no longer possible

  engine::Event<config::CurrencyEnum, int> OnNotEnough;  // currency and missing amount

 private:
  std::vector<Payment> waiting;  // each one buys the money for the one before it
};

}  // namespace shop
