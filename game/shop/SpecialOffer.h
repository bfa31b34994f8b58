#pragma once
#include "engine/core/DateTime.h"

namespace config {
struct SpecialOffersRow;
struct SpecialProductsRow;
}  // namespace config
namespace model {
class Hero;
class Account;
class SavedTimer;
namespace save {
struct SpecialOffer;
}
}  // namespace model

namespace shop {

class SpecialProducts;

enum class OfferState {
  New,      // not started yet
  Skipped,  // never starts, because the player has already seen a better offer
  Active,   // the product has a discount
  Ended,    // the time was up. BringBackOffers may start the offer again.
  Bought,   // the player has bought the product, so the offer never starts again
};

// A discount on a companion or gear set, for a limited time. The time also runs while the game is closed.
class SpecialOffer {
 public:
  SpecialOffer(const config::SpecialOffersRow& row, const config::SpecialProductsRow& product, model::Account& account,
               const SpecialProducts& products);

  const config::SpecialOffersRow& row;
  const config::SpecialProductsRow& product;
  model::SavedTimer &runTimer, &cooldownTimer;

  void Start(int seconds);
  void End();  // a new offer is skipped
  OfferState State() const;
  engine::TimeSpan LeftTime() const;
  model::save::SpecialOffer* FindRecord() const;  // in the hero's save; null if the offer is new

 private:
  model::save::SpecialOffer& GetOrAddRecord();

  model::Hero& hero;
  const SpecialProducts& products;
};

}  // namespace shop
