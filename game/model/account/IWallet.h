#pragma once
#include "game/config/Currency.h"
#include "game/online/Analytics.h"

namespace model {

// Who can pay in a currency: the account in crystals, its hero in gold.
class IWallet {
 public:
  virtual ~IWallet() = default;
  virtual int Get(config::CurrencyEnum currency) const = 0;
  // Throws rather than fall below 0.
  virtual void Add(config::CurrencyEnum currency, int delta, const online::Reason& reason) = 0;

 protected:
  static void Expect(config::CurrencyEnum expected, config::CurrencyEnum currency);
};

}  // namespace model
