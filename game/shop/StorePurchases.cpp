/*
 * Takes an order to the store, waits for the answer frame by frame, and hands out what has been
 * paid for. `Buy` only starts the order; `Update` notices the answer and passes it on, either to
 * `Deliver` or to `HandleRefusal`. `Deliver` doesn't look at the order, but goes through all
 * purchases that the store still holds, so older ones are handed out along the way. Until
 * `BeginDelivery` has been called, it does nothing.
 */
#include "game/shop/StorePurchases.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/data/Localisation.h"
#include "game/foundation/Log.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/UsdPrices.h"

namespace shop {

StorePurchases::StorePurchases(services::Store& store, model::SavedGame& savedGame, Grant grant)
    : store(store), savedGame(savedGame), grant(std::move(grant)) {
  // Asks the store for its prices right now, and isn't repeated. If the store can't name any price
  // yet, the event for success is never sent.
  ReportStart();
}

std::string StorePurchases::GetLocalizedPriceText(const std::string& productId) const {
  const auto price = store.PriceOf(productId);
  if (!price) return engine::Translate("tollanpurchasefailurereasonmessage_productunavailable");
  return presentation::NumberFormatter::FormatMoney(price->amount, price->currency);
}

// Orders

void StorePurchases::Buy(const std::string& productId, const std::string& note) {
  if (IsPlayerWaiting()) return;
  if (!IsSold(productId)) return onRefused.Raise("store_not_initialized");
  constexpr float longestWait = 60;
  // Replaces an order whose minute is over, and with it the answer that was still to come. The
  // order must be set before the event, so that listeners find the player waiting.
  order = Order{.answer = store.Buy(productId, note), .secondsToWait = longestWait};
  onWaitBegun.RaiseSafely();
}

void StorePurchases::Update(float delta) {
  if (!order) return;
  const bool wasPlayerWaiting = IsPlayerWaiting();
  order->secondsToWait -= delta;
  // A copy, because the order is cleared before anyone hears of the answer. Listeners can then
  // place a new order without losing it.
  const Answer answer = order->answer;
  if (answer.Done()) order.reset();

  // Raised once per order: either with the answer or when the minute is over. In the second case
  // the order stays, and an answer after 90 seconds is still handled below, without a second
  // event.
  if (wasPlayerWaiting && !IsPlayerWaiting()) onWaitEnded.RaiseSafely();
  if (answer.Done()) HandleAnswer(answer);
}

void StorePurchases::HandleAnswer(const Answer& answer) {
  if (answer.Failed()) {
    LOG_ERROR("The store reported an error: {}", answer.Error());
    HandleRefusal(services::PurchaseFailureReason::Unknown);
  } else if (answer.Value().isPaid) {
    Deliver();
  } else {
    HandleRefusal(answer.Value().failure);
  }
}

void StorePurchases::HandleRefusal(services::PurchaseFailureReason why) {
  const std::string_view reason = engine::NameOf(why);
  savedGame.Context().analytics.ReportEvent("purchase_failed", {{"reason", reason}});
  // Analytics hears of a cancelled purchase, but the player doesn't need a message about their own
  // choice. For other reasons, the name of the enumerator becomes part of the term: `Unknown`
  // leads to a term ending in "_unknown".
  const bool isKnownToPlayer = why == services::PurchaseFailureReason::UserCancelled;
  if (!isKnownToPlayer) onRefused.Raise("tollanpurchasefailurereasonmessage_" + engine::Lowered(reason));
}

// Delivery

void StorePurchases::BeginDelivery() {
  isDelivering = true;
  Deliver();
}

void StorePurchases::Deliver() {
  if (!isDelivering) return;
  for (const services::Purchase& purchase : store.PendingPurchases()) {
    const Delivery delivery = TryToDeliver(purchase);
    // One purchase that has to wait doesn't hold up those after it.
    if (delivery == Delivery::Waits) continue;

    const bool isOnDisk = savedGame.ForceSave();
    // Without a save on disk, the purchase stays with the store and comes up again at the next
    // delivery. Unneeded purchases are confirmed, too, or the store would go on listing them.
    if (isOnDisk) store.Confirm(purchase.Id);
    if (delivery == Delivery::Done) onGranted.RaiseSafely();
  }
}

StorePurchases::Delivery StorePurchases::TryToDeliver(const services::Purchase& purchase) {
  const model::save::AccountRecord account = savedGame.Account().Record();
  // The game may have crashed before it could confirm the purchase.
  const bool wasDelivered = std::ranges::count(account.grantedPurchases, purchase.Id) > 0;
  if (wasDelivered) return Delivery::Unneeded;
  try {
    const Delivery delivery = grant(purchase);
    if (delivery != Delivery::Done) return delivery;
    account.grantedPurchases.push_back(purchase.Id);
    account.spentInStore += store.PriceOf(purchase.ProductId).value_or(services::StorePrice()).amount;
    Report(purchase.ProductId);
    return Delivery::Done;
  } catch (const std::exception& error) {
    // The exception stops here, so that the other purchases still get their turn. This one stays
    // unconfirmed and is tried again later.
    LOG_ERROR("Can't deliver {}, which has been paid for: {}", purchase.ProductId, error.what());
    return Delivery::Waits;
  }
}

// Analytics

void StorePurchases::ReportStart() const {
  const std::vector<std::string> products = StoreProducts(savedGame.Context().tables);
  const online::Analytics& analytics = savedGame.Context().analytics;

  // The first event lists the products. Its status is the word "status"; that isn't a mistake.
  analytics.ReportEvent("iap_initialization",
                        {{"status", "status"}, {"products_list", fmt::format("{}", fmt::join(products, "\n\t"))}});

  // The second event is only sent if something can be bought.
  const bool isReady = std::ranges::any_of(products, [this](const std::string& product) { return IsSold(product); });
  if (isReady) analytics.ReportEvent("iap_initialization", {{"status", "success"}});
}

void StorePurchases::Report(const std::string& productId) const {
  // If the store has no price for the product, the event is still sent, with a default price and
  // the text for unavailable products.
  const auto price = store.PriceOf(productId).value_or(services::StorePrice());
  savedGame.Context().analytics.ReportEvent("product_purchased",
                                            {{"product_id", productId},
                                             {"store_specific_id", productId},
                                             {"product_enabled", true},
                                             {"localized_price", price.amount},
                                             {"localized_price_string", GetLocalizedPriceText(productId)},
                                             {"currency_code", price.currency}});
}

}  // namespace shop
