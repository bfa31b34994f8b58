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
  void Buy(const std::string& thing, int price) {
    payments.Charge({thing, purse, CurrencyEnum::Soft, price, [this, thing, price] {
                       purse.gold -= price;
                       bought.push_back(thing);
                     }});
  }

  Purse purse;
  shop::Payments payments;
  std::vector<std::string> bought;
  std::vector<int> told;  // the missing amounts
  engine::Connection telling =
      payments.OnNotEnough.Connect([this](CurrencyEnum, int missing) { told.push_back(missing); });
};

using Things = std::vector<std::string>;

}  // namespace

TEST_F(PaymentsTest, WhatIsTooDearWaitsForGold) {
  purse.gold = 100;
  Buy("sword", 100);
  Buy("ring", 30);
  Buy("helmet", 50);
  EXPECT_EQ(bought, Things{"sword"});
  EXPECT_EQ(told, (std::vector{30, 50}));

  purse.gold = 85;
  Buy("gem", 5);
  EXPECT_EQ(bought, (Things{"sword", "gem", "helmet", "ring"})) << "the last waiting payment comes first";
  EXPECT_EQ(purse.gold, 0);
}

TEST_F(PaymentsTest, StillTooDearWaitsOn) {
  Buy("ring", 30);
  payments.ChargeWaiting();
  EXPECT_EQ(told, (std::vector{30, 30}));
  purse.gold = 30;
  payments.ChargeWaiting();
  payments.ChargeWaiting();
  EXPECT_EQ(bought, Things{"ring"}) << "only charged once";
}

TEST_F(PaymentsTest, WhatWasGivenUpIsNeverBought) {
  Buy("ring", 30);
  payments.ForgetWaiting();
  purse.gold = 100;
  Buy("gem", 5);
  EXPECT_EQ(bought, Things{"gem"});
}

TEST_F(PaymentsTest, WhatHasBecomeImpossibleFailsNoOther) {
  payments.Charge({"sharp_item", purse, CurrencyEnum::Soft, 10, [] { throw std::runtime_error("No souls left"); }});
  purse.gold = 100;
  Buy("gem", 5);
  EXPECT_EQ(bought, Things{"gem"});
  payments.ChargeWaiting();
  EXPECT_EQ(purse.gold, 95);
}
