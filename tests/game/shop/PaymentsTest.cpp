#include "game/shop/Payments.h"

#include <gtest/gtest.h>

using config::CurrencyEnum;

namespace {

struct Purse : model::IWallet {
  int gold = 0;
  int Get(CurrencyEnum) const override { return gold; }
  void Add(CurrencyEnum, int delta, const online::Reason&) override { gold += delta; }
};

struct PaymentsTest : testing::Test {
  void Buy(const std::string& name, int price) {
    payments.Charge({name, purse, CurrencyEnum::Soft, price, [this, name, price] {
                       purse.gold -= price;
                       bought.push_back(name);
                     }});
  }

  Purse purse;
  shop::Payments payments;
  std::vector<std::string> bought;
  std::vector<int> missingAmounts;
  engine::Connection connection =
      payments.OnNotEnough.Connect([this](CurrencyEnum, int missing) { missingAmounts.push_back(missing); });
};

using Names = std::vector<std::string>;

}  // namespace

TEST_F(PaymentsTest, UnaffordablePaymentWaitsForGold) {
  purse.gold = 100;
  Buy("sword", 100);
  Buy("ring", 30);
  Buy("helmet", 50);
  EXPECT_EQ(bought, Names{"sword"});
  EXPECT_EQ(missingAmounts, (std::vector{30, 50}));

  purse.gold = 85;
  Buy("gem", 5);
  EXPECT_EQ(bought, (Names{"sword", "gem", "helmet", "ring"})) << "the last waiting payment comes first";
  EXPECT_EQ(purse.gold, 0);
}

TEST_F(PaymentsTest, WaitingPaymentIsChargedOnce) {
  Buy("ring", 30);
  payments.ChargeWaiting();
  EXPECT_EQ(missingAmounts, (std::vector{30, 30}));
  purse.gold = 30;
  payments.ChargeWaiting();
  payments.ChargeWaiting();
  EXPECT_EQ(bought, Names{"ring"}) << "only charged once";
}

TEST_F(PaymentsTest, CancelledPaymentIsNeverCharged) {
  Buy("ring", 30);
  payments.ClearWaiting();
  purse.gold = 100;
  Buy("gem", 5);
  EXPECT_EQ(bought, Names{"gem"});
}

TEST_F(PaymentsTest, FailingPaymentDoesntAffectOthers) {
  payments.Charge({"sharp_item", purse, CurrencyEnum::Soft, 10, [] { throw std::runtime_error("No souls left"); }});
  purse.gold = 100;
  Buy("gem", 5);
  EXPECT_EQ(bought, Names{"gem"});
  payments.ChargeWaiting();
  EXPECT_EQ(purse.gold, 95);
}
