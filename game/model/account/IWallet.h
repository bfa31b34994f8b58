#pragma once
#include "game/config/Currency.h"
#include "game/online/Analytics.h"

namespace model {

// A holder of one currency: crystals for the account, gold for a hero.
class IWallet {
 public:
  virtual ~IWallet() = default;
  virtual int Get(config::CurrencyEnum currency) const = 0;
  // Throws if the result would be negative.
  virtual void Add(config::CurrencyEnum currency, int delta, const online::Reason& reason) = 0;

 protected:
  static void CheckCurrency(config::CurrencyEnum expected, config::CurrencyEnum currency);
};

}  // namespace model
