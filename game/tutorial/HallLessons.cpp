#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"

// The lessons from level 7. Most of them have the same course:
// 1. `StartAtLevel` waits until the hero has reached a certain level, and then leads the player to the hall.
// 2. The steps of the lesson follow, beginning with `firstStep`.
// 3. A summary sends the hero back into battle, where the next lesson waits for its own level.
//
// Read each lesson like a storyboard. A row is a step: a hand points at the `control` that the player should press, and
// the moth says the `text`. The first of its `transitions` is the usual way on, mostly to the next row. The others are
// for players who do something else:
//
//   {.id = openShop,
//    .control = "MenuView/Shop",
//    .isDark = true,                                       // everything except the control is dark
//    .transitions = {{"Shop", buyItem},                    // the window "Shop" has opened: next, they buy an item
//                    {inDungeon, shopStart.waitInRun}}}    // they went to the dungeon: it all starts again from there
//
// Whatever isn't listed changes nothing. `resumeAt` saves the player's progress: it is the step with which the next
// session starts. After a step without it, the last one saved still counts.
namespace tutorial {

namespace {

using namespace app::actions;
using namespace events;
using namespace ids;
using enum Condition;

constexpr const char* weapon = "Slots/Weapon";
constexpr const char* firstSocket = "SlotInfoView/Content/Sockets/Socket0";

// The hall itself, and its list of quests
std::vector<Step> Quests() {
  const std::vector<Step> start =
      StartAtLevel({.level = 7, .ids = questsStart, .firstStep = openQuests, .text = "lobby_description"});
  const std::vector<Step> lesson = {
      {.id = openQuests,
       .control = "PlayerInterface/Quests",
       .isDark = true,
       .text = "go_to_quest",
       .transitions = {{"Achievements", claimQuestReward}, {inDungeon, questsStart.waitInRun}}},
      // The quests may just have been renewed, leaving nothing to claim. Then the player can only close the window.
      {.id = claimQuestReward,
       .control = "Things/Row/Claim",
       .isDark = true,
       .text = "get_reward_from_quest",
       .transitions = {{pressed, endQuests}, {"Achievements closed", endQuests}}},
      {.id = endQuests,
       .kind = Kind::Summary,
       .resumeAt = shopStart.resume,
       .countsForAllHeroes = true,
       .text = "achievments_summary",
       .transitions = {{inDungeon, shopStart.waitInRun}}},
  };
  return Join({start, lesson});
}

// The player buys an item, then restocks the shop.
std::vector<Step> Shop() {
  const std::vector<Step> start = StartAtLevel({.level = 8, .ids = shopStart, .firstStep = giveGoldForShop});
  const std::vector<Step> lesson = {
      {.id = giveGoldForShop,
       .gift = Gift::Goods,
       .resumeAt = shopStart.resume,
       .transitions = {{immediately, openShop}}},
      {.id = openShop,
       .control = "MenuView/Shop",
       .isDark = true,
       .text = "go_shop",
       .isTextAtTop = true,
       .transitions = {{"Shop", buyItem}, {inDungeon, shopStart.waitInRun}}},
      {.id = buyItem,
       .gift = Gift::Promotion,
       .control = "Market/Cards/Good/Buy",
       .isDark = true,
       .text = "shop_info",
       .isTextAtTop = true,
       .transitions = {{pressed, confirmPurchase}, {inHall, openShop}, {inDungeon, shopStart.waitInRun}}},
      {.id = confirmPurchase,
       .control = "ConfirmBuyWindow/Content/Buttons/Buy",
       .isDark = true,
       .transitions = {{"ConfirmBuyWindow closed", restockShop}}},
      {.id = restockShop,
       .gift = Gift::RestockGold,
       .resumeAt = resumeRestocking,
       .control = "Supply/Buttons/Refresh",
       .isDark = true,
       .text = "shop_refrash",
       .isTextAtTop = true,
       .transitions = {{pressed, endShop}}},
      {.id = endShop,
       .kind = Kind::Summary,
       .resumeAt = sharpeningStart.resume,
       .countsForAllHeroes = true,
       .text = "shop_summary",
       .transitions = {{inDungeon, sharpeningStart.waitInRun}}},
  };

  // If the last session ended before the shop was restocked, these lead back to `restockShop`.
  Step resume = ReadOfflineReport(resumeRestocking, reopenShop);
  resume.resumeAt = resumeRestocking;
  const std::vector<Step> wayBack = {
      resume,
      {.id = reopenShop,
       .control = "MenuView/Shop",
       .isDark = true,
       .text = "go_shop",
       .isTextAtTop = true,
       .transitions = {{"Shop", restockShop}, {inDungeon, shopStart.waitInRun}}},
  };
  return Join({start, lesson, wayBack});
}

// Sharpen the weapon.
std::vector<Step> Sharpening() {
  const std::vector<Step> start = StartAtLevel({
      .level = 10,
      .ids = sharpeningStart,
      .firstStep = openGearToSharpen,
      .ownScreen = LevelStart::OwnScreen{.window = "Equipment",
                                         .wait = waitInEquipment,
                                         .firstStep = chooseGearToSharpen,
                                         .firstStepInEquipment = chooseGearToSharpen},
  });
  const std::vector<Step> lesson = {
      {.id = openGearToSharpen,
       .control = equipmentTab,
       .isDark = true,
       .text = "sharp_go_inventory",
       .isTextAtTop = true,
       .transitions = {{"Equipment", chooseGearToSharpen}, {inDungeon, sharpeningStart.waitInRun}}},
      {.id = chooseGearToSharpen,
       .control = weapon,
       .isDark = true,
       .text = "sharp_select_slot",
       .transitions = {{"SlotInfo", openSharpening},
                       {inHall, openGearToSharpen},
                       {inDungeon, sharpeningStart.waitInRun}}},
      {.id = openSharpening,
       .control = "SlotInfoView/Content/Sharp",
       .isDark = true,
       .transitions = {{pressed, sharpenGear}}},
      {.id = sharpenGear,
       .gift = Gift::Sharpening,
       .control = "ItemSharpeningView/Content/Sharped/Sharp",
       .isDark = true,
       .transitions = {{pressed, endSharpening}}},
      {.id = endSharpening,
       .kind = Kind::Summary,
       .resumeAt = recyclingStart.resume,
       .countsForAllHeroes = true,
       .text = "item_sharpening_summary",
       .transitions = {{inDungeon, rateAfterSharpening}}},
      {.id = rateAfterSharpening,
       .gift = Gift::AskForRating,
       .transitions = {{RatingClosed, recyclingStart.waitInRun}}},
  };
  return Join({start, lesson});
}

// Recycle spare gear into materials.
std::vector<Step> Recycling() {
  const std::vector<Step> start = StartAtLevel({
      .level = 15,
      .ids = recyclingStart,
      .firstStep = openInventoryToRecycle,
      .ownScreen = LevelStart::OwnScreen{.window = "Inventory",
                                         .wait = waitInInventory,
                                         .firstStep = chooseItemToRecycle,
                                         .firstStepInEquipment = openInventoryToRecycle},
  });
  const std::vector<Step> lesson = {
      {.id = openInventoryToRecycle,
       .control = inventoryTab,
       .isDark = true,
       .text = "recycle_go_inventory",
       .isTextAtTop = true,
       .transitions = {{"Inventory", chooseItemToRecycle}, {inDungeon, recyclingStart.waitInRun}}},
      {.id = chooseItemToRecycle,
       .gift = Gift::PlainGloves,
       .control = lastGear,
       .isDark = true,
       .transitions = {{"ItemInfo", recycleItem},
                       {inHall, openInventoryToRecycle},
                       {inDungeon, recyclingStart.waitInRun}}},
      {.id = recycleItem,
       .control = "InventoryItemInfoView/Content/Card/Buttons/Recycle",
       .isDark = true,
       .text = "recycle_press_button",
       .transitions = {{pressed, takeMaterials},
                       {inHall, openInventoryToRecycle},
                       {inDungeon, recyclingStart.waitInRun}}},
      // Wait until the player has seen what they got. They may also have answered no when asked to confirm. Then there
      // is no result, and leaving the screen ends the lesson without a summary.
      {.id = takeMaterials,
       .resumeAt = giveMaterialsInHall,
       .transitions = {{"CraftResult closed", endRecycling},
                       {inHall, giveMaterialsInHall},
                       {inDungeon, giveMaterialsInRun}}},
      {.id = endRecycling,
       .kind = Kind::Summary,
       .text = "item_recycling_summary",
       .transitions = {{inDungeon, giveMaterialsInRun}}},
  };
  return Join({start, lesson});
}

// Craft a legendary weapon. Follows the recycling lesson at any level, so there is nothing to wait for: the player gets
// the materials and goes to the hall.
std::vector<Step> Crafting() {
  const std::vector<Step> startInRun = {{.id = giveMaterialsInRun,
                                         .gift = Gift::Crafting,
                                         .resumeAt = resumeCrafting,
                                         .transitions = {{immediately, leaveRunToCraft}}}};
  auto [leaveRun, otherScreen, bossFight] = LeadToHall({.leaveRun = leaveRunToCraft,
                                                        .otherScreen = otherScreenBeforeCrafting,
                                                        .bossFight = bossFightBeforeCrafting,
                                                        .afterBossFight = leaveRunToCraft,
                                                        .firstStep = openCrafting});
  otherScreen.resumeAt = resumeCrafting;

  const std::vector<Step> startInHall = {{.id = giveMaterialsInHall,
                                          .gift = Gift::Crafting,
                                          .resumeAt = resumeCrafting,
                                          .transitions = {{immediately, resumeCrafting}}},
                                         ReadOfflineReport(resumeCrafting, openCrafting)};
  const std::vector<Step> lesson = {
      {.id = openCrafting,
       .control = "MenuView/Craft",
       .isDark = true,
       .text = "go_craft",
       .transitions = {{"Craft", chooseItemToCraft}, {inDungeon, leaveRunToCraft}}},
      {.id = chooseItemToCraft,
       .control = legendaryWeapon,
       .isDark = true,
       .text = "select_craft_item",
       .isTextAtTop = true,
       .transitions = {{pressed, craftItem}}},
      {.id = craftItem,
       .gift = Gift::Crafting,
       .control = "CraftView/Content/Chosen/Craft",
       .isDark = true,
       .text = "press_craft_buttin",
       .isTextAtTop = true,
       .transitions = {{pressed, takeCraftedItem}}},
      // As after recycling, the player may have answered no. Then there is no summary either.
      {.id = takeCraftedItem,
       .resumeAt = mazeStart.resume,
       .countsForAllHeroes = true,
       .transitions = {{"CraftResult closed", endCrafting},
                       {inHall, mazeStart.waitInHall},
                       {inDungeon, mazeStart.waitInRun}}},
      {.id = endCrafting,
       .kind = Kind::Summary,
       .text = "craft_summary",
       .transitions = {{inDungeon, rateAfterCrafting}}},
      {.id = rateAfterCrafting, .gift = Gift::AskForRating, .transitions = {{RatingClosed, mazeStart.waitInRun}}},
  };
  return Join({startInRun, {leaveRun, otherScreen, bossFight}, startInHall, lesson});
}

// Fight a boss of the maze. It doesn't matter whether the hero wins: the player knows the way now, and the next lesson
// helps with a gem.
std::vector<Step> Maze() {
  const std::vector<Step> start = StartAtLevel({.level = 25, .ids = mazeStart, .firstStep = openMaze});
  const std::vector<Step> lesson = {
      {.id = openMaze,
       .control = "MenuView/Maze",
       .isDark = true,
       .transitions = {{"Maze", startMazeFight}, {inDungeon, mazeStart.waitInRun}}},
      {.id = startMazeFight,
       .control = "MazeInterface/Content/Information/Buttons/Fight",
       .isDark = true,
       .text = "maze_go_battle",
       .isTextAtTop = true,
       .transitions = {{inDungeon, fightMazeBoss}}},
      {.id = fightMazeBoss,
       .transitions = {{"BossDefeated", takeMazeReward}, {"DefeatedInterface", takeMazeReward}, {inHall, giveGem}}},
      // From the result, the player can start another fight. In that one, the hero can die.
      {.id = takeMazeReward, .canDie = true, .transitions = {{"Maze", giveGem}, {inHall, giveGem}}},
  };
  return Join({start, lesson});
}

// Unlock a socket of the weapon, then put a gem into it.
std::vector<Step> Socketing() {
  const std::vector<Step> lesson = {
      {.id = giveGem, .gift = Gift::GemAndSocket, .transitions = {{immediately, openGearToUnlock}}},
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
                       {"SlotInfo", chooseSocket, HasOpenSocket},
                       {"SlotInfo", unlockSocket}}},
      {.id = unlockSocket,
       .control = firstSocket,
       .isDark = true,
       .text = "equipment_gem_unlock_slot",
       .transitions = {{pressed, confirmUnlocking}}},
      {.id = confirmUnlocking,
       .control = "MessageWindowView/Content/Buttons/Confirm",
       .isDark = true,
       .text = "equipment_gem_unlock_slot_confirm",
       .transitions = {{pressed, chooseSocket}}},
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
       .transitions = {{pressed, endSocketing}}},
      {.id = endSocketing,
       .kind = Kind::Summary,
       .resumeAt = towerStart.resume,
       .countsForAllHeroes = true,
       .text = "socceting_summary",
       .transitions = {{inDungeon, towerStart.waitInRun}}},
  };

  // If the last session ended after the socket was unlocked, these lead back to `chooseSocket`.
  const std::vector<Step> wayBack = {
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
  return Join({lesson, wayBack});
}

// Clear a floor of the tower. As in the maze, it doesn't matter whether the hero wins.
std::vector<Step> Tower() {
  const std::vector<Step> start = StartAtLevel({.level = 30, .ids = towerStart, .firstStep = openTower});
  const std::vector<Step> lesson = {
      {.id = openTower,
       .control = "MenuView/Tower",
       .isDark = true,
       .text = "tower",
       .transitions = {{"Tower", startTowerFight}, {inDungeon, towerStart.waitInRun}}},
      {.id = startTowerFight,
       .control = "TowerInterface/Content/Buttons/Start",
       .isDark = true,
       .text = "tower_battle",
       .isTextAtTop = true,
       .transitions = {{inDungeon, fightTowerBoss}}},
      {.id = fightTowerBoss,
       .transitions = {{"BossDefeated", takeTowerReward},
                       {"DefeatedInterface", takeTowerReward},
                       {inHall, rateAfterTower}}},
      {.id = takeTowerReward,
       .resumeAt = resumeAfterEnd,
       .countsForAllHeroes = true,
       .canDie = true,
       .transitions = {{"Tower", rateAfterTower}, {inHall, rateAfterTower}, {inDungeon, rateAfterTower}}},
      {.id = rateAfterTower,
       .gift = Gift::AskForRating,
       .resumeAt = resumeAfterEnd,
       .countsForAllHeroes = true,
       .transitions = {{RatingClosed, tutorialEnded}}},
  };
  return Join({start, lesson});
}

}  // namespace

std::vector<Step> HallLessons() {
  return Join({Quests(), Shop(), Sharpening(), Recycling(), Crafting(), Maze(), Socketing(), Tower()});
}

}  // namespace tutorial
