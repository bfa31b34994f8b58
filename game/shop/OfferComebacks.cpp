#include "game/shop/OfferComebacks.h"

#include "game/model/account/PlayerTimers.h"
#include "game/model/save/Save.h"

namespace shop {

namespace {

using Offers = std::vector<std::unique_ptr<SpecialOffer>>;

bool HasCooldownLeft(const SpecialOffer& offer) {
  return offer.FindRecord()->CooldownCount < offer.Row.CooldownTotalCount;
}

// When the player returns

// Returns the last offer that has ended while the game was closed, or null. Skips offers that have ever ended during
// the game, because they come back after their cooldowns.
const SpecialOffer* FindLastMissed(const Offers& offers) {
  const SpecialOffer* last = nullptr;
  for (const auto& offer : offers) {
    if (offer->State() != OfferState::Ended || offer->FindRecord()->ExpiredInGame) continue;
    if (offer->Row.RestoreTime <= 0) continue;
    if (!last || offer->EndTime() > last->EndTime()) last = offer.get();
  }
  return last;
}

void StartOffersAgain(const Offers& offers) {
  const SpecialOffer* lastMissed = FindLastMissed(offers);
  for (const auto& offer : offers) {
    if (offer->State() != OfferState::Ended) continue;
    if (offer.get() == lastMissed)
      offer->Start(offer->Row.RestoreTime);
    else if (!offer->CooldownTimer.IsRunning() && HasCooldownLeft(*offer))
      offer->Start(offer->Row.Duration);
  }
}

// During the game

void OnOfferEnded(SpecialOffer& offer) {
  offer.FindRecord()->ExpiredInGame = true;
  if (!HasCooldownLeft(offer)) return;
  ++offer.FindRecord()->CooldownCount;
  offer.CooldownTimer.Start(std::chrono::seconds(offer.Row.Cooldown));
}

void OnCooldownEnded(SpecialOffer& offer) {
  // Otherwise, the player has bought the product during the cooldown.
  if (offer.State() == OfferState::Ended) offer.Start(offer.Row.Duration);
}

}  // namespace

OfferComebacks::OfferComebacks(const Offers& offers) {
  StartOffersAgain(offers);
  for (const auto& offer : offers) {
    Listen(offer->OnTimeIsUp, [&offer = *offer] { OnOfferEnded(offer); });
    Listen(offer->CooldownTimer.OnEnded, [&offer = *offer] { OnCooldownEnded(offer); });
  }
}

}  // namespace shop
