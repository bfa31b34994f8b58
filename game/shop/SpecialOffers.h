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
// Players only see the best offer of each kind. It starts when it is shown for the first time. Offers for lower levels
// are skipped then, and never start.
//
// An offer that has ended can return, unless the player has bought the product:
// - If it ended during the game, it returns after a cooldown, but only a few times.
// - If it ended while the game was closed, it returns at the next start. The last one to end is only extended by a
//   short time. All others run in full again, unless they have already returned too often.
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
    const config::SpecialOffersMap& map;
    const config::SpecialProductsMap& product;
    model::PTimer& duration;
    model::PTimer& cooldown;
  };
  enum class State {
    New,      // has never been shown
    Skipped,  // never starts, because a better offer was shown instead
    Active,
    Ended
  };

  void CollectOffers(model::Player& account);
  void ListenTo(const Offer& offer);

  // Called at the start of the game, in this order
  void ResumeActiveOffers();
  void ExtendLastOffer();
  void RepeatEndedOffers();

  State StateOf(const Offer& offer) const;
  bool IsActive(const Offer& offer) const { return StateOf(offer) == State::Active; }
  bool CanReturn(const Offer& offer) const;
  void Activate(const Offer& offer, int seconds);
  void Deactivate(const Offer& offer);
  void OnTimeIsUp(const Offer& offer);

  const Offer* FindBest(config::ProductClassEnum kind) const;
  bool IsWorthShowing(const Offer& offer) const;
  void SkipOffersBefore(const Offer& offer);

  // An offer is recorded in the save when it starts or is skipped.
  model::save::SpecialOffer* FindRecord(const Offer& offer) const;  // null if there is none
  model::save::SpecialOffer& GetOrCreateRecord(const Offer& offer);

  model::Character& hero;
  SpecialProductsHolder& products;
  std::vector<Offer> offers;             // sorted by required level
  std::set<std::string> shownInSession;  // IDs of the offers
};

}  // namespace shop
