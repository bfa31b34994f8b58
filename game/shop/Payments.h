#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/model/account/Wallet.h"

namespace shop {

// A price in gold or crystals, and what the player gets for it.
struct Payment {
  std::string paymentID;                               // "sharp_item"
  std::reference_wrapper<const model::Wallet> wallet;  // of the hero for gold, of the account for crystals
  int price;
  std::function<void()> action;                            // deducts the price and delivers the goods
  std::function<bool()> isPossible = [] { return true; };  // false once the offer has ended
};

// Makes payments as soon as the player has enough money.
//
// If money is missing, the payment waits, and a message offers the player to buy what is missing. That costs money as
// well, so several payments can end up waiting. For example, a player wants to sharpen a sword, but lacks the gold.
// They want to buy gold for crystals, but lack the crystals. So they buy crystals for real money. When these arrive,
// the game first pays for the gold, and then for the sharpening.
class Payments {
 public:
  // Makes the payment, or lets it wait. Exceptions from its action are passed on.
  void Charge(Payment payment);

  // Call this when the player has received money. Makes the waiting payments, the last one first, until money is
  // missing again. If an action throws an exception, its payment is dropped.
  void ChargeWaiting();

  // Call this while the message is open. The player may get the money in another way, for example from the run that
  // goes on behind it.
  void ChargeIfAffordable();

  // Call this when the player closes the message.
  void ClearWaiting() { waiting.clear(); }

  // Whether there are waiting payments that can still be made. If one of them isn't possible any more, none of them is:
  // the others were only meant to get the money for it.
  bool HasWaiting() const;

  engine::Event<config::CurrencyEnum, int> onNotEnough;  // currency and missing amount

 private:
  bool MakeOrWait(const Payment& payment);

  std::vector<Payment> waiting;  // each one gets the money for the one before it
};

}  // namespace shop
