#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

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
  Ended,    // the time was up. OfferComebacks may start the offer again.
  Bought,   // the player has bought the product, so the offer never starts again
};

// A discount on a companion or gear set, for a limited time. The time also runs while the game is closed.
class SpecialOffer : public engine::Listener {
 public:
  SpecialOffer(const config::SpecialOffersRow& row, const config::SpecialProductsRow& product, model::Account& account,
               SpecialProducts& products);

  const config::SpecialOffersRow& Row;
  const config::SpecialProductsRow& Product;

  void Start(int seconds);
  void Skip();  // a new offer
  OfferState State() const;
  engine::DateTime EndTime() const;
  engine::TimeSpan LeftTime() const;

  engine::Event<> OnTimeIsUp;  // only if this happens during the game; the offer ends right afterwards
  engine::Event<> OnChanged;   // the offer has started or ended

  // For OfferComebacks
  model::SavedTimer& CooldownTimer;
  model::save::SpecialOffer* FindRecord() const;  // in the hero's save; null if the offer is new

 private:
  void End();
  model::save::SpecialOffer& GetOrAddRecord();

  model::Hero& hero;
  SpecialProducts& products;
  model::SavedTimer& runTimer;
};

}  // namespace shop
