#pragma once
#include "game/config/Currency.h"
#include "game/online/Analytics.h"

namespace model {

struct Context;

// Money in a single currency: a hero's gold, or the crystals of the account.
class Wallet {
 public:
  Wallet(config::CurrencyEnum currency, Context& context) : currency(currency), context(context) {}

  const config::CurrencyEnum currency;
  int Amount() const { return amount; }
  void Change(int value, const online::Reason& reason);  // throws if the result would be negative
  void Load(int saved);                                  // when a save is read; isn't reported

 private:
  Context& context;
  int amount = 0;
};

}  // namespace model
