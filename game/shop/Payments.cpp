#include "game/shop/Payments.h"

#include <algorithm>
#include <exception>

#include "game/foundation/Log.h"

namespace shop {

void Payments::Charge(Payment payment) {
  const int missing = payment.Price - payment.Wallet.get().Get(payment.Currency);
  if (missing > 0) {
    const config::CurrencyEnum currency = payment.Currency;
    waiting.push_back(std::move(payment));
    OnNotEnough.Raise(currency, missing);
    return;
  }
  payment.Action();
  ChargeWaiting();
}

void Payments::ChargeWaiting() {
  if (!HasWaiting()) return;
  const Payment payment = std::move(waiting.back());
  waiting.pop_back();
  try {
    Charge(payment);
  } catch (const std::exception& error) {
    LOG_RELEASE_INFO("The waiting payment {} is no longer possible: {}", payment.PaymentID, error.what());
  }
}

bool Payments::HasWaiting() const {
  return !waiting.empty() && std::ranges::all_of(waiting, [](const Payment& each) { return each.IsPossible(); });
}

}  // namespace shop
