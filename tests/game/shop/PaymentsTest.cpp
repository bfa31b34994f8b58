/*
 * Checks how payments that a wallet can't cover are kept and charged later. Buy passes a callback
 * that takes the price from the purse and notes the name, while missingAmounts collects what
 * onNotEnough reports. The tests then load the purse and retry, through another successful payment
 * or ChargeWaiting.
 */
#include "game/shop/Payments.h"

#include <gtest/gtest.h>

#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using config::CurrencyEnum;

namespace {

struct PaymentsTest : testing::Test {
  void Buy(const std::string& name, int price) {
    payments.Charge({name, purse, price, [this, name, price] {
                       purse.Change(-price, name);
                       bought.push_back(name);
                     }});
  }

  TestContext context{GameTables()};
  model::Wallet purse{CurrencyEnum::Soft, context};
  shop::Payments payments;
  std::vector<std::string> bought;
  std::vector<int> missingAmounts;
  engine::Connection connection =
      payments.onNotEnough.Connect([this](CurrencyEnum, int missing) { missingAmounts.push_back(missing); });
};

using Names = std::vector<std::string>;

}  // namespace

TEST_F(PaymentsTest, UnaffordablePaymentWaitsForGold) {
  purse.Load(100);
  Buy("sword", 100);
  Buy("ring", 30);
  Buy("helmet", 50);
  EXPECT_EQ(bought, Names{"sword"});
  // The sword has emptied the purse, so the full prices are missing.
  EXPECT_EQ(missingAmounts, (std::vector{30, 50}));

  // Exactly 5 + 50 + 30, so the paid gem has to set off both waiting payments.
  purse.Load(85);
  Buy("gem", 5);
  EXPECT_EQ(bought, (Names{"sword", "gem", "helmet", "ring"})) << "the last waiting payment comes first";
  EXPECT_EQ(purse.Amount(), 0);
}

TEST_F(PaymentsTest, WaitingPaymentIsChargedOnce) {
  Buy("ring", 30);
  payments.ChargeWaiting();
  EXPECT_EQ(missingAmounts, (std::vector{30, 30}));
  purse.Load(30);
  payments.ChargeWaiting();
  payments.ChargeWaiting();
  EXPECT_EQ(bought, Names{"ring"}) << "only charged once";
}

TEST_F(PaymentsTest, CancelledPaymentIsNeverCharged) {
  Buy("ring", 30);
  payments.ClearWaiting();
  purse.Load(100);
  Buy("gem", 5);
  EXPECT_EQ(bought, Names{"gem"});
}

TEST_F(PaymentsTest, FailingPaymentDoesntAffectOthers) {
  payments.Charge({"sharp_item", purse, 10, [] { throw std::runtime_error("No souls left"); }});
  purse.Load(100);
  Buy("gem", 5);
  EXPECT_EQ(bought, Names{"gem"});
  // The throwing callback has taken nothing, so only the gem's 5 is gone from the 100.
  payments.ChargeWaiting();
  EXPECT_EQ(purse.Amount(), 95);
}
