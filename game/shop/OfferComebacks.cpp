#include "game/shop/OfferComebacks.h"

#include "game/config/ShopRecords.h"
#include "game/model/account/SavedTimers.h"
#include "game/model/save/Save.h"

namespace shop {

namespace {

using Offers = std::vector<std::unique_ptr<SpecialOffer>>;

// Each offer has a limited number of cooldowns. They are counted when they begin.
bool HasCooldownLeft(const SpecialOffer& offer) {
  return offer.FindRecord()->cooldownCount < offer.row.CooldownTotalCount;
}

// During the game

void EndAndCoolDown(SpecialOffer& offer) {
  if (offer.State() != OfferState::Active) return;  // the player has bought the product
  offer.End();
  offer.FindRecord()->expiredInGame = true;
  if (!HasCooldownLeft(offer)) return;  // the offer never starts again
  ++offer.FindRecord()->cooldownCount;
  offer.cooldownTimer.Start(std::chrono::seconds(offer.row.Cooldown));
}

void StartAfterCooldown(SpecialOffer& offer) {
  if (offer.State() != OfferState::Ended) return;  // the player has bought the product during the cooldown
  offer.Start(offer.row.Duration);
}

// When the player returns to the game

// The player has missed an offer if it has only ever ended while the game was closed. Returns the last one to end; null
// if there is none.
SpecialOffer* FindLastMissed(const Offers& offers) {
  SpecialOffer* last = nullptr;
  for (const auto& offer : offers) {
    const bool isMissed = offer->State() == OfferState::Ended && !offer->FindRecord()->expiredInGame;
    const bool canContinue = offer->row.RestoreTime > 0;
    if (!isMissed || !canContinue) continue;
    if (!last || offer->runTimer.EndTime() > last->runTimer.EndTime()) last = offer.get();
  }
  return last;
}

void StartOffersOnReturn(const Offers& offers) {
  // The offer that the player has just missed only continues for a short time, such as an hour.
  if (SpecialOffer* lastMissed = FindLastMissed(offers)) lastMissed->Start(lastMissed->row.RestoreTime);

  // All others start again for their whole duration.
  for (const auto& offer : offers) {
    if (offer->State() != OfferState::Ended) continue;
    if (offer->cooldownTimer.IsRunning()) continue;  // it starts after the cooldown
    // If the last cooldown has ended while the game was closed, none is left, and the offer never starts again.
    if (HasCooldownLeft(*offer)) offer->Start(offer->row.Duration);
  }
}

}  // namespace

void BringBackOffers(const Offers& offers, engine::Listener& session) {
  StartOffersOnReturn(offers);
  for (const auto& offer : offers) {
    session.Listen(offer->runTimer.onEnded, [&offer = *offer] { EndAndCoolDown(offer); });
    session.Listen(offer->cooldownTimer.onEnded, [&offer = *offer] { StartAfterCooldown(offer); });
  }
}

}  // namespace shop
