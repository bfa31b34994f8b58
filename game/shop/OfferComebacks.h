#pragma once
#include <memory>
#include <vector>

#include "game/shop/SpecialOffer.h"

namespace shop {

// Starts special offers again after they have ended, unless the player has bought the product.
//
// During the game, there is a cooldown between the end of an offer and its next start. Each offer has a limited number
// of cooldowns. Example with two cooldowns of three days:
//   day 1: The offer ends. The first cooldown begins.
//   day 4: The offer starts again, for a day.
//   day 5: The offer ends. The second and last cooldown begins.
//   day 8: The offer starts for the last time.
//
// Offers and cooldowns can also end while the game is closed. When the player returns, these offers start again
// immediately. But once the last cooldown has begun, this no longer happens: players who are away on day 8 don't get
// the offer any more.
//
// One offer may be treated differently when the player returns: the one that they have just missed. It is only extended
// for its `RestoreTime`, such as an hour. This is the last one to end, not counting offers that have ever ended during
// the game, and those without a `RestoreTime`.
class OfferComebacks : public engine::Listener {
 public:
  using Offers = std::vector<std::unique_ptr<SpecialOffer>>;
  // Create this when the player returns to the game.
  OfferComebacks(const Offers& offers, const SpecialProductsHolder& products);

 private:
  void StartOffersOnReturn(const Offers& offers) const;
  SpecialOffer* FindJustMissed(const Offers& offers) const;
  bool HasEndedUnsold(const SpecialOffer& offer) const;

  const SpecialProductsHolder& products;
};

}  // namespace shop
