#pragma once
#include <string_view>

#include "game/config/Currency.h"

namespace model {

// Who can pay in a currency: the account in crystals, its hero in gold.
class IWallet {
 public:
  virtual ~IWallet() = default;
  virtual int Get(config::CurrencyEnum currency) const = 0;
  // Throws rather than fall below 0.
  virtual void Add(config::CurrencyEnum currency, int delta, std::string_view reason, std::string_view product) = 0;

 protected:
  static void Expect(config::CurrencyEnum expected, config::CurrencyEnum currency);
};

}  // namespace model
