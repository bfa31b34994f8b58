#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "game/config/ShopRecords.h"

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

// Temporary discounts for companions and gear sets.
//
// Players are shown one offer of each kind: the best one that is available at their level. The offer starts when they
// see it for the first time. Offers for lower levels that haven't started by then are skipped, and never will.
//
// An offer that has ended comes back later, unless the player has bought the product:
// - If it ended during the game, it comes back after a cooldown. Each offer has only a few cooldowns.
// - If it ended while the game was closed, the player may have missed it. So it comes back when the game starts.
class SpecialOffers : public engine::Listener {
 public:
  SpecialOffers(model::Player& account, SpecialProductsHolder& products);

  // Returns an offer to be shown, and starts it if it is new. Null if there is nothing to show.
  const config::SpecialProductsMap* StartNextOffer();

  std::vector<const config::SpecialOffersMap*> ActiveOffers() const;  // companions first
  const config::SpecialOffersMap* GetActiveOffer(const std::string& productId) const;
  engine::TimeSpan LeftTime(const config::SpecialOffersMap& offer) const;
  engine::Event<> OnOffersModified;

 private:
  struct Offer {
    const config::SpecialOffersMap& row;  // of the table
    const config::SpecialProductsMap& product;
    model::PTimer& runTimer;  // runs while the offer is active
    model::PTimer& cooldownTimer;
  };
  enum class State {
    New,      // has never been shown
    Skipped,  // never starts, because a better offer was shown instead
    Active,
    Ended
  };

  void CollectOffers(model::Player& account);
  void ListenTo(const Offer& offer);
  void ContinueActiveOffers();
  void BringBackEndedOffers();

  State StateOf(const Offer& offer) const;
  bool IsActive(const Offer& offer) const { return StateOf(offer) == State::Active; }
  bool CanComeBack(const Offer& offer) const;
  bool HasCooldownsLeft(const Offer& offer) const;

  void Activate(const Offer& offer, int seconds);
  void Deactivate(const Offer& offer);
  void OnTimeIsUp(const Offer& offer);

  const Offer* FindBest(config::ProductClassEnum kind) const;
  bool IsWorthShowing(const Offer& offer) const;
  void SkipOffersBefore(const Offer& offer);

  // The save has a record of each offer that has been started or skipped.
  model::save::SpecialOffer* FindRecord(const Offer& offer) const;  // null if there is none
  model::save::SpecialOffer& AddRecord(const Offer& offer);

  model::Character& hero;
  SpecialProductsHolder& products;
  std::vector<Offer> offers;             // sorted by the level from which their products are sold
  std::set<std::string> shownInSession;  // IDs of the offers
};

}  // namespace shop
