#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/model/account/IWallet.h"

namespace shop {

// A price in gold or crystals, and what the player gets for it. The action takes the money itself, as whatever the
// workshop does.
struct Payment {
  std::string PaymentID;  // "sharp_item"
  std::reference_wrapper<model::IWallet> Wallet;
  config::CurrencyEnum Currency;
  int Price;
  std::function<void()> Action;
};

// Charges payments. The action runs at once if the wallet holds the price. If not, the player is told what is missing
// and the payment waits: the next one that succeeds brings its turn, and once he has closed that message it is
// forgotten.
class Payments {
 public:
  void Charge(Payment payment);  // what its action throws is the caller's
  void ChargeWaiting();  // money has come: the last that waits is tried again, and dropped if it has become impossible
  void ForgetWaiting() { waiting.clear(); }
  bool AreWaiting() const { return !waiting.empty(); }

  engine::Event<config::CurrencyEnum, int> OnNotEnough;  // and how much is missing

 private:
  std::vector<Payment> waiting;
};

}  // namespace shop
