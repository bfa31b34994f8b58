#pragma once
#include "game/shop/Payments.h"

namespace model {
class Character;
}

void WearWhatIsBetter(model::Character& hero);

// What a plain player does with his things between two runs: he wears what is better, gets rid of the rest, and buys
// whatever makes him stronger, the cheapest first, until his gold is spent. All of it through the operations and
// payments of the screens.
class ThriftyPlayer {
 public:
  ThriftyPlayer(model::Character& hero, shop::Payments& payments) : hero(hero), payments(payments) {}

  void Shop();

 private:
  using Wishes = std::vector<shop::Payment>;

  void ClearTheBag();
  void FillSockets();
  void LearnSkills();
  bool BuyTheCheapest();

  Wishes AllWishes();
  void WishSkills(Wishes& wishes);
  void WishSharpness(Wishes& wishes);
  void WishGear(Wishes& wishes);
  void WishSockets(Wishes& wishes);
  void WishGems(Wishes& wishes);
  shop::Payment Pay(const char* what, int price, std::function<void()> action) const;

  model::Character& hero;
  shop::Payments& payments;
};
