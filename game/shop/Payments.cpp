#include "game/shop/Payments.h"

#include <algorithm>
#include <exception>

#include "game/foundation/Log.h"

namespace shop {

void Payments::Charge(Payment payment) {
  const bool isMade = MakeOrWait(payment);
  if (isMade) ChargeWaiting();  // the player may have bought the money for another payment
}

// Returns whether the payment was made.
bool Payments::MakeOrWait(const Payment& payment) {
  const model::Wallet& wallet = payment.wallet;
  const int missing = payment.price - wallet.Amount();
  if (missing > 0) {
    waiting.push_back(payment);
    onNotEnough.Raise(wallet.currency, missing);
    return false;
  }
  payment.action();
  return true;
}

void Payments::ChargeWaiting() {
  bool isMade = true;
  while (isMade && HasWaiting()) {
    const Payment payment = std::move(waiting.back());
    waiting.pop_back();
    try {
      isMade = MakeOrWait(payment);
    } catch (const std::exception& error) {
      LOG_RELEASE_INFO("The waiting payment {} is no longer possible: {}", payment.paymentID, error.what());
      isMade = false;
    }
  }
}

void Payments::ChargeIfAffordable() {
  const auto affordable =
      std::ranges::find_if(waiting, [](const Payment& each) { return each.price <= each.wallet.get().Amount(); });
  if (affordable == waiting.end()) return;
  waiting.erase(affordable + 1, waiting.end());  // these were only meant to get the money for it
  ChargeWaiting();
}

bool Payments::HasWaiting() const {
  return !waiting.empty() && std::ranges::all_of(waiting, [](const Payment& each) { return each.isPossible(); });
}

}  // namespace shop
