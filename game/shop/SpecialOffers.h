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

// Temporary discounts for companions and gear sets. An offer starts when it is shown. If it ends while the player is in
// the game, it returns after a cooldown, but only a few times. Offers that ended while the game was closed return at
// the next start: the last one for a short time, the others in full unless they have already returned too often.
class SpecialOffers : public engine::Listener {
 public:
  SpecialOffers(model::Player& account, SpecialProductsHolder& products);

  // Starts the next offer and returns it to be shown. Null if there is nothing new.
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

  void ListenTo(const Offer& offer);
  void CheckActiveOffers();
  void Restore();
  void RepeatEndedOffers();
  const Offer* FindAvailable(config::ProductClassEnum kind) const;
  model::save::SpecialOffer* Find(const Offer& offer) const;  // null if it was neither shown nor skipped
  model::save::SpecialOffer& GetOrCreate(const Offer& offer);
  bool IsActive(const Offer& offer) const;
  bool HasRunOut(const Offer& offer) const;
  void Activate(const Offer& offer, int seconds);
  void Deactivate(const Offer& offer);
  void Expire(const Offer& offer);

  model::Character& hero;
  SpecialProductsHolder& products;
  std::vector<Offer> offers;    // sorted by required level
  std::set<std::string> shown;  // in this session
};

}  // namespace shop
