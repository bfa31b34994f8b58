#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"

// The lessons from level 7. Most of them have the same course:
// 1. `StartAtLevel` waits until the hero has reached a certain level, and then leads the player to the hall. It gets
//    an id and a name for each of its steps; `CommonSteps.h` says what they do.
// 2. The steps of the lesson itself follow, beginning with `firstStep`.
// 3. A summary sends the hero back into battle. It leads to the next lesson, which then waits for its own level.
//
// Each row is a step of the tutorial. It shows the player what to do: a hand points at `control`, and the moth says
// `text`. When something happens, the step looks it up in its lists. For example:
//
//   .transitions = {{"Shop", buyItem},            // the window "Shop" opens: go on with the step `buyItem`
//                   {inDungeon, waitForShop}}     // the player has gone to the dungeon: go on with `waitForShop`
//   .ignores = {"ConfirmBuyWindow"}               // this window may open as well, but changes nothing
//
// If the program exits, the next session continues with the step `resumeAt`.
namespace tutorial {

namespace {

using namespace app::actions;
using namespace events;
using enum Condition;
using enum Side;

constexpr const char* weapon = "Slots/Weapon";
constexpr const char* firstSocket = "SlotInfoView/Content/Sockets/Socket0";

// The steps in the order in which players get to them, and the names under which saves and analytics know them. Those
// must stay, although some are misspelt or misleading. Names that are needed only once are in the rows themselves.

// From level 7: the quests
constexpr const char* resumeQuests = "Achievments.AwaitOfflineResult";
constexpr const char* waitForQuests = "Achievments.AwaitingLevel7Ingame";
constexpr const char* openQuests = "Achievments.PressAchievementsButton";
constexpr const char* claimQuestReward = "Achievments.ClaimAchievmentReward";
constexpr const char* endQuests = "Achievments.Summary";

// From level 8: the shop
constexpr const char* resumeShop = "Shop.AwaitOfflineResult";
constexpr const char* waitForShop = "Shop.AwaitingLevel8Ingame";
constexpr const char* giveGoldForShop = "Shop.AddGoldWithoutOfflineResult";
constexpr const char* openShop = "Shop.PressShopButton";
constexpr const char* buyItem = "Shop.SelectShopItemCard";
constexpr const char* confirmPurchase = "Shop.ClosePopup";
constexpr const char* resumeRestocking = "Shop.AwaitOfflineRefrashResult";
constexpr const char* reopenShop = "Shop.PressShopButtonForRefresh";
constexpr const char* restockShop = "Shop.PressRefreshButton";
constexpr const char* endShop = "Shop.Summary";

// From level 10: sharpening
constexpr const char* resumeSharpening = "ItemSharpening.AwaitOfflineResult";
constexpr const char* waitForSharpening = "ItemSharpening.AwaitingLevel10Ingame";
constexpr const char* openGearToSharpen = "ItemSharpening.PressEquipmentFooterButton";
constexpr const char* chooseGearToSharpen = "ItemSharpening.SelectItemSlot";
constexpr const char* openSharpening = "ItemSharpening.SlotInfoPressSharpButton";
constexpr const char* sharpenGear = "ItemSharpening.PressSharpButton";
constexpr const char* endSharpening = "ItemSharpening.Summary";
constexpr const char* rateAfterSharpening = "ItemSharpening.Rateus";

// From level 15: recycling
constexpr const char* resumeRecycling = "ItemRecycling.AwaitOfflineResult";
constexpr const char* waitForRecycling = "ItemRecycling.AwaitingLevel15Ingame";
constexpr const char* openInventoryToRecycle = "ItemRecycling.PressInventoryFooterButton";
constexpr const char* chooseItemToRecycle = "ItemRecycling.SelectItem";
constexpr const char* recycleItem = "ItemRecycling.PressRecycleButton";
constexpr const char* takeMaterials = "ItemRecycling.ClaimRecycleResult";
constexpr const char* endRecycling = "ItemRecycling.Summary";

// After recycling: crafting
constexpr const char* giveMaterialsInHall = "Craft.AddResources";
constexpr const char* giveMaterialsInRun = "Craft.AddResourcesAndGoIngame";
constexpr const char* resumeCrafting = "Craft.AwaitOfflineResult";
constexpr const char* leaveRunToCraft = "Craft.PressIngameEquipmentButtonForRecycling";
constexpr const char* openCrafting = "Craft.MainMenuPressCraftButton";
constexpr const char* chooseItemToCraft = "Craft.SelectItemCard";
constexpr const char* craftItem = "Craft.PressCraftButton";
constexpr const char* takeCraftedItem = "Craft.ClaimCraftResult";
constexpr const char* endCrafting = "Craft.Summary";
constexpr const char* rateAfterCrafting = "Craft.Rateus";

// From level 25: the maze
constexpr const char* resumeMaze = "Maze.AwaitOfflineResult";
constexpr const char* waitForMazeInHall = "Maze.AwaitingLevel25";
constexpr const char* waitForMaze = "Maze.AwaitingLevel25Ingame";
constexpr const char* openMaze = "Maze.MainMenuPressMazeButton";
constexpr const char* startMazeFight = "Maze.ThreeTwoOneFight";
constexpr const char* fightMazeBoss = "Maze.DefeatTheBoss";
constexpr const char* takeMazeReward = "Maze.ClaimBossReward";

// After the maze: sockets and gems
constexpr const char* giveGem = "Socceting.AddResource";
constexpr const char* resumeUnlocking = "Socceting.AwaitOfflineResult";
constexpr const char* openGearToUnlock = "Socceting.PressEquipmentFooterButtonForUnlocking";
constexpr const char* chooseWeaponToUnlock = "Socceting.SelectItemSlotForUnlocking";
constexpr const char* unlockSocket = "Socceting.SelectLockedGemSoccet";
constexpr const char* confirmUnlocking = "Socceting.ConfirmSocceting";
constexpr const char* resumeWithOpenSocket = "Socceting.AwaitOfflineSalectinResult";
constexpr const char* openGearWithOpenSocket = "Socceting.PressEquipmentFooterButtonForSelecting";
constexpr const char* chooseWeaponWithOpenSocket = "Socceting.SelectItemSlotForSelecting";
constexpr const char* chooseSocket = "Socceting.SelectUnlockedGemSoccet";
constexpr const char* chooseGem = "Socceting.SelectGem";
constexpr const char* endSocketing = "Socceting.Summary";

// From level 30: the tower
constexpr const char* resumeTower = "Tower.AwaitOfflineResult";
constexpr const char* waitForTower = "Tower.AwaitingLevel30Ingame";
constexpr const char* openTower = "Tower.MainMenuPressTowerButton";
constexpr const char* startTowerFight = "Tower.ThreeTwoOneFight";
constexpr const char* fightTowerBoss = "Tower.DefeatTheBoss";
constexpr const char* takeTowerReward = "Tower.ClaimBossReward";
constexpr const char* rateAfterTower = "Tower.Rateus";

// From level 7: the hall, and its list of quests.
std::vector<Step> Achievements() {
  const std::vector<Step> start = StartAtLevel({
      .level = 7,
      .resume = {.id = 697, .name = resumeQuests},
      .waitInHall = {.id = 700, .name = "Achievments.AwaitingLevel7"},
      .waitInRun = {.id = 703, .name = waitForQuests},
      .waitElsewhere = {.id = 701, .name = "Achievments.AwaitingLevel7IngameOrMenu"},
      .wayToHall = {.leaveRun = {.id = 710,
                                 .name = "Achievments.PressIngameMenuButton",
                                 .control = exitButton,
                                 .text = "lobby_description"},
                    .wrongScreen = {.id = 711, .name = "Achievments.AwaitingRetutnIngameOrMenu"},
                    .bossFight = {.id = 702, .name = "Achievments.AwaitingReturnIngameOrDuingeons"}},
      .firstStep = openQuests,
  });
  const std::vector<Step> lesson = {
      {.id = 720,
       .name = openQuests,
       .control = "PlayerInterface/Quests",
       .isDark = true,
       .text = "go_to_quest",
       .transitions = {{"Achievements", claimQuestReward}, {inDungeon, waitForQuests}}},
      // The quests may just have been renewed, leaving nothing to claim. Then the player can only close the window.
      {.id = 730,
       .name = claimQuestReward,
       .control = "Things/Row/Claim",
       .isDark = true,
       .text = "get_reward_from_quest",
       .transitions = {{pressed, endQuests}, {"Achievements closed", endQuests}}},
      {.id = 735,
       .name = endQuests,
       .kind = Kind::Summary,
       .resumeAt = resumeShop,
       .countsForAllHeroes = true,
       .text = "achievments_summary",
       .transitions = {{inDungeon, waitForShop}}},
  };
  return Join({start, lesson});
}

// From level 8: the shop. The player buys an item, then restocks the shop.
std::vector<Step> Shop() {
  const std::vector<Step> start = StartAtLevel({
      .level = 8,
      .resume = {.id = 795, .name = resumeShop},
      .waitInHall = {.id = 800, .name = "Shop.AwaitingLevel8"},
      .waitInRun = {.id = 811, .name = waitForShop},
      .waitElsewhere = {.id = 801, .name = "Shop.AwaitingLevel8IngameOrMenu"},
      .wayToHall = {.leaveRun = {.id = 810, .name = "Shop.PressIngameMenuButton", .control = exitButton},
                    .wrongScreen = {.id = 812, .name = "Shop.AwaitingRetutnIngameOrMenu"},
                    .bossFight = {.id = 803, .name = "Shop.AwaitingReturnIngameOrDuingeons"}},
      .firstStep = giveGoldForShop,
  });
  const std::vector<Step> lesson = {
      {.id = 819,
       .name = giveGoldForShop,
       .gift = Gift::Goods,
       .resumeAt = resumeShop,
       .transitions = {{immediately, openShop}}},
      {.id = 820,
       .name = openShop,
       .control = "MenuView/Shop",
       .isDark = true,
       .text = "go_shop",
       .side = Top,
       .transitions = {{"Shop", buyItem}, {inDungeon, waitForShop}}},
      {.id = 830,
       .name = buyItem,
       .gift = Gift::Promotion,
       .control = "Market/Cards/Good/Buy",
       .isDark = true,
       .text = "shop_info",
       .side = Top,
       .transitions = {{pressed, confirmPurchase}, {inHall, openShop}, {inDungeon, waitForShop}},
       .ignores = {"ConfirmBuyWindow"}},
      {.id = 831,
       .name = confirmPurchase,
       .control = "ConfirmBuyWindow/Content/Buttons/Buy",
       .isDark = true,
       .transitions = {{"ConfirmBuyWindow closed", restockShop}}},

      // A session that ended before the shop was restocked resumes with the next two steps.
      WaitForOfflineReport({.id = 796, .name = resumeRestocking, .resumeAt = resumeRestocking}, reopenShop),
      {.id = 821,
       .name = reopenShop,
       .control = "MenuView/Shop",
       .isDark = true,
       .text = "go_shop",
       .side = Top,
       .transitions = {{"Shop", restockShop}, {inDungeon, waitForShop}}},
      {.id = 840,
       .name = restockShop,
       .gift = Gift::RestockGold,
       .resumeAt = resumeRestocking,
       .control = "Supply/Buttons/Refresh",
       .isDark = true,
       .text = "shop_refrash",
       .side = Top,
       .transitions = {{pressed, endShop}}},
      {.id = 845,
       .name = endShop,
       .kind = Kind::Summary,
       .resumeAt = resumeSharpening,
       .countsForAllHeroes = true,
       .text = "shop_summary",
       .transitions = {{inDungeon, waitForSharpening}}},
  };
  return Join({start, lesson});
}

// From level 10: sharpen equipped gear.
std::vector<Step> ItemSharpening() {
  const std::vector<Step> start = StartAtLevel({
      .level = 10,
      .resume = {.id = 896, .name = resumeSharpening},
      .waitInHall = {.id = 903, .name = "ItemSharpening.AwaitingLevel10Menu"},
      .waitInRun = {.id = 904, .name = waitForSharpening},
      .waitElsewhere = {.id = 901, .name = "ItemSharpening.AwaitingLevel10IngameOrMenu"},
      .wayToHall = {.leaveRun = {.id = 910,
                                 .name = "ItemSharpening.PressIngameMenuButton",
                                 .control = inventoryButton,
                                 .transitions = {{"Equipment", chooseGearToSharpen}}},
                    .wrongScreen = {.id = 911, .name = "ItemSharpening.AwaitingRetutnIngameOrMenu"},
                    .bossFight = {.id = 902, .name = "ItemSharpening.AwaitingReturnIngameOrDuingeons"}},
      .firstStep = openGearToSharpen,
      .ownScreen = LevelStart::OwnScreen{.window = "Equipment",
                                         .wait = {.id = 900, .name = "ItemSharpening.AwaitingLevel10"},
                                         .firstStep = chooseGearToSharpen},
  });
  const std::vector<Step> lesson = {
      {.id = 912,
       .name = openGearToSharpen,
       .control = equipmentTab,
       .isDark = true,
       .text = "sharp_go_inventory",
       .side = Top,
       .transitions = {{"Equipment", chooseGearToSharpen}, {inDungeon, waitForSharpening}},
       .ignores = {inHall}},
      {.id = 920,
       .name = chooseGearToSharpen,
       .control = weapon,
       .isDark = true,
       .text = "sharp_select_slot",
       .transitions = {{"SlotInfo", openSharpening}, {inHall, openGearToSharpen}, {inDungeon, waitForSharpening}}},
      {.id = 930,
       .name = openSharpening,
       .control = "SlotInfoView/Content/Sharp",
       .isDark = true,
       .transitions = {{pressed, sharpenGear}},
       .ignores = {"ItemSharpeningView"}},
      {.id = 940,
       .name = sharpenGear,
       .gift = Gift::Sharpening,
       .control = "ItemSharpeningView/Content/Sharped/Sharp",
       .isDark = true,
       .transitions = {{pressed, endSharpening}}},
      {.id = 945,
       .name = endSharpening,
       .kind = Kind::Summary,
       .resumeAt = resumeRecycling,
       .countsForAllHeroes = true,
       .text = "item_sharpening_summary",
       .transitions = {{inDungeon, rateAfterSharpening}}},
      AskForRating({.id = 946, .name = rateAfterSharpening}, waitForRecycling),
  };
  return Join({start, lesson});
}

// From level 15: recycle spare gear into materials.
std::vector<Step> ItemRecycling() {
  const std::vector<Step> start = StartAtLevel({
      .level = 15,
      .resume = {.id = 996, .name = resumeRecycling},
      .waitInHall = {.id = 1001, .name = "ItemRecycling.AwaitingLevel15Menu"},
      .waitInRun = {.id = 1002, .name = waitForRecycling},
      .waitElsewhere = {.id = 1003, .name = "ItemRecycling.AwaitingLevel15IngameOrMenu"},
      .wayToHall = {.leaveRun = {.id = 1010,
                                 .name = "ItemRecycling.PressIngameEquipmentButtonForRecycling",
                                 .control = inventoryButton,
                                 .transitions = {{"Equipment", openInventoryToRecycle}}},
                    .wrongScreen = {.id = 1011, .name = "ItemRecycling.AwaitingRetutnIngameOrMenu"},
                    .bossFight = {.id = 1004, .name = "ItemRecycling.AwaitingReturnIngameOrDuingeons"}},
      .firstStep = openInventoryToRecycle,
      .ownScreen = LevelStart::OwnScreen{.window = "Inventory",
                                         .wait = {.id = 1000, .name = "ItemRecycling.AwaitingLevel15"},
                                         .firstStep = chooseItemToRecycle},
  });
  const std::vector<Step> lesson = {
      {.id = 1012,
       .name = openInventoryToRecycle,
       .control = inventoryTab,
       .isDark = true,
       .text = "recycle_go_inventory",
       .side = Top,
       .transitions = {{"Inventory", chooseItemToRecycle}, {inDungeon, waitForRecycling}}},
      {.id = 1020,
       .name = chooseItemToRecycle,
       .gift = Gift::PlainGloves,
       .control = lastGear,
       .isDark = true,
       .transitions = {{"ItemInfo", recycleItem}, {inHall, openInventoryToRecycle}, {inDungeon, waitForRecycling}}},
      {.id = 1030,
       .name = recycleItem,
       .control = "InventoryItemInfoView/Content/Card/Buttons/Recycle",
       .isDark = true,
       .text = "recycle_press_button",
       .transitions = {{pressed, takeMaterials}, {inHall, openInventoryToRecycle}, {inDungeon, waitForRecycling}},
       .ignores = {"CraftResult"}},
      // Wait until the player has seen what they got. They may also have answered no when asked to confirm. Then there
      // is no result, and leaving the screen ends the lesson without a summary.
      {.id = 1040,
       .name = takeMaterials,
       .resumeAt = giveMaterialsInHall,
       .transitions = {{"CraftResult closed", endRecycling},
                       {inHall, giveMaterialsInHall},
                       {inDungeon, giveMaterialsInRun}}},
      {.id = 1035,
       .name = endRecycling,
       .kind = Kind::Summary,
       .text = "item_recycling_summary",
       .transitions = {{inDungeon, giveMaterialsInRun}}},
  };
  return Join({start, lesson});
}

// Craft a legendary weapon from materials. Follows the recycling lesson at any level, so it has no level to wait for.
std::vector<Step> Craft() {
  const std::vector<Step> startInHall = {
      {.id = 1098,
       .name = giveMaterialsInHall,
       .gift = Gift::Crafting,
       .resumeAt = resumeCrafting,
       .transitions = {{immediately, resumeCrafting}}},
      WaitForOfflineReport({.id = 1096, .name = resumeCrafting}, openCrafting),
  };
  const std::vector<Step> startInRun = {
      {.id = 1097,
       .name = giveMaterialsInRun,
       .gift = Gift::Crafting,
       .resumeAt = resumeCrafting,
       .transitions = {{immediately, leaveRunToCraft}}},
  };
  const WayToHall way = {
      .leaveRun = {.id = 1110, .name = leaveRunToCraft, .control = exitButton},
      .wrongScreen = {.id = 1101, .name = "Craft.AwaitingRetutnIngameOrMenu", .resumeAt = resumeCrafting},
      .bossFight = {.id = 1111, .name = "Craft.AwaitingReturnIngameOrDuingeons"}};
  const std::vector<Step> lesson = {
      {.id = 1100,
       .name = openCrafting,
       .control = "MenuView/Craft",
       .isDark = true,
       .text = "go_craft",
       .transitions = {{"Craft", chooseItemToCraft}, {inDungeon, leaveRunToCraft}}},
      {.id = 1120,
       .name = chooseItemToCraft,
       .control = legendaryWeapon,
       .isDark = true,
       .text = "select_craft_item",
       .side = Top,
       .transitions = {{pressed, craftItem}}},
      {.id = 1130,
       .name = craftItem,
       .gift = Gift::Crafting,
       .control = "CraftView/Content/Chosen/Craft",
       .isDark = true,
       .text = "press_craft_buttin",
       .side = Top,
       .transitions = {{pressed, takeCraftedItem}},
       .ignores = {"CraftResult"}},
      {.id = 1140,
       .name = takeCraftedItem,
       .resumeAt = resumeMaze,
       .countsForAllHeroes = true,
       .transitions = {{"CraftResult closed", endCrafting}, {inHall, waitForMazeInHall}, {inDungeon, waitForMaze}}},
      {.id = 1145,
       .name = endCrafting,
       .kind = Kind::Summary,
       .text = "craft_summary",
       .transitions = {{inDungeon, rateAfterCrafting}}},
      AskForRating({.id = 1146, .name = rateAfterCrafting}, waitForMaze),
  };
  return Join({startInHall, startInRun, LeadToHall(way, openCrafting, leaveRunToCraft), lesson});
}

// From level 25: the bosses of the maze.
std::vector<Step> Maze() {
  const std::vector<Step> start = StartAtLevel({
      .level = 25,
      .resume = {.id = 1196, .name = resumeMaze},
      .waitInHall = {.id = 1200, .name = waitForMazeInHall},
      .waitInRun = {.id = 1202, .name = waitForMaze},
      .waitElsewhere = {.id = 1203, .name = "Maze.AwaitingLevel25IngameOrMenu"},
      .wayToHall = {.leaveRun = {.id = 1210, .name = "Maze.PressIngameMenuButtonForMaze", .control = exitButton},
                    .wrongScreen = {.id = 1211, .name = "Maze.AwaitingRetutnIngameOrMenu"},
                    .bossFight = {.id = 1204, .name = "Maze.AwaitingReturnIngameOrDuingeons"}},
      .firstStep = openMaze,
  });
  const std::vector<Step> lesson = {
      {.id = 1212,
       .name = openMaze,
       .control = "MenuView/Maze",
       .isDark = true,
       .transitions = {{"Maze", startMazeFight}, {inDungeon, waitForMaze}}},
      {.id = 1220,
       .name = startMazeFight,
       .control = "MazeInterface/Content/Information/Buttons/Fight",
       .isDark = true,
       .text = "maze_go_battle",
       .side = Top,
       .transitions = {{inDungeon, fightMazeBoss}}},
      // Losing or leaving also ends this step: the player knows the way now, and the next lesson helps with a gem. The
      // hero can't die in the first fight, only in those that follow.
      {.id = 1230,
       .name = fightMazeBoss,
       .transitions = {{"BossDefeated", takeMazeReward}, {"DefeatedInterface", takeMazeReward}, {inHall, giveGem}},
       .ignores = {inDungeon}},
      {.id = 1240, .name = takeMazeReward, .canDie = true, .transitions = {{"Maze", giveGem}, {inHall, giveGem}}},
  };
  return Join({start, lesson});
}

// Unlock a socket of the weapon, then put a gem into it:
//
//   equipment > weapon > unlock the socket > choose the socket > choose a gem
//
// If the session ends after the socket was unlocked, the next one goes through the equipment once more, with steps of
// its own:
//
//   equipment > weapon > choose the socket > choose a gem
std::vector<Step> Socketing() {
  return {
      {.id = 1308, .name = giveGem, .gift = Gift::GemAndSocket, .transitions = {{immediately, openGearToUnlock}}},
      WaitForOfflineReport({.id = 1296, .name = resumeUnlocking}, openGearToUnlock),
      {.id = 1310,
       .name = openGearToUnlock,
       .resumeAt = resumeUnlocking,
       .control = equipmentTab,
       .isDark = true,
       .text = "equipment_gem_go_equipment",
       .side = Top,
       .transitions = {{"Equipment", chooseWeaponToUnlock}},
       .ignores = {inHall}},
      {.id = 1320,
       .name = chooseWeaponToUnlock,
       .control = weapon,
       .isDark = true,
       .text = "equipment_gem_select_slot",
       .transitions = {{"SlotInfo", endSocketing, HasGemInSocket},
                       {"SlotInfo", chooseSocket, HasOpenSocket},
                       {"SlotInfo", unlockSocket}}},
      {.id = 1330,
       .name = unlockSocket,
       .control = firstSocket,
       .isDark = true,
       .text = "equipment_gem_unlock_slot",
       .transitions = {{pressed, confirmUnlocking}},
       .ignores = {"MessageWindowView"}},
      {.id = 1340,
       .name = confirmUnlocking,
       .control = "MessageWindowView/Content/Buttons/Confirm",
       .isDark = true,
       .text = "equipment_gem_unlock_slot_confirm",
       .transitions = {{pressed, chooseSocket}}},

      // The next three steps lead a new session to the socket that is already unlocked.
      WaitForOfflineReport({.id = 1295, .name = resumeWithOpenSocket}, openGearWithOpenSocket),
      {.id = 1311,
       .name = openGearWithOpenSocket,
       .control = equipmentTab,
       .isDark = true,
       .text = "equipment_gem_go_equipment",
       .side = Top,
       .transitions = {{"Equipment", chooseWeaponWithOpenSocket}},
       .ignores = {inHall}},
      {.id = 1321,
       .name = chooseWeaponWithOpenSocket,
       .control = weapon,
       .isDark = true,
       .text = "equipment_gem_select_slot",
       .transitions = {{"SlotInfo", chooseSocket}}},

      // Both ways lead here.
      {.id = 1350,
       .name = chooseSocket,
       .resumeAt = resumeWithOpenSocket,
       .control = firstSocket,
       .isDark = true,
       .text = "equipment_gem_slot_select",
       .transitions = {{"GemsSelection", chooseGem}}},
      {.id = 1360,
       .name = chooseGem,
       .control = "GemsSelectionView/Content/List/View/Things/Gem",
       .isDark = true,
       .text = "equipment_gem_select_gem",
       .transitions = {{pressed, endSocketing}}},
      {.id = 1365,
       .name = endSocketing,
       .kind = Kind::Summary,
       .resumeAt = resumeTower,
       .countsForAllHeroes = true,
       .text = "socceting_summary",
       .transitions = {{inDungeon, waitForTower}}},
  };
}

// From level 30: the tower.
std::vector<Step> Tower() {
  const std::vector<Step> start = StartAtLevel({
      .level = 30,
      .resume = {.id = 1396, .name = resumeTower},
      .waitInHall = {.id = 1400, .name = "Tower.AwaitingLevel30"},
      .waitInRun = {.id = 1402, .name = waitForTower},
      .waitElsewhere = {.id = 1403, .name = "Tower.AwaitingLevel30IngameOrMenu"},
      .wayToHall = {.leaveRun = {.id = 1410, .name = "Tower.PressIngameMenuButtonForTower", .control = exitButton},
                    .wrongScreen = {.id = 1411, .name = "Tower.AwaitingRetutnIngameOrMenu"},
                    .bossFight = {.id = 1404, .name = "Tower.AwaitingReturnIngameOrDuingeons"}},
      .firstStep = openTower,
  });
  const std::vector<Step> lesson = {
      {.id = 1412,
       .name = openTower,
       .control = "MenuView/Tower",
       .isDark = true,
       .text = "tower",
       .transitions = {{"Tower", startTowerFight}, {inDungeon, waitForTower}}},
      {.id = 1420,
       .name = startTowerFight,
       .control = "TowerInterface/Content/Buttons/Start",
       .isDark = true,
       .text = "tower_battle",
       .side = Top,
       .transitions = {{inDungeon, fightTowerBoss}}},
      // Winning, losing and leaving all end this step.
      {.id = 1430,
       .name = fightTowerBoss,
       .transitions = {{"BossDefeated", takeTowerReward},
                       {"DefeatedInterface", takeTowerReward},
                       {inHall, rateAfterTower}},
       .ignores = {inDungeon}},
      {.id = 1440,
       .name = takeTowerReward,
       .resumeAt = "AwaitingOfflineResult",
       .countsForAllHeroes = true,
       .canDie = true,
       .transitions = {{"Tower", rateAfterTower}, {inHall, rateAfterTower}, {inDungeon, rateAfterTower}}},
      AskForRating(
          {.id = 1446, .name = rateAfterTower, .resumeAt = "AwaitingOfflineResult", .countsForAllHeroes = true},
          "TutorialEnded"),
  };
  return Join({start, lesson});
}

}  // namespace

std::vector<Step> HallLessons() {
  return Join({Achievements(), Shop(), ItemSharpening(), ItemRecycling(), Craft(), Maze(), Socketing(), Tower()});
}

}  // namespace tutorial
