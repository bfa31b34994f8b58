#include "services/Store.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/UniqueId.h"

namespace services {

namespace {

constexpr const char* file = "Purchases";

}  // namespace

LocalStore::LocalStore(std::optional<engine::Files> kept, PriceList prices)
    : files(std::move(kept)), prices(std::move(prices)) {
  try {
    if (files && files->Exists(file)) waiting = engine::FromJson<std::vector<Purchase>>(files->Read(file));
  } catch (...) {
    engine::WriteException(std::current_exception(), "The purchases cannot be read");
  }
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
  std::erase_if(waiting, [&](const Purchase& purchase) { return purchase.Id == purchaseId; });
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
  if (asked && !asked->isDecided && !asked->isAsked) AskPlayer();
  if (!asked || !asked->isDecided || Answer == services::Answer::Never) return;
  const auto answered = std::exchange(asked, nullptr);
  if (Answer == services::Answer::Fail) return answered->answer.Succeed(PurchaseFailureReason::PaymentDeclined);
  if (Answer == services::Answer::No || !answered->isWanted)
    return answered->answer.Succeed(PurchaseFailureReason::UserCancelled);
  waiting.push_back(answered->purchase);
  Keep();
  answered->answer.Succeed(std::nullopt);
}

void LocalStore::Keep() const {
  if (files) files->Replace(file, engine::ToJson(waiting));
}

}  // namespace services
