#include "game/shop/OfferComebacks.h"

#include "game/model/account/PlayerTimers.h"
#include "game/model/save/Save.h"

namespace shop {

namespace {

using Offers = std::vector<std::unique_ptr<SpecialOffer>>;

bool HasComebackLeft(const SpecialOffer& offer) {
  return offer.FindRecord()->CooldownCount < offer.Row.CooldownTotalCount;
}

// Continues the last offer that ended while the game was closed. Offers that have ever ended during the game don't
// count, because the player has seen them end.
void ContinueMissedOffer(const Offers& offers) {
  SpecialOffer* missed = nullptr;
  for (const auto& offer : offers) {
    if (offer->State() != OfferState::Ended || offer->FindRecord()->ExpiredInGame) continue;
    const bool canContinue = offer->Row.RestoreTime > 0;
    if (canContinue && (!missed || offer->EndTime() > missed->EndTime())) missed = offer.get();
  }
  if (missed) missed->Start(missed->Row.RestoreTime);
}

void RestartOtherOffers(const Offers& offers) {
  for (const auto& offer : offers) {
    if (offer->State() != OfferState::Ended || offer->CooldownTimer.IsRunning()) continue;
    if (HasComebackLeft(*offer)) offer->Start(offer->Row.Duration);
  }
}

void OnEndDuringGame(SpecialOffer& offer) {
  offer.FindRecord()->ExpiredInGame = true;
  if (!HasComebackLeft(offer)) return;
  ++offer.FindRecord()->CooldownCount;  // uses up a comeback
  offer.CooldownTimer.Start(std::chrono::seconds(offer.Row.Cooldown));
}

void OnCooldownEnded(SpecialOffer& offer) {
  const bool wasBoughtMeanwhile = offer.State() != OfferState::Ended;
  if (!wasBoughtMeanwhile) offer.Start(offer.Row.Duration);
}

}  // namespace

OfferComebacks::OfferComebacks(const Offers& offers) {
  ContinueMissedOffer(offers);
  RestartOtherOffers(offers);

  for (const auto& offer : offers) {
    Listen(offer->OnTimeIsUp, [&offer = *offer] { OnEndDuringGame(offer); });
    Listen(offer->CooldownTimer.OnEnded, [&offer = *offer] { OnCooldownEnded(offer); });
  }
}

}  // namespace shop
