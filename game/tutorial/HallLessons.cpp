#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StartAtLevel.h"

// The lessons from level 7. Most of them have the same course. For example, the shop's lesson:
//
// 1. The player plays freely until the hero has reached level 8. Then they are led to the hall. `StartAtLevel` returns
//    the steps for that. Other lessons lead to three of them:
//      shopStart.waitInRun    when the player is in the dungeon
//      shopStart.waitInHall   when the player is in the hall
//      shopStart.resume       when a new session starts
// 2. The steps of the lesson follow. The first one is `prepareShop`.
// 3. The summary sends the player back to the dungeon, where the next lesson waits for its own level.
//
// Read each lesson like a storyboard. A row is a step: a hand points at the `control` that the player should press, and
// the moth says the `text`. Then one of the `transitions` leads to the next step. The first one is the usual way on.
// The others are for players who do something else:
//
//   {.id = openShop,
//    .control = "MenuView/Shop",
//    .isDark = true,                                       // everything except the control is dark
//    .transitions = {{"Shop", buyItem},                    // opened the window "Shop": next, they buy an item
//                    {InDungeon, shopStart.waitInRun}}}    // went to the dungeon: lead them back to the hall
//
// Events that aren't listed change nothing. If a transition leads to its own step, the step goes on, too. It says that
// the event is expected: then it neither counts as `OtherWindow`, nor is it reported to analytics.
//
// Some rows say more:
//
//   .effect      What the step does for the player when it begins. If it does nothing else, the next step follows
//                `Immediately`.
//   .resumeAt    If the player quits from now on, the next session starts with that step.
//   .canDie      The hero can die. Otherwise, they only can while the player waits for a level.
namespace tutorial {

namespace {

using namespace app::actions;
using namespace events;
using namespace ids;
using enum Condition;

constexpr const char* weapon = "Slots/Weapon";
constexpr const char* firstSocket = "SlotInfoView/Content/Sockets/Socket0";

// The steps before the lessons: the player plays freely until the hero has reached the level. Crafting isn't listed,
// because it follows recycling immediately, and neither is socketing, which follows the maze.
std::vector<Step> Starts() {
  return Join({
      StartAtLevel({.level = 7, .ids = questsStart, .beginInHall = openQuests, .text = "lobby_description"}),
      StartAtLevel({.level = 8, .ids = shopStart, .beginInHall = prepareShop}),
      // Sharpening takes place in the equipment. If the player is already there, it begins with its second step.
      StartAtLevel({.level = 10,
                    .ids = sharpeningStart,
                    .beginInHall = openGearToSharpen,
                    .gearScreen = LevelStart::GearScreen{.name = "Equipment",
                                                         .wait = waitInEquipment,
                                                         .begin = chooseGearToSharpen,
                                                         .beginInEquipment = chooseGearToSharpen}}),
      // Recycling takes place in the inventory. If the player comes to the equipment instead, a hand leads them on.
      StartAtLevel({.level = 15,
                    .ids = recyclingStart,
                    .beginInHall = openInventoryToRecycle,
                    .gearScreen = LevelStart::GearScreen{.name = "Inventory",
                                                         .wait = waitInInventory,
                                                         .begin = chooseItemToRecycle,
                                                         .beginInEquipment = openInventoryToRecycle}}),
      StartAtLevel({.level = 25, .ids = mazeStart, .beginInHall = openMaze}),
      StartAtLevel({.level = 30, .ids = towerStart, .beginInHall = openTower}),
  });
}

// The hall itself, and its list of quests
std::vector<Step> Quests() {
  return {
      {.id = openQuests,
       .control = "PlayerInterface/Quests",
       .isDark = true,
       .text = "go_to_quest",
       .transitions = {{"Achievements", claimQuestReward}, {InDungeon, questsStart.waitInRun}}},
      // The quests may just have been renewed, leaving nothing to claim. Then the player can only close the window.
      {.id = claimQuestReward,
       .control = "Things/Row/Claim",
       .isDark = true,
       .text = "get_reward_from_quest",
       .transitions = {{Pressed, endQuests}, {"Achievements closed", endQuests}}},
      {.id = endQuests,
       .kind = Kind::Summary,
       .resumeAt = shopStart.resume,
       .text = "achievments_summary",
       .transitions = {{InDungeon, shopStart.waitInRun}}},
  };
}

// The player buys an item, then restocks the shop.
std::vector<Step> Shop() {
  Step resume = ReadOfflineReport(resumeRestocking, reopenShop);
  resume.resumeAt = resumeRestocking;  // changes nothing, but analytics gets an event for it
  return {
      {.id = prepareShop,
       .effect = Effect::PrepareShop,
       .resumeAt = shopStart.resume,
       .transitions = {{Immediately, openShop}}},
      {.id = openShop,
       .control = "MenuView/Shop",
       .isDark = true,
       .text = "go_shop",
       .isTextAtTop = true,
       .transitions = {{"Shop", buyItem}, {InDungeon, shopStart.waitInRun}}},
      {.id = buyItem,
       .effect = Effect::StartPromotion,
       .control = "Market/Cards/Good/Buy",
       .isDark = true,
       .text = "shop_info",
       .isTextAtTop = true,
       .transitions = {{Pressed, confirmPurchase}, {InHall, openShop}, {InDungeon, shopStart.waitInRun}}},
      {.id = confirmPurchase,
       .control = "ConfirmBuyWindow/Content/Buttons/Buy",
       .isDark = true,
       .transitions = {{"ConfirmBuyWindow closed", restockShop}}},
      {.id = restockShop,
       .effect = Effect::GiveRestockGold,
       .resumeAt = resumeRestocking,
       .control = "Supply/Buttons/Refresh",
       .isDark = true,
       .text = "shop_refrash",
       .isTextAtTop = true,
       .transitions = {{Pressed, endShop}}},
      {.id = endShop,
       .kind = Kind::Summary,
       .resumeAt = sharpeningStart.resume,
       .text = "shop_summary",
       .transitions = {{InDungeon, sharpeningStart.waitInRun}}},

      // If the last session ended before the shop was restocked, these lead back to `restockShop`.
      resume,
      {.id = reopenShop,
       .control = "MenuView/Shop",
       .isDark = true,
       .text = "go_shop",
       .isTextAtTop = true,
       .transitions = {{"Shop", restockShop}, {InDungeon, shopStart.waitInRun}}},
  };
}

// Sharpen the weapon.
std::vector<Step> Sharpening() {
  return {
      {.id = openGearToSharpen,
       .control = equipmentTab,
       .isDark = true,
       .text = "sharp_go_inventory",
       .isTextAtTop = true,
       .transitions = {{"Equipment", chooseGearToSharpen}, {InDungeon, sharpeningStart.waitInRun}}},
      {.id = chooseGearToSharpen,
       .control = weapon,
       .isDark = true,
       .text = "sharp_select_slot",
       .transitions = {{"SlotInfo", openSharpening},
                       {InHall, openGearToSharpen},
                       {InDungeon, sharpeningStart.waitInRun}}},
      {.id = openSharpening,
       .control = "SlotInfoView/Content/Sharp",
       .isDark = true,
       .transitions = {{Pressed, sharpenGear}}},
      {.id = sharpenGear,
       .effect = Effect::GiveSharpeningMaterials,
       .control = "ItemSharpeningView/Content/Sharped/Sharp",
       .isDark = true,
       .transitions = {{Pressed, endSharpening}}},
      {.id = endSharpening,
       .kind = Kind::Summary,
       .resumeAt = recyclingStart.resume,
       .text = "item_sharpening_summary",
       .transitions = {{InDungeon, rateAfterSharpening}}},
      {.id = rateAfterSharpening,
       .effect = Effect::AskForRating,
       .transitions = {{RatingClosed, recyclingStart.waitInRun}}},
  };
}

// Recycle spare gear into materials.
std::vector<Step> Recycling() {
  return {
      {.id = openInventoryToRecycle,
       .control = inventoryTab,
       .isDark = true,
       .text = "recycle_go_inventory",
       .isTextAtTop = true,
       .transitions = {{"Inventory", chooseItemToRecycle}, {InDungeon, recyclingStart.waitInRun}}},
      {.id = chooseItemToRecycle,
       .effect = Effect::GivePlainGloves,
       .control = lastGear,
       .isDark = true,
       .transitions = {{"ItemInfo", recycleItem},
                       {InHall, openInventoryToRecycle},
                       {InDungeon, recyclingStart.waitInRun}}},
      {.id = recycleItem,
       .control = "InventoryItemInfoView/Content/Card/Buttons/Recycle",
       .isDark = true,
       .text = "recycle_press_button",
       .transitions = {{Pressed, takeMaterials},
                       {InHall, openInventoryToRecycle},
                       {InDungeon, recyclingStart.waitInRun}}},
      // Wait until the player has seen what they got. They may also have answered no when asked to confirm. Then there
      // is no result, and leaving the screen ends the lesson without a summary.
      {.id = takeMaterials,
       .resumeAt = giveMaterialsInHall,
       .transitions = {{"CraftResult closed", endRecycling},
                       {InHall, giveMaterialsInHall},
                       {InDungeon, giveMaterialsInRun}}},
      {.id = endRecycling,
       .kind = Kind::Summary,
       .text = "item_recycling_summary",
       .transitions = {{InDungeon, giveMaterialsInRun}}},
  };
}

// Craft a legendary weapon. Follows the recycling lesson immediately. It begins with one of these steps:
//
//   giveMaterialsInRun    if the player is in the dungeon, where the summary of the recycling lesson has sent them
//   giveMaterialsInHall   if they are in the hall, because that lesson has ended without a summary, or a session starts
//   resumeCrafting        if a later session starts, so that they don't get the materials again
std::vector<Step> Crafting() {
  return {
      // In the dungeon: lead the player back to the hall.
      {.id = giveMaterialsInRun,
       .effect = Effect::GiveCraftingMaterials,
       .resumeAt = resumeCrafting,
       .transitions = {{Immediately, leaveRunToCraft}}},
      {.id = leaveRunToCraft,
       .control = exitButton,
       .transitions = {{InHall, openCrafting},
                       {InDungeon, leaveRunToCraft},
                       {PortalUsed, bossFightBeforeCrafting},
                       {OtherWindow, otherScreenBeforeCrafting}}},
      // The player has gone to another screen instead. Wait until they come back.
      {.id = otherScreenBeforeCrafting,
       .resumeAt = resumeCrafting,
       .transitions = {{InHall, openCrafting}, {InDungeon, leaveRunToCraft}, {OtherWindow, otherScreenBeforeCrafting}}},
      FightBoss(bossFightBeforeCrafting, leaveRunToCraft),

      // In the hall: if a session has just started, the player may first have to read a report.
      {.id = giveMaterialsInHall,
       .effect = Effect::GiveCraftingMaterials,
       .resumeAt = resumeCrafting,
       .transitions = {{Immediately, resumeCrafting}}},
      ReadOfflineReport(resumeCrafting, openCrafting),

      {.id = openCrafting,
       .control = "MenuView/Craft",
       .isDark = true,
       .text = "go_craft",
       .transitions = {{"Craft", chooseItemToCraft}, {InDungeon, leaveRunToCraft}}},
      {.id = chooseItemToCraft,
       .control = legendaryWeapon,
       .isDark = true,
       .text = "select_craft_item",
       .isTextAtTop = true,
       .transitions = {{Pressed, craftItem}}},
      // Gives the materials again, in case the player has used some for something else.
      {.id = craftItem,
       .effect = Effect::GiveCraftingMaterials,
       .control = "CraftView/Content/Chosen/Craft",
       .isDark = true,
       .text = "press_craft_buttin",
       .isTextAtTop = true,
       .transitions = {{Pressed, takeCraftedItem}}},
      // As after recycling, the player may have answered no. Then there is no summary either.
      {.id = takeCraftedItem,
       .resumeAt = mazeStart.resume,
       .transitions = {{"CraftResult closed", endCrafting},
                       {InHall, mazeStart.waitInHall},
                       {InDungeon, mazeStart.waitInRun}}},
      {.id = endCrafting,
       .kind = Kind::Summary,
       .text = "craft_summary",
       .transitions = {{InDungeon, rateAfterCrafting}}},
      {.id = rateAfterCrafting, .effect = Effect::AskForRating, .transitions = {{RatingClosed, mazeStart.waitInRun}}},
  };
}

// Fight a boss of the maze. It doesn't matter whether the hero wins: the player knows the way now. The next lesson
// follows immediately, and begins with `giveGem`.
std::vector<Step> Maze() {
  return {
      {.id = openMaze,
       .control = "MenuView/Maze",
       .isDark = true,
       .transitions = {{"Maze", startMazeFight}, {InDungeon, mazeStart.waitInRun}}},
      {.id = startMazeFight,
       .control = "MazeInterface/Content/Information/Buttons/Fight",
       .isDark = true,
       .text = "maze_go_battle",
       .isTextAtTop = true,
       .transitions = {{InDungeon, fightMazeBoss}}},
      {.id = fightMazeBoss,
       .transitions = {{"BossDefeated", takeMazeReward}, {"DefeatedInterface", takeMazeReward}, {InHall, giveGem}}},
      // From the result, the player can start another fight. In that one, the hero can die.
      {.id = takeMazeReward, .canDie = true, .transitions = {{"Maze", giveGem}, {InHall, giveGem}}},
  };
}

// Follows the maze immediately: unlock a socket of the weapon, then put a gem into it.
std::vector<Step> Socketing() {
  return {
      {.id = giveGem, .effect = Effect::GiveGemAndGold, .transitions = {{Immediately, openGearToUnlock}}},
      ReadOfflineReport(resumeUnlocking, openGearToUnlock),
      {.id = openGearToUnlock,
       .resumeAt = resumeUnlocking,
       .control = equipmentTab,
       .isDark = true,
       .text = "equipment_gem_go_equipment",
       .isTextAtTop = true,
       .transitions = {{"Equipment", chooseWeaponToUnlock}}},
      {.id = chooseWeaponToUnlock,
       .control = weapon,
       .isDark = true,
       .text = "equipment_gem_select_slot",
       .transitions = {{"SlotInfo", endSocketing, HasGemInSocket},
                       {"SlotInfo", chooseSocket, IsSocketUnlocked},
                       {"SlotInfo", unlockSocket}}},
      {.id = unlockSocket,
       .control = firstSocket,
       .isDark = true,
       .text = "equipment_gem_unlock_slot",
       .transitions = {{Pressed, confirmUnlocking}}},
      {.id = confirmUnlocking,
       .control = "MessageWindowView/Content/Buttons/Confirm",
       .isDark = true,
       .text = "equipment_gem_unlock_slot_confirm",
       .transitions = {{Pressed, chooseSocket}}},
      {.id = chooseSocket,
       .resumeAt = resumeWithOpenSocket,
       .control = firstSocket,
       .isDark = true,
       .text = "equipment_gem_slot_select",
       .transitions = {{"GemsSelection", chooseGem}}},
      {.id = chooseGem,
       .control = "GemsSelectionView/Content/List/View/Things/Gem",
       .isDark = true,
       .text = "equipment_gem_select_gem",
       .transitions = {{Pressed, endSocketing}}},
      {.id = endSocketing,
       .kind = Kind::Summary,
       .resumeAt = towerStart.resume,
       .text = "socceting_summary",
       .transitions = {{InDungeon, towerStart.waitInRun}}},

      // If the last session ended after the socket was unlocked, these lead back to `chooseSocket`.
      ReadOfflineReport(resumeWithOpenSocket, openGearWithOpenSocket),
      {.id = openGearWithOpenSocket,
       .control = equipmentTab,
       .isDark = true,
       .text = "equipment_gem_go_equipment",
       .isTextAtTop = true,
       .transitions = {{"Equipment", chooseWeaponWithOpenSocket}}},
      {.id = chooseWeaponWithOpenSocket,
       .control = weapon,
       .isDark = true,
       .text = "equipment_gem_select_slot",
       .transitions = {{"SlotInfo", chooseSocket}}},
  };
}

// Clear a floor of the tower. As in the maze, it doesn't matter whether the hero wins.
std::vector<Step> Tower() {
  return {
      {.id = openTower,
       .control = "MenuView/Tower",
       .isDark = true,
       .text = "tower",
       .transitions = {{"Tower", startTowerFight}, {InDungeon, towerStart.waitInRun}}},
      {.id = startTowerFight,
       .control = "TowerInterface/Content/Buttons/Start",
       .isDark = true,
       .text = "tower_battle",
       .isTextAtTop = true,
       .transitions = {{InDungeon, fightTowerBoss}}},
      {.id = fightTowerBoss,
       .transitions = {{"BossDefeated", takeTowerReward},
                       {"DefeatedInterface", takeTowerReward},
                       {InHall, rateAfterTower}}},
      {.id = takeTowerReward,
       .resumeAt = resumeAfterEnd,
       .canDie = true,
       .transitions = {{"Tower", rateAfterTower}, {InHall, rateAfterTower}, {InDungeon, rateAfterTower}}},
      {.id = rateAfterTower,
       .effect = Effect::AskForRating,
       .resumeAt = resumeAfterEnd,
       .transitions = {{RatingClosed, tutorialEnded}}},
  };
}

}  // namespace

std::vector<Step> HallLessons() {
  return Join({Starts(), Quests(), Shop(), Sharpening(), Recycling(), Crafting(), Maze(), Socketing(), Tower()});
}

}  // namespace tutorial
