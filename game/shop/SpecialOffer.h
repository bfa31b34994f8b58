#pragma once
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

// A discount on a companion or gear set, for a limited time.
//
// An offer that has ended can come back a few times, unless the player has bought the product:
// - If it ended during the game, it comes back after a cooldown of some days. This uses up one of its comebacks.
// - If it ended while the game was closed, the player may have missed the end. So the offer comes back as soon as they
//   return to the game. This doesn't use up a comeback, but there must be one left.
class SpecialOffer : public engine::Listener {
 public:
  // If the offer was active when the game was closed, it continues, or ends if its time is up.
  SpecialOffer(const config::SpecialOffersMap& row, const config::SpecialProductsMap& product, model::Player& account,
               SpecialProductsHolder& products);

  const config::SpecialOffersMap& Row;
  const config::SpecialProductsMap& Product;

  bool IsNew() const;  // neither started nor skipped yet
  bool IsActive() const;
  engine::DateTime EndTime() const;  // also after the end
  engine::TimeSpan LeftTime() const;

  void Start();  // for its full duration
  void Skip();   // for a new offer: it will never start

  // When the player returns to the game, SpecialOffers extends one offer at most, and lets all others come back.
  void ComeBackOnReturn();     // starts the offer again if it has ended and has a comeback left
  bool CanBeExtended() const;  // whether it has ended, but never during the game
  void Extend();               // starts it again for a short time, even without a comeback

  engine::Event<> OnChanged;  // the offer has started or ended

 private:
  void StartFor(int seconds);
  void End();
  void OnTimeIsUp();
  bool CanComeBack() const;
  bool HasComebackLeft() const;

  // The hero's save has a record of each offer that has been started or skipped.
  model::save::SpecialOffer* FindRecord() const;  // null if there is none
  model::save::SpecialOffer& GetOrAddRecord();

  model::Character& hero;
  SpecialProductsHolder& products;
  model::PTimer& runTimer;       // runs while the offer is active
  model::PTimer& cooldownTimer;  // runs until the offer comes back
};

}  // namespace shop
