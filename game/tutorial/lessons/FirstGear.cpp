#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;

// After the first boss, the player equips a piece of the loot. Then they sell another piece.
std::vector<Step> lessons::FirstGear() {
  return {
      ResumeInDungeon(resumeEquippingGear, openGearToEquip),
      ResumeInDungeon(resumeSelling, openGearToSell),
      // Equip gloves
      {.id = openGearToEquip,
       .control = inventoryButton,
       .text = "go_equip_item_inventory",
       .transitions = {{Opened("Equipment"), chooseGearSlot}, {PortalUsed, fightAnotherBoss}}},
      {.id = chooseGearSlot,
       .control = "Slots/Armguard",
       .isDark = true,
       .text = "equip_item_select_slot",
       .transitions = {{Pressed, equipGear}}},
      {.id = equipGear,
       .control = "ItemChangingWindow/Content/Inventory/View/Things/Card/Equip",
       .isDark = true,
       .text = "equip_item",
       .transitions = {{Pressed, closeGearChoice}}},
      {.id = closeGearChoice,
       .control = "ItemChangingWindow/Content/Close",
       .isDark = true,
       .text = "tower_summary",  // despite its name, this text asks the player to close the window
       .resumeAt = resumeSelling,
       .transitions = {{Closed("ItemChanging"), openInventoryToSell}, {Opened("Equipment"), openInventoryToSell}}},

      // Sell the last item in the inventory
      {.id = openInventoryToSell,
       .control = inventoryTab,
       .isDark = true,
       .text = "open_inventory_sale_item",
       .transitions = {{Opened("Inventory"), chooseItemToSell}}},
      {.id = chooseItemToSell,
       .effect = Effect::GiveGlovesIfNone,
       .control = lastGear,
       .isDark = true,
       .text = "select_sale_item",
       .transitions = {{Opened("ItemInfo"), sellItem}}},
      {.id = sellItem,
       .control = "InventoryItemInfoWindow/Content/Card/Buttons/Sell",
       .isDark = true,
       .transitions = {{Pressed, endSelling}, {InDungeon, openGearToSell}}},
      {.id = endSelling,
       .kind = Kind::Summary,
       .text = "item_equiping_summary",
       .resumeAt = giveGoldToUpgrade,
       .transitions = {{InDungeon, giveGoldToUpgrade}}},

      // The player is in the dungeon again, but hasn't sold anything yet.
      {.id = openGearToSell,
       .control = inventoryButton,
       .transitions = {{Opened("Equipment"), openInventoryToSell}, {PortalUsed, fightAnotherBoss}}},
      // Instead of opening their gear, the player has gone to another boss.
      FightBoss(fightAnotherBoss),
  };
}

}  // namespace tutorial
