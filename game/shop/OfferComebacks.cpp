#include "game/shop/OfferComebacks.h"

#include "game/model/account/PlayerTimers.h"
#include "game/model/save/Save.h"

namespace shop {

namespace {

using Offers = std::vector<std::unique_ptr<SpecialOffer>>;

// Each offer has a limited number of cooldowns.
bool HasCooldownLeft(const SpecialOffer& offer) {
  return offer.FindRecord()->CooldownCount < offer.Row.CooldownTotalCount;
}

// During the game

void CoolDown(SpecialOffer& offer) {
  offer.FindRecord()->ExpiredInGame = true;
  if (!HasCooldownLeft(offer)) return;
  ++offer.FindRecord()->CooldownCount;
  offer.CooldownTimer.Start(std::chrono::seconds(offer.Row.Cooldown));
}

void StartAfterCooldown(SpecialOffer& offer) {
  // Otherwise, the player has bought the product during the cooldown.
  if (offer.State() == OfferState::Ended) offer.Start(offer.Row.Duration);
}

// When the player returns to the game

// Of the offers that have ended while the game was closed, the last one is extended by its `RestoreTime`, such as an
// hour. An offer that has ever ended during the game is never extended. Returns null if there is nothing to extend.
const SpecialOffer* FindOfferToExtend(const Offers& offers) {
  const SpecialOffer* last = nullptr;
  for (const auto& offer : offers) {
    if (offer->State() != OfferState::Ended || offer->FindRecord()->ExpiredInGame) continue;
    if (offer->Row.RestoreTime <= 0) continue;
    if (!last || offer->EndTime() > last->EndTime()) last = offer.get();
  }
  return last;
}

// Returns for how many seconds the offer starts now; 0 if it doesn't start.
int SecondsOnReturn(const SpecialOffer& offer, const SpecialOffer* extended) {
  if (offer.State() != OfferState::Ended) return 0;
  if (&offer == extended) return offer.Row.RestoreTime;
  if (offer.CooldownTimer.IsRunning()) return 0;  // it starts after the cooldown
  // This includes offers whose last cooldown has ended while the game was closed. They only start again for players who
  // are in the game at that moment.
  if (!HasCooldownLeft(offer)) return 0;
  return offer.Row.Duration;
}

}  // namespace

OfferComebacks::OfferComebacks(const Offers& offers) {
  const SpecialOffer* extended = FindOfferToExtend(offers);
  for (const auto& offer : offers) {
    const int seconds = SecondsOnReturn(*offer, extended);
    if (seconds > 0) offer->Start(seconds);
    Listen(offer->OnTimeIsUp, [&offer = *offer] { CoolDown(offer); });
    Listen(offer->CooldownTimer.OnEnded, [&offer = *offer] { StartAfterCooldown(offer); });
  }
}

}  // namespace shop
