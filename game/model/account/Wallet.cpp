/*
 * Guards a balance against going negative and reports each change.
 */
#include "game/model/account/Wallet.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/core/Enumeration.h"
#include "game/foundation/Numbers.h"
#include "game/model/Context.h"

namespace model {

void Wallet::Change(int value, const online::Reason& reason) {
  // Widened to 64 bits so the check itself can't overflow. It comes first, so a refused change
  // leaves no trace.
  if (amount + int64_t{value} < 0) throw std::out_of_range(fmt::format("Negative {}", engine::NameOf(currency)));
  const int previous = amount;
  context.MarkChanged();
  amount = foundation::Sum(previous, value);
  const char* name = currency == config::CurrencyEnum::Soft ? "gold" : "crystals";
  context.analytics.ReportResource(name, amount - previous, reason);
}

void Wallet::Load(int saved) {
  // A negative saved amount becomes 0.
  amount = std::max(0, saved);
}

}  // namespace model
