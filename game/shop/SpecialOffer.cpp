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
                           model::Account& account, SpecialProducts& products)
    : Row(row),
      Product(product),
      CooldownTimer(GetTimer(account, row, "_cooldown")),
      hero(account.SelectedHero()),
      products(products),
      runTimer(GetTimer(account, row, "_duration")) {
  runTimer.SetMaxDuration(std::chrono::seconds(std::max(row.Duration, row.RestoreTime)));
  CooldownTimer.SetMaxDuration(std::chrono::seconds(row.Cooldown));

  if (State() == OfferState::Active) {  // when the game was closed
    if (runTimer.IsRunning()) {
      products.EnableOffer(Product.ID);
    } else {
      End();
    }
  }

  Listen(runTimer.OnEnded, [this] {
    if (State() != OfferState::Active) return;  // it has already ended, because the player has bought the product
    OnTimeIsUp.RaiseSafely();
    End();
  });
  Listen(products.OnProductsListUpdated, [this] {
    if (State() == OfferState::Active && this->products.WasProductBought(Product.ID)) End();
  });
}

void SpecialOffer::Start(int seconds) {
  runTimer.Start(std::chrono::seconds(seconds));
  GetOrAddRecord().IsActive = true;
  hero.Context().MarkChanged();
  products.EnableOffer(Product.ID);
  OnChanged.RaiseSafely();
}

void SpecialOffer::End() {
  GetOrAddRecord().IsActive = false;
  hero.Context().MarkChanged();
  products.DisableOffer(Product.ID);
  OnChanged.RaiseSafely();
}

void SpecialOffer::Skip() {
  GetOrAddRecord();
  hero.Context().MarkChanged();
}

OfferState SpecialOffer::State() const {
  const model::save::SpecialOffer* record = FindRecord();
  if (!record) return OfferState::New;
  if (record->IsActive) return OfferState::Active;
  // The records of skipped and ended offers look the same. But only an offer that has started has an end time.
  const bool hasStarted = EndTime() != engine::DateTime();
  if (!hasStarted) return OfferState::Skipped;
  return products.WasProductBought(Product.ID) ? OfferState::Bought : OfferState::Ended;
}

engine::DateTime SpecialOffer::EndTime() const {
  return runTimer.EndTime();
}

engine::TimeSpan SpecialOffer::LeftTime() const {
  return std::max(runTimer.LeftTime(), engine::TimeSpan());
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
