#include "game/shop/SpecialOffer.h"

#include <algorithm>

#include "game/config/ShopRecords.h"
#include "game/foundation/MD5.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/save/Save.h"
#include "game/shop/SpecialProducts.h"

namespace shop {

using config::SpecialOffersRow;

namespace {

// The account saves its timers by their names.
model::SavedTimer& GetTimer(model::Account& account, const SpecialOffersRow& row, const char* suffix) {
  const std::string name = "specialoffer_" + account.SelectedHero().Id + "_" + row.ID + suffix;
  return account.Timers.GetOrCreateTimer(foundation::CreateMD5(name));
}

}  // namespace

SpecialOffer::SpecialOffer(const SpecialOffersRow& row, const config::SpecialProductsRow& product,
                           model::Account& account, const SpecialProducts& products)
    : Row(row),
      Product(product),
      RunTimer(GetTimer(account, row, "_duration")),
      CooldownTimer(GetTimer(account, row, "_cooldown")),
      hero(account.SelectedHero()),
      products(products) {
  RunTimer.SetMaxDuration(std::chrono::seconds(std::max(row.Duration, row.RestoreTime)));
  CooldownTimer.SetMaxDuration(std::chrono::seconds(row.Cooldown));
  const bool hasEndedMeanwhile = State() == OfferState::Active && !RunTimer.IsRunning();
  if (hasEndedMeanwhile) End();
}

void SpecialOffer::Start(int seconds) {
  RunTimer.Start(std::chrono::seconds(seconds));
  GetOrAddRecord().IsActive = true;
  hero.Context().MarkChanged();
}

void SpecialOffer::End() {
  GetOrAddRecord().IsActive = false;
  hero.Context().MarkChanged();
}

OfferState SpecialOffer::State() const {
  const model::save::SpecialOffer* record = FindRecord();
  if (!record) return OfferState::New;
  if (products.WasProductBought(Product.ID)) return OfferState::Bought;
  if (record->IsActive) return OfferState::Active;
  // The records of skipped and ended offers look the same. But only an offer that has started has an end time.
  const bool hasStarted = RunTimer.EndTime() != engine::DateTime();
  return hasStarted ? OfferState::Ended : OfferState::Skipped;
}

engine::TimeSpan SpecialOffer::LeftTime() const {
  return std::max(RunTimer.LeftTime(), engine::TimeSpan());
}

model::save::SpecialOffer* SpecialOffer::FindRecord() const {
  auto& saved = hero.Record().SpecialOffers;
  if (!saved) return nullptr;
  const auto found = std::ranges::find(saved->ViewedOffers, Row.ID, &model::save::SpecialOffer::ID);
  return found == saved->ViewedOffers.end() ? nullptr : &*found;
}

model::save::SpecialOffer& SpecialOffer::GetOrAddRecord() {
  if (model::save::SpecialOffer* record = FindRecord()) return *record;
  auto& saved = hero.Record().SpecialOffers;
  if (!saved) saved.emplace();
  return saved->ViewedOffers.emplace_back(model::save::SpecialOffer{.ID = Row.ID});
}

}  // namespace shop
