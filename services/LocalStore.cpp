#include "services/LocalStore.h"

#include <algorithm>
#include <utility>

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/UniqueId.h"

namespace services {

namespace {

constexpr const char* file = "Purchases";

void Move(const std::string& id, std::vector<Purchase>& from, std::vector<Purchase>& to) {
  const auto found = std::ranges::find(from, id, &Purchase::Id);
  if (found == from.end()) return;
  to.push_back(*found);
  from.erase(found);
}

}  // namespace

LocalStore::LocalStore(std::optional<engine::Files> storage, PriceList prices, std::function<Purse()> openPurse)
    : files(std::move(storage)), prices(std::move(prices)), openPurse(std::move(openPurse)) {
  if (!files) return;
  if (!files->Exists(file)) Save();
  try {
    const std::string text = files->Read(file);
    if (text.starts_with('['))  // written by an older version
      books.Waiting = engine::FromJson<std::vector<Purchase>>(text);
    else
      books = engine::FromJson<Books>(text);
  } catch (...) {
    engine::WriteException(std::current_exception(), "Can't read the purchases");
  }
}

void LocalStore::Save() const {
  if (files) files->Replace(file, engine::ToJson(books));
}

// Orders

// There is only one order at a time. An earlier one that is still open gets no answer any more.
engine::Operation<OrderResult> LocalStore::Buy(const std::string& productId, const std::string& note) {
  order = std::make_shared<Order>(Order{.purchase = {engine::UniqueId(8), productId, note}});
  return order->operation;
}

void LocalStore::Update() {
  if (!order) return;
  if (PriceOrZero(order->purchase.ProductId) > Balance()) return Refuse(PurchaseFailureReason::PaymentDeclined);

  if (order->decision == Order::Decision::NotAsked) AskPlayer();
  if (order->decision == Order::Decision::Asked) return;  // the player is still deciding

  switch (result) {
    case SimulatedResult::Yes:
      if (order->decision == Order::Decision::Cancels) return Refuse(PurchaseFailureReason::UserCancelled);
      return Sell();
    case SimulatedResult::No:
      return Refuse(PurchaseFailureReason::UserCancelled);
    case SimulatedResult::Fail:
      return Refuse(PurchaseFailureReason::PaymentDeclined);
    case SimulatedResult::Never:
      return;
  }
}

void LocalStore::AskPlayer() {
  using enum Order::Decision;
  if (!ask) {
    order->decision = Pays;
    return;
  }
  order->decision = Asked;
  ask(order->purchase.ProductId, [asked = order](bool pays) { asked->decision = pays ? Pays : Cancels; });
}

void LocalStore::Refuse(PurchaseFailureReason reason) {
  order->operation.Succeed({.isPaid = false, .failure = reason});
  order.reset();
}

void LocalStore::Sell() {
  // The order ends before the purchase is saved. Otherwise, if saving fails, the player would pay again in each frame.
  const std::shared_ptr<Order> paid = std::exchange(order, nullptr);
  books.Waiting.push_back(paid->purchase);
  // Players who miss a lost product may buy it again. Then they mustn't also get the lost one, and pay for both.
  const auto lost = std::ranges::find(books.Lost, paid->purchase.ProductId, &Purchase::ProductId);
  if (lost != books.Lost.end()) books.Lost.erase(lost);
  Save();
  paid->operation.Succeed({.isPaid = true});
}

// Delivery

std::vector<Purchase> LocalStore::PendingPurchases() const {
  if (books.Waiting.empty() && books.Lost.empty()) return {};

  // The purse pays when the product arrives. Meanwhile, the player may have gone on with another save, whose purse is
  // emptier. Then the purchase waits for the next allowance.
  std::vector<Purchase> pending;
  double bones = Balance();
  for (const auto* purchases : {&books.Waiting, &books.Lost}) {
    for (const Purchase& purchase : *purchases) {
      const double price = PriceOrZero(purchase.ProductId);
      if (price > bones) continue;
      bones -= price;
      pending.push_back(purchase);
    }
  }
  return pending;
}

void LocalStore::Confirm(const std::string& purchaseId) {
  constexpr size_t maxConfirmed = 100;
  Move(purchaseId, books.Waiting, books.Confirmed);
  Move(purchaseId, books.Lost, books.Confirmed);
  if (books.Confirmed.size() > maxConfirmed) books.Confirmed.erase(books.Confirmed.begin());
  Save();
}

void LocalStore::Redeliver(const std::string& purchaseId) {
  Move(purchaseId, books.Confirmed, books.Lost);
  Save();
}

// Money

std::optional<StorePrice> LocalStore::PriceOf(const std::string& productId) const {
  const std::optional<double> price = prices(productId);
  if (!price || result == SimulatedResult::Fail) return std::nullopt;
  return StorePrice{.amount = *price, .currency = "USD"};
}

double LocalStore::PriceOrZero(const std::string& productId) const {
  return prices(productId).value_or(0);  // only products with a price are sold
}

double LocalStore::Balance() const {
  Purse purse = openPurse();
  const bool isNew = purse.firstAllowance == engine::DateTime();
  if (isNew) BeginAllowances(purse);

  const int weeks = engine::WholeDays(purse.now - purse.firstAllowance) / 7;
  const int allowances = 1 + std::max(0, weeks);  // the first one came immediately
  return std::max(0.0, allowance * allowances - purse.spent);
}

// Players of older versions already had a purse on this computer, and go on with that.
void LocalStore::BeginAllowances(Purse& purse) const {
  const bool hadPurseHere = books.Since != engine::DateTime();
  purse.firstAllowance = hadPurseHere ? books.Since : purse.now;
  purse.spent += books.Spent;
}

}  // namespace services
