#include "game/shop/OfferComebacks.h"

#include "game/model/account/PlayerTimers.h"
#include "game/model/save/Save.h"

namespace shop {

namespace {

using Offers = std::vector<std::unique_ptr<SpecialOffer>>;

bool HasCooldownLeft(const SpecialOffer& offer) {
  return offer.FindRecord()->CooldownCount < offer.Row.CooldownTotalCount;
}

// During the game

void CoolDown(SpecialOffer& offer) {
  offer.FindRecord()->ExpiredInGame = true;
  if (!HasCooldownLeft(offer)) return;
  // This counts the cooldown as soon as it begins. So if the last one ends while the game is closed, the offer has none
  // left when the player returns, and doesn't start again.
  ++offer.FindRecord()->CooldownCount;
  offer.CooldownTimer.Start(std::chrono::seconds(offer.Row.Cooldown));
}

void StartAfterCooldown(SpecialOffer& offer) {
  if (offer.State() != OfferState::Ended) return;  // the player has bought the product during the cooldown
  offer.Start(offer.Row.Duration);
}

// When the player returns to the game

// An offer gets extra time if the player has never seen it end. If there are several, only the last one to end does.
// Returns null if there is none.
SpecialOffer* FindOfferForExtraTime(const Offers& offers) {
  SpecialOffer* last = nullptr;
  for (const auto& offer : offers) {
    if (offer->State() != OfferState::Ended) continue;
    const bool hasPlayerSeenItEnd = offer->FindRecord()->ExpiredInGame;
    const bool hasExtraTime = offer->Row.RestoreTime > 0;
    if (hasPlayerSeenItEnd || !hasExtraTime) continue;
    if (!last || offer->EndTime() > last->EndTime()) last = offer.get();
  }
  return last;
}

bool CanStartOnReturn(const SpecialOffer& offer) {
  const bool isCoolingDown = offer.CooldownTimer.IsRunning();  // then it starts later
  return offer.State() == OfferState::Ended && !isCoolingDown && HasCooldownLeft(offer);
}

}  // namespace

OfferComebacks::OfferComebacks(const Offers& offers) {
  if (SpecialOffer* last = FindOfferForExtraTime(offers)) last->Start(last->Row.RestoreTime);
  for (const auto& offer : offers) {
    if (CanStartOnReturn(*offer)) offer->Start(offer->Row.Duration);
    Listen(offer->OnTimeIsUp, [&offer = *offer] { CoolDown(offer); });
    Listen(offer->CooldownTimer.OnEnded, [&offer = *offer] { StartAfterCooldown(offer); });
  }
}

}  // namespace shop
