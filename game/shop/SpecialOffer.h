#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

namespace config {
struct SpecialOffersMap;
struct SpecialProductsMap;
}  // namespace config
namespace model {
class Character;
class Player;
class PTimer;
namespace save {
struct SpecialOffer;
}
}  // namespace model

namespace shop {

class SpecialProductsHolder;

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
  SpecialOffer(const config::SpecialOffersMap& row, const config::SpecialProductsMap& product, model::Player& account,
               SpecialProductsHolder& products);

  const config::SpecialOffersMap& Row;
  const config::SpecialProductsMap& Product;

  void Start(int seconds);
  void Skip();  // a new offer
  OfferState State() const;
  engine::DateTime EndTime() const;
  engine::TimeSpan LeftTime() const;

  engine::Event<> OnTimeIsUp;  // only if this happens during the game; the offer ends right afterwards
  engine::Event<> OnChanged;   // the offer has started or ended

  // For OfferComebacks
  model::PTimer& CooldownTimer;
  model::save::SpecialOffer* FindRecord() const;  // in the hero's save; null if the offer is new

 private:
  void End();
  model::save::SpecialOffer& GetOrAddRecord();

  model::Character& hero;
  SpecialProductsHolder& products;
  model::PTimer& runTimer;
};

}  // namespace shop
