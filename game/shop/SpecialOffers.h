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
// Players are shown one offer of each kind: the one for the highest level that they have reached. The offer starts when
// they see it for the first time. Offers for lower levels are skipped then, and never start.
//
// An offer that has ended can come back, unless the player has bought the product:
//
//   It ended                    It comes back             It then runs
//   during the game             after a cooldown          in full
//   while the game was closed   when the game starts      for a short time if it was the last to end, otherwise in full
//
// An offer only has a few comebacks. Those after a cooldown are counted. Once they are used up, the offer doesn't come
// back when the game starts either.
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
    const config::SpecialOffersMap& row;  // of the table, with the lengths of all times
    const config::SpecialProductsMap& product;
    model::PTimer& runTimer;       // runs while the offer is active
    model::PTimer& cooldownTimer;  // runs until the offer comes back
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
  void ContinueActiveOffers();
  void BringBackEndedOffers();
  const Offer* FindOfferToExtend() const;

  State StateOf(const Offer& offer) const;
  bool IsActive(const Offer& offer) const { return StateOf(offer) == State::Active; }
  bool CanComeBack(const Offer& offer) const;
  bool HasComebacksLeft(const Offer& offer) const;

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
