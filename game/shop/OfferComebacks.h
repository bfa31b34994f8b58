#pragma once
#include <memory>
#include <vector>

#include "game/shop/SpecialOffer.h"

namespace shop {

// Starts special offers again after they have ended, unless the player has bought the product.
//
// When an offer ends during the game, a cooldown begins. After it, the offer starts again. Each offer has a limited
// number of cooldowns. Example with two cooldowns of three days:
//   day 1: The offer ends. The first cooldown begins.
//   day 4: The offer starts again, for a day.
//   day 5: The offer ends. The second and last cooldown begins.
//   day 8: The offer starts for the last time.
//
// Offers and cooldowns can also end while the game is closed. When the player returns, such an offer starts again
// immediately if it has a cooldown left. In the example, players who are away on day 4 get the offer when they return.
// If they are away on day 8, they don't get it any more, because the last cooldown has been used.
//
// There is one exception: of the offers that have never ended during the game, the last one to end is only extended for
// a short time, such as an hour. The player has just missed its end.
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
