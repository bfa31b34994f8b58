#pragma once
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/config/Currency.h"
#include "game/shop/SpecialOffer.h"

namespace shop {

// The special offers for the selected hero: temporary discounts on companions and gear sets.
//
// An offer starts when the game first suggests it to the player in a popup. For each of the two kinds of products, the
// game only suggests the best offer: the one for the highest level that the hero has reached. Some sets are favourites,
// though, and beat all others. If the best offer has ended, or the player has the product, the game suggests none of
// that kind, not even a lower one.
class SpecialOffers : public engine::Listener {
 public:
  SpecialOffers(model::Account& account, const SpecialProducts& products);

  // Returns the product of the next offer to suggest, and starts the offer if it is new. While an offer is active, it
  // is suggested once in each session. Null if there is nothing to suggest.
  const config::SpecialProductsRow* StartNextOffer();

  std::vector<const SpecialOffer*> ActiveOffers() const;                   // companions first, then favourite sets
  const SpecialOffer* GetActiveOffer(const std::string& productId) const;  // null if there is none

 private:
  SpecialOffer* FindBest(config::ProductClassEnum kind) const;
  void SkipLowerOffers(const SpecialOffer& best);

  const SpecialProducts& products;
  std::vector<std::unique_ptr<SpecialOffer>> offers;  // sorted by the level from which their products are sold
  std::set<const SpecialOffer*> suggested;            // in this session
};

}  // namespace shop
