/*
 * Keeps the state of one offer for the hero who is selected when it is constructed. The state
 * isn't stored as such: State derives it from the hero's record, the end time of the run timer and
 * the bought products. Start and End change the record and mark the save as changed; a record
 * without a started timer means that the offer was skipped.
 */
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
  // The hero's id gives each hero their own timers. Changing this format would lose track of the
  // timers already saved.
  const std::string name = "specialoffer_" + account.SelectedHero().id + "_" + row.ID + suffix;
  return account.timers.GetOrCreateTimer(foundation::CreateMD5(name));
}

}  // namespace

SpecialOffer::SpecialOffer(const SpecialOffersRow& row, const config::SpecialProductsRow& product,
                           model::Account& account, const SpecialProducts& products)
    : row(row),
      product(product),
      runTimer(GetTimer(account, row, "_duration")),
      cooldownTimer(GetTimer(account, row, "_cooldown")),
      hero(account.SelectedHero()),
      products(products) {
  // BringBackOffers starts the timer with either of these durations, so the limit has to cover the
  // longer one.
  runTimer.SetMaxDuration(std::chrono::seconds(std::max(row.Duration, row.RestoreTime)));
  cooldownTimer.SetMaxDuration(std::chrono::seconds(row.Cooldown));
  // The record still says active if the time ran out while the game was closed. `expiredInGame`
  // stays untouched, which lets FindLastMissed recognize the offer.
  const bool hasEndedMeanwhile = State() == OfferState::Active && !runTimer.IsRunning();
  if (hasEndedMeanwhile) End();
}

void SpecialOffer::Start(int seconds) {
  runTimer.Start(std::chrono::seconds(seconds));
  GetOrAddRecord().isActive = true;
  hero.Context().MarkChanged();
}

void SpecialOffer::End() {
  GetOrAddRecord().isActive = false;
  hero.Context().MarkChanged();
}

OfferState SpecialOffer::State() const {
  const model::save::SpecialOffer* record = FindRecord();
  // This comes before the check for bought products, so an offer without a record is new even if
  // its product was bought. StartNextOffer therefore checks that itself.
  if (!record) return OfferState::New;
  if (products.WasProductBought(product.ID)) return OfferState::Bought;
  if (record->isActive) return OfferState::Active;
  // The records of skipped and ended offers look the same. But only an offer that has started has an end time.
  const bool hasStarted = runTimer.EndTime() != engine::DateTime();
  return hasStarted ? OfferState::Ended : OfferState::Skipped;
}

engine::TimeSpan SpecialOffer::LeftTime() const {
  return std::max(runTimer.LeftTime(), engine::TimeSpan());
}

// Null if the hero has no saved offers at all, or none with this ID.
model::save::SpecialOffer* SpecialOffer::FindRecord() const {
  auto& saved = hero.Record().specialOffers;
  if (!saved) return nullptr;
  const auto found = std::ranges::find(saved->viewedOffers, row.ID, &model::save::SpecialOffer::id);
  return found == saved->viewedOffers.end() ? nullptr : &*found;
}

model::save::SpecialOffer& SpecialOffer::GetOrAddRecord() {
  if (model::save::SpecialOffer* record = FindRecord()) return *record;
  auto& saved = hero.Record().specialOffers;
  if (!saved) saved.emplace();
  return saved->viewedOffers.emplace_back(model::save::SpecialOffer{.id = row.ID});
}

}  // namespace shop
