/*
 * Lets a wallet reject a currency other than its own, by throwing an error that names the
 * requested one.
 */
#include "game/model/account/IWallet.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/core/Enumeration.h"

namespace model {

void IWallet::CheckCurrency(config::CurrencyEnum expected, config::CurrencyEnum currency) {
  if (currency == expected) return;
  throw std::invalid_argument(fmt::format("This wallet doesn't hold {}", engine::NameOf(currency)));
}

}  // namespace model
