#include "services/Store.h"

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

LocalStore::LocalStore(std::optional<engine::Files> storage, PriceList prices, std::function<Purse()> purse)
    : files(std::move(storage)), prices(std::move(prices)), purse(std::move(purse)) {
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

// A new account gets its first allowance when somebody first looks into the purse.
void LocalStore::OpenPurse(const Purse& account) const {
  const bool isOpen = account.since != engine::DateTime();
  if (isOpen) return;
  const bool hadPurseHere = books.Since != engine::DateTime();
  account.since = hadPurseHere ? books.Since : account.now;
  account.spent += books.Spent;  // a purchase may already have been delivered
}

double LocalStore::Balance() const {
  const Purse account = purse();
  OpenPurse(account);
  const int weeks = engine::WholeDays(account.now - account.since) / 7;
  const int allowances = 1 + std::max(0, weeks);  // the first one came immediately
  return std::max(0.0, allowance * allowances - account.spent);
}

std::optional<StorePrice> LocalStore::PriceOf(const std::string& productId) const {
  const std::optional<double> price = result == SimulatedResult::Fail ? std::nullopt : prices(productId);
  return price ? std::optional(StorePrice{*price, "USD"}) : std::nullopt;
}

// There is only one order at a time. An earlier one that is still open gets no answer any more.
engine::Operation<OrderResult> LocalStore::Buy(const std::string& productId, const std::string& note) {
  order = std::make_shared<Order>(Order{.purchase = {engine::UniqueId(8), productId, note}});
  return order->operation;
}

// The purse pays for lost purchases in their order. Those for which nothing is left aren't pending yet.
std::vector<Purchase> LocalStore::PendingPurchases() const {
  std::vector<Purchase> pending = books.Waiting;
  if (books.Lost.empty()) return pending;
  double rest = Balance();
  for (const Purchase& purchase : books.Lost) {
    rest -= PriceOrZero(purchase.ProductId);
    if (rest >= 0) pending.push_back(purchase);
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

void LocalStore::Update() {
  if (!order) return;
  if (PriceOrZero(order->purchase.ProductId) > Balance()) return Answer(PurchaseFailureReason::PaymentDeclined);

  if (order->decision == Decision::NotAsked) AskPlayer();
  if (order->decision == Decision::Asked) return;  // the player is still deciding

  switch (result) {
    case SimulatedResult::Yes:
      if (order->decision == Decision::Cancelled) return Answer(PurchaseFailureReason::UserCancelled);
      return Sell();
    case SimulatedResult::No:
      return Answer(PurchaseFailureReason::UserCancelled);
    case SimulatedResult::Fail:
      return Answer(PurchaseFailureReason::PaymentDeclined);
    case SimulatedResult::Never:
      return;
  }
}

void LocalStore::Sell() {
  // The order ends before the purchase is saved. Otherwise, if saving fails, the player would pay again in each frame.
  const std::shared_ptr<Order> paid = std::exchange(order, nullptr);
  books.Waiting.push_back(paid->purchase);
  // Players who miss a product buy it again. Then the purse mustn't also pay for the one that was lost.
  const auto lost = std::ranges::find(books.Lost, paid->purchase.ProductId, &Purchase::ProductId);
  if (lost != books.Lost.end()) books.Lost.erase(lost);
  Save();
  paid->operation.Succeed(std::nullopt);
}

double LocalStore::PriceOrZero(const std::string& productId) const {
  return prices(productId).value_or(0);  // only products with a price are sold
}

void LocalStore::AskPlayer() {
  if (!ask) {
    order->decision = Decision::Accepted;
    return;
  }
  order->decision = Decision::Asked;
  ask(order->purchase.ProductId,
      [asked = order](bool isAccepted) { asked->decision = isAccepted ? Decision::Accepted : Decision::Cancelled; });
}

void LocalStore::Answer(OrderResult answer) {
  const std::shared_ptr<Order> answered = std::exchange(order, nullptr);  // the listeners may buy something else
  answered->operation.Succeed(answer);
}

void LocalStore::Save() const {
  if (files) files->Replace(file, engine::ToJson(books));
}

}  // namespace services
