/*
 * Checks what becomes of a hero's gear and gold when buttons are pressed: a found weapon is worn,
 * an old ring is recycled, and a purchase is refused for lack of gold. Each test opens the
 * equipment screen, brings up a window, taps its buttons and then reads the hero's model.
 */
#include "tests/journeys/support/Workbench.h"

#include "game/shop/Payments.h"
#include "game/ui/screens/items/InventoryItemInfoView.h"

using config::GearTypeEnum;
using config::RarityEnum;

TEST_F(Workbench, AFoundWeaponIsComparedAndWorn) {
  const auto weapon = Find(GearTypeEnum::Weapon, RarityEnum::Legendary);
  Open("equipment_button", "EquipmentState");
  Tap("Footer/Inventory");
  WaitForState("InventoryState");
  Gui().ShowPopup<ui::InventoryItemInfoView>(weapon);
  WaitFor("Buttons/Equip");
  TakePicture("item-info");
  Tap("Buttons/Equip");
  EXPECT_EQ(Hero().Equipment.At(GearTypeEnum::Weapon).Held(), weapon);
}

TEST_F(Workbench, AnOldRingIsTakenApartOnce) {
  const auto ring = Find(GearTypeEnum::Ring, RarityEnum::Rare);
  // Counted after the ring was found, so it is included and recycling must lower the number by
  // exactly one.
  const int pieces = Hero().Inventory.Count(), stacks = Hero().Resources.Count();
  Open("equipment_button", "EquipmentState");
  Gui().ShowPopup<ui::InventoryItemInfoView>(ring);
  WaitFor("Buttons/Recycle");
  Tap("Buttons/Recycle");
  WaitFor("CraftResultView/Content/Agree");
  TakePicture("recycled");
  Tap("CraftResultView/Content/Agree");
  EXPECT_EQ(Hero().Inventory.Count(), pieces - 1);
  EXPECT_GT(Hero().Resources.Count(), stacks);
}

TEST_F(Workbench, WhoLacksGoldIsToldAndNothingWaitsBehindHisBack) {
  Open("equipment_button", "EquipmentState");
  int bought = 0;
  const auto buy = [&bought](int price) {
    app::App::Game().Services.Get<shop::Payments>().Charge(
        {"gift", Hero(), config::CurrencyEnum::Soft, price, [&bought] { ++bought; }});
  };
  buy(Hero().Soft + 120);
  WaitFor("MessageWindowView/Content/Buttons/Confirm");
  TakePicture("not-enough-gold");
  Tap("MessageWindowView/Content/Buttons/Confirm");
  // This would cover the 120 that were missing. If the refused purchase were still waiting, it
  // could go through now, and the count would end at 2 instead of 1.
  Hero().ChangeSoft(1000, "gift");
  buy(1);
  EXPECT_EQ(bought, 1);
}
