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

LocalStore::LocalStore(std::optional<engine::Files> kept, PriceList prices)
    : files(std::move(kept)), prices(std::move(prices)) {
  if (!files) return;
  if (!files->Exists(file)) Keep();
  try {
    const std::string written = files->Read(file);
    if (written.starts_with('['))  // written by an older version
      books.Waiting = engine::FromJson<std::vector<Purchase>>(written);
    else
      books = engine::FromJson<Books>(written);
  } catch (...) {
    engine::WriteException(std::current_exception(), "Can't read the purchases");
  }
}

double LocalStore::Purse() const {
  const int weeks = engine::WholeDays(engine::DateTime::UtcNow() - books.Since) / 7;
  return std::max(0.0, Allowance * (1 + std::max(0, weeks)) - books.Spent);
}

std::optional<StorePrice> LocalStore::PriceOf(const std::string& productId) const {
  const std::optional<double> price = Answer == services::Answer::Fail ? std::nullopt : prices(productId);
  return price ? std::optional(StorePrice{*price, "USD"}) : std::nullopt;
}

engine::Operation<std::optional<PurchaseFailureReason>> LocalStore::Buy(const std::string& productId,
                                                                        const std::string& note) {
  asked = std::make_shared<Asked>(Asked{.purchase = {engine::UniqueId(8), productId, note}, .isDecided = !Ask});
  return asked->answer;
}

void LocalStore::Confirm(const std::string& purchaseId) {
  constexpr size_t enough = 100;
  Move(purchaseId, books.Waiting, books.Confirmed);
  if (books.Confirmed.size() > enough) books.Confirmed.erase(books.Confirmed.begin());
  Keep();
}

void LocalStore::BringAgain(const std::string& purchaseId) {
  Move(purchaseId, books.Confirmed, books.Waiting);
  Keep();
}

void LocalStore::AskPlayer() const {
  asked->isAsked = true;
  Ask(asked->purchase.ProductId, [question = asked](bool isWanted) {
    question->isDecided = true;
    question->isWanted = isWanted;
  });
}

void LocalStore::Update() {
  if (!asked) return;
  const double price = prices(asked->purchase.ProductId).value_or(0);
  if (price > Purse()) return std::exchange(asked, nullptr)->answer.Succeed(PurchaseFailureReason::PaymentDeclined);
  if (!asked->isDecided && !asked->isAsked) AskPlayer();
  if (!asked->isDecided || Answer == services::Answer::Never) return;
  const auto answered = std::exchange(asked, nullptr);
  if (Answer == services::Answer::Fail) return answered->answer.Succeed(PurchaseFailureReason::PaymentDeclined);
  if (Answer == services::Answer::No || !answered->isWanted)
    return answered->answer.Succeed(PurchaseFailureReason::UserCancelled);
  books.Waiting.push_back(answered->purchase);
  books.Spent += price;
  Keep();
  answered->answer.Succeed(std::nullopt);
}

void LocalStore::Keep() const {
  if (files) files->Replace(file, engine::ToJson(books));
}

}  // namespace services
