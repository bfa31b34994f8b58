#include "game/shop/OfferComebacks.h"

#include "game/model/account/PlayerTimers.h"
#include "game/model/save/Save.h"
#include "game/shop/SpecialProductsHolder.h"

namespace shop {

namespace {

bool HasLastCooldownBegun(const SpecialOffer& offer) {
  const int begun = offer.FindRecord()->CooldownCount;
  return begun >= offer.Row.CooldownTotalCount;
}

void OnEndDuringGame(SpecialOffer& offer) {
  offer.FindRecord()->ExpiredInGame = true;
  if (HasLastCooldownBegun(offer)) return;
  ++offer.FindRecord()->CooldownCount;
  offer.CooldownTimer.Start(std::chrono::seconds(offer.Row.Cooldown));
}

}  // namespace

OfferComebacks::OfferComebacks(const Offers& offers, const SpecialProductsHolder& products) : products(products) {
  StartOffersOnReturn(offers);

  for (const auto& pointer : offers) {
    SpecialOffer& offer = *pointer;
    Listen(offer.OnTimeIsUp, [&offer] { OnEndDuringGame(offer); });
    Listen(offer.CooldownTimer.OnEnded, [this, &offer] {
      if (HasEndedUnsold(offer)) offer.Start(offer.Row.Duration);
    });
  }
}

void OfferComebacks::StartOffersOnReturn(const Offers& offers) const {
  const SpecialOffer* justMissed = FindJustMissed(offers);
  for (const auto& offer : offers) {
    const bool isCoolingDown = offer->CooldownTimer.IsRunning();
    if (offer.get() == justMissed) {
      offer->Start(offer->Row.RestoreTime);
    } else if (HasEndedUnsold(*offer) && !isCoolingDown && !HasLastCooldownBegun(*offer)) {
      offer->Start(offer->Row.Duration);
    }
  }
}

// Returns the offer to extend; null if there is none.
SpecialOffer* OfferComebacks::FindJustMissed(const Offers& offers) const {
  SpecialOffer* last = nullptr;
  for (const auto& offer : offers) {
    const bool canBeExtended = offer->Row.RestoreTime > 0;
    if (!canBeExtended || !HasEndedUnsold(*offer)) continue;
    const bool hasEverEndedDuringGame = offer->FindRecord()->ExpiredInGame;
    if (hasEverEndedDuringGame) continue;
    if (!last || offer->EndTime() > last->EndTime()) last = offer.get();
  }
  return last;
}

bool OfferComebacks::HasEndedUnsold(const SpecialOffer& offer) const {
  return offer.State() == OfferState::Ended && !products.WasProductBought(offer.Product.ID);
}

}  // namespace shop
