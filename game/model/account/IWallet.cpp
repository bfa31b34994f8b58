#include "game/model/account/IWallet.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/core/Enumeration.h"

namespace model {

void IWallet::Expect(config::CurrencyEnum expected, config::CurrencyEnum currency) {
  if (currency == expected) return;
  throw std::invalid_argument(fmt::format("A character holds only Soft and Hard, not {}", engine::NameOf(currency)));
}

}  // namespace model
