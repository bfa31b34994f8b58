#include "game/model/account/Wallet.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/core/Enumeration.h"
#include "game/foundation/Numbers.h"
#include "game/model/Context.h"

namespace model {

void Wallet::Change(int value, const online::Reason& reason) {
  if (Amount + int64_t{value} < 0) throw std::out_of_range(fmt::format("Negative {}", engine::NameOf(Currency)));
  const int previous = Amount;
  context.MarkChanged();
  amount = foundation::Sum(previous, value);
  const char* name = Currency == config::CurrencyEnum::Soft ? "gold" : "crystals";
  context.analytics.ReportResource(name, Amount - previous, reason);
}

void Wallet::Load(int saved) {
  amount = std::max(0, saved);
}

}  // namespace model
