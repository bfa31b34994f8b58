#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/StuffStorage.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/items/ItemFactory.h"
#include "game/shop/Payments.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/items/InventoryItemInfoView.h"
#include "tests/journeys/support/Journey.h"

using config::GearTypeEnum;
using config::RarityEnum;

namespace {

model::Character& Hero() {
  return app::App::Data().Hero();
}

// A hero who has something to choose from, between his runs.
struct Workbench : Journey {
  Workbench() : Journey({.dungeon = 1, .level = 24}) {}
  void SetUp() override { EnterLocation(); }

  void Open(const char* button, const char* screen) {
    app::App::FSM().UIEvent(button);
    WaitForState(screen);
    Play(0.4);
  }

  static std::shared_ptr<model::Gear> Find(GearTypeEnum slot, RarityEnum rarity, int level = 24) {
    model::ItemFactory items(app::App::Service<config::StuffStorage>());
    const auto gear = items.GetRandomGear(slot, rarity, level, {Hero().Class, Hero().Sex}, Hero().Context().random);
    Hero().Gain(gear, "gift");
    return gear;
  }
};

}  // namespace

TEST_F(Workbench, AFoundWeaponIsComparedAndWorn) {
  const auto weapon = Find(GearTypeEnum::Weapon, RarityEnum::Legendary);
  Open("equipment_button", "EquipmentState");
  Tap("Footer/Inventory");
  WaitForState("InventoryState");
  app::App::Game().Gui()->ShowPopup<ui::InventoryItemInfoView>(weapon);
  WaitFor("Buttons/Equip");
  TakePicture("item-info");
  Tap("Buttons/Equip");
  EXPECT_EQ(Hero().Equipment.At(GearTypeEnum::Weapon).Held(), weapon);
}

TEST_F(Workbench, AnOldRingIsTakenApartOnce) {
  const auto ring = Find(GearTypeEnum::Ring, RarityEnum::Rare);
  const int pieces = Hero().Inventory.Count(), stacks = Hero().Resources.Count();
  Open("equipment_button", "EquipmentState");
  app::App::Game().Gui()->ShowPopup<ui::InventoryItemInfoView>(ring);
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
  Hero().ChangeSoft(1000, "gift");
  buy(1);
  EXPECT_EQ(bought, 1);
}
