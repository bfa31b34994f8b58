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

// Lower prices for a while, on companions and sets. One begins when it is shown. One that ends while the player is
// there comes back a few times after a pause; of those that ended in his absence, the last is held open a little
// longer.
class SpecialOffers : public engine::Listener {
 public:
  SpecialOffers(model::Player& account, SpecialProductsHolder& products);

  // The offer to be shown now, which begins with it. None if there is nothing new.
  const config::SpecialProductsMap* TakeOffer();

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

  void Follow(const Offer& offer);
  void LookAtRunning();
  void Restore();
  void BringBack();
  const Offer* FindAvailable(config::ProductClassEnum kind) const;
  model::save::SpecialOffer* Find(const Offer& offer) const;  // what is remembered of it, if it was ever met
  model::save::SpecialOffer& Remember(const Offer& offer);
  bool IsActive(const Offer& offer) const;
  bool HasRunOut(const Offer& offer) const;
  void Activate(const Offer& offer, int seconds);
  void Deactivate(const Offer& offer);
  void Expire(const Offer& offer);

  model::Character& hero;
  SpecialProductsHolder& products;
  std::vector<Offer> offers;    // by the levels of their products
  std::set<std::string> shown;  // in this session
};

}  // namespace shop
