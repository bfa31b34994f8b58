#include "game/shop/StorePurchases.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/data/Localisation.h"
#include "game/foundation/Log.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/save/Save.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/UsdPrices.h"

namespace shop {

constexpr float maxWait = 60;  // seconds that the player is kept waiting; a later answer still counts

StorePurchases::StorePurchases(services::Store& store, model::Data& data, Grant grant)
    : store(store), data(data), grant(std::move(grant)) {
  ReportStart();
}

std::string StorePurchases::GetLocalizedPriceText(const std::string& productId) const {
  const auto price = store.PriceOf(productId);
  if (!price) return engine::Translate("tollanpurchasefailurereasonmessage_productunavailable");
  return presentation::NumberFormatter::Localised(fmt::format("{:.2f} {}", price->amount, price->currency));
}

void StorePurchases::Buy(const std::string& productId, const std::string& note) {
  if (IsPurchasing()) return;
  if (!IsSold(productId)) return OnRefused.Raise("store_not_initialized");
  running.emplace(store.Buy(productId, note), maxWait);
  PurchasingStarted.RaiseSafely();
}

void StorePurchases::BeginDelivery() {
  isDelivering = true;
  Deliver();
}

void StorePurchases::Update(float delta) {
  if (!running) return;
  const auto answer = running->answer;
  const bool wasPurchasing = IsPurchasing();
  running->timeout -= delta;
  if (answer.Done()) running.reset();
  if (wasPurchasing && !IsPurchasing()) PurchasingCompleted.RaiseSafely();
  if (!answer.Done()) return;
  if (answer.Failed()) LOG_ERROR("The store reported an error: {}", answer.Error());
  const auto reason = answer.Failed() ? services::PurchaseFailureReason::Unknown : answer.Value();
  if (!reason) return Deliver();
  if (*reason == services::PurchaseFailureReason::UserCancelled) return;  // the player already knows
  OnRefused.Raise("tollanpurchasefailurereasonmessage_" + engine::Lowered(engine::NameOf(*reason)));
}

void StorePurchases::Deliver() {
  if (!isDelivering) return;
  for (const services::Purchase& purchase : store.PendingPurchases()) {
    const bool isNew = std::ranges::count(data.Player().Record().GrantedPurchases, purchase.Id) == 0;
    if (isNew && !TryToGrant(purchase)) continue;
    if (data.ForceSave()) store.Confirm(purchase.Id);
    if (isNew) OnGranted.RaiseSafely();
  }
}

bool StorePurchases::TryToGrant(const services::Purchase& purchase) const {
  try {
    if (!grant(purchase)) return false;
    data.Player().Record().GrantedPurchases.push_back(purchase.Id);
    Report(purchase.ProductId);
    return true;
  } catch (const std::exception& error) {
    LOG_ERROR("Can't deliver {}, which has been paid for: {}", purchase.ProductId, error.what());
    return false;
  }
}

void StorePurchases::ReportStart() const {
  const std::vector<std::string> products = StoreProducts(data.Context().stuff);
  const online::Analytics& analytics = data.Context().analytics;
  // The status of the first event really is "status". The second one follows only if something can be bought.
  analytics.ReportEvent("iap_initialization",
                        {{"status", "status"}, {"products_list", fmt::format("{}", fmt::join(products, "\n\t"))}});
  const bool isReady = std::ranges::any_of(products, [this](const std::string& product) { return IsSold(product); });
  if (isReady) analytics.ReportEvent("iap_initialization", {{"status", "success"}});
}

void StorePurchases::Report(const std::string& productId) const {
  const auto price = store.PriceOf(productId).value_or(services::StorePrice());
  data.Context().analytics.ReportEvent("product_purchased",
                                       {{"product_id", productId},
                                        {"store_specific_id", productId},
                                        {"product_enabled", true},
                                        {"localized_price", price.amount},
                                        {"localized_price_string", GetLocalizedPriceText(productId)},
                                        {"currency_code", price.currency}});
}

}  // namespace shop
