#include "game/shop/SpecialOffer.h"

#include <algorithm>

#include "game/foundation/MD5.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"
#include "game/shop/SpecialProductsHolder.h"

namespace shop {

using config::SpecialOffersMap;

namespace {

// The account saves its timers by their names.
model::PTimer& GetTimer(model::Player& account, const SpecialOffersMap& row, const char* suffix) {
  const std::string name = "specialoffer_" + account.GetSelectedCharacter().Id + "_" + row.ID + suffix;
  return account.Timers.GetOrCreateTimer(foundation::CreateMD5(name));
}

}  // namespace

SpecialOffer::SpecialOffer(const SpecialOffersMap& row, const config::SpecialProductsMap& product,
                           model::Player& account, SpecialProductsHolder& products)
    : Row(row),
      Product(product),
      hero(account.GetSelectedCharacter()),
      products(products),
      runTimer(GetTimer(account, row, "_duration")),
      cooldownTimer(GetTimer(account, row, "_cooldown")) {
  runTimer.SetMaxDuration(std::chrono::seconds(std::max(row.Duration, row.RestoreTime)));
  cooldownTimer.SetMaxDuration(std::chrono::seconds(row.Cooldown));

  if (IsActive()) {  // when the game was closed
    if (runTimer.IsRunning()) {
      products.EnableOffer(Product.ID);
    } else {
      End();
    }
  }

  Listen(runTimer.OnEnded, [this] {
    if (IsActive()) OnTimeIsUp();
  });
  Listen(cooldownTimer.OnEnded, [this] {
    if (CanComeBack()) Start();
  });
  Listen(products.OnProductBought, [this](const std::string& boughtId) {
    if (boughtId == Product.ID && IsActive()) End();
  });
}

// Start and end

void SpecialOffer::Start() {
  StartFor(Row.Duration);
}

void SpecialOffer::StartFor(int seconds) {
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

// The offer ends while the player is in the game.
void SpecialOffer::OnTimeIsUp() {
  model::save::SpecialOffer& record = GetOrAddRecord();
  record.ExpiredInGame = true;  // from now on, even if the offer comes back
  if (HasComebackLeft()) {
    ++record.CooldownCount;  // the comeback is used up as soon as its cooldown starts
    cooldownTimer.Start(std::chrono::seconds(Row.Cooldown));
  }
  End();
}

void SpecialOffer::Skip() {
  GetOrAddRecord();  // of an offer that isn't active
  hero.Context().MarkChanged();
}

// Comebacks

// Whether the offer has ended, and the player can still buy the product. They can also buy it without an offer.
bool SpecialOffer::CanComeBack() const {
  const bool wasSkipped = runTimer.EndTime() == engine::DateTime();  // the timer has never been started
  const bool hasEnded = !IsNew() && !wasSkipped && !IsActive();
  return hasEnded && !products.WasProductBought(Product.ID);
}

bool SpecialOffer::HasComebackLeft() const {
  return FindRecord()->CooldownCount < Row.CooldownTotalCount;
}

void SpecialOffer::ComeBackOnReturn() {
  // If a cooldown has ended while the player was away, its comeback is lost. The offer needs another one.
  const bool isCoolingDown = cooldownTimer.IsRunning();
  if (CanComeBack() && !isCoolingDown && HasComebackLeft()) Start();
}

bool SpecialOffer::CanBeExtended() const {
  return Row.RestoreTime > 0 && CanComeBack() && !FindRecord()->ExpiredInGame;
}

void SpecialOffer::Extend() {
  StartFor(Row.RestoreTime);
}

// State

bool SpecialOffer::IsNew() const {
  return !FindRecord();
}

bool SpecialOffer::IsActive() const {
  const model::save::SpecialOffer* record = FindRecord();
  return record && record->IsActive;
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
