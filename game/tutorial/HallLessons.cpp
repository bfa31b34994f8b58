#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"

// The lessons from level 7. Each teaches something new in the hall, so most start by leading the player there: see
// `StartAtLevel`.
//
// Each row is a step of the tutorial. It shows the player what to do: a hand points at `control`, and the moth says
// `text`. Whatever happens next is listed under `transitions`, with the step to which it leads, or under `ignores` if
// it changes nothing. `Lessons.h` explains an example.
//
// Some names are misspelt, and some ids are out of order. They must stay, because saves contain them.
namespace tutorial {

namespace {

using namespace app::actions;
using namespace events;
using enum Condition;
using enum Side;

constexpr const char* weapon = "Slots/Weapon";
constexpr const char* firstSocket = "SlotInfoView/Content/Sockets/Socket0";

// From level 7: the hall, and its list of quests.
std::vector<Step> Achievements() {
  const std::vector<Step> start = StartAtLevel({
      .level = 7,
      .waitInHall = {.id = 700, .name = "Achievments.AwaitingLevel7"},
      .waitInRun = {.id = 703,
                    .name = "Achievments.AwaitingLevel7Ingame",
                    .resumeAt = "Achievments.AwaitOfflineResult",
                    .countsForAllHeroes = true},
      .waitElsewhere = {.id = 701, .name = "Achievments.AwaitingLevel7IngameOrMenu"},
      .bossFight = {.id = 702, .name = "Achievments.AwaitingReturnIngameOrDuingeons"},
      .leaveRun =
          {.id = 710, .name = "Achievments.PressIngameMenuButton", .control = exitButton, .text = "lobby_description"},
      .returnFromElsewhere = {.id = 711, .name = "Achievments.AwaitingRetutnIngameOrMenu"},
      .firstInHall = "Achievments.PressAchievementsButton",
  });
  const std::vector<Step> lesson = {
      WaitForOfflineReport({.id = 697, .name = "Achievments.AwaitOfflineResult"}, "Achievments.AwaitingLevel7"),
      {.id = 720,
       .name = "Achievments.PressAchievementsButton",
       .control = "PlayerInterface/Quests",
       .isDark = true,
       .text = "go_to_quest",
       .transitions = {{"Achievements", "Achievments.ClaimAchievmentReward"},
                       {"Ingame", "Achievments.AwaitingLevel7Ingame"}}},
      // The quests may just have been renewed, leaving nothing to claim. Then the player can only close the window.
      {.id = 730,
       .name = "Achievments.ClaimAchievmentReward",
       .control = "Things/Row/Claim",
       .isDark = true,
       .text = "get_reward_from_quest",
       .transitions = {{pressed, "Achievments.Summary"}, {"Achievements closed", "Achievments.Summary"}}},
      {.id = 735,
       .name = "Achievments.Summary",
       .kind = Kind::Summary,
       .resumeAt = "Shop.AwaitOfflineResult",
       .countsForAllHeroes = true,
       .text = "achievments_summary",
       .transitions = {{"Ingame", "Shop.AwaitingLevel8Ingame"}}},
  };
  return Join({start, lesson});
}

// From level 8: the shop. The player buys an item, then restocks the shop.
std::vector<Step> Shop() {
  const std::vector<Step> start = StartAtLevel({
      .level = 8,
      .waitInHall = {.id = 800, .name = "Shop.AwaitingLevel8"},
      .waitInRun = {.id = 811,
                    .name = "Shop.AwaitingLevel8Ingame",
                    .resumeAt = "Shop.AwaitOfflineResult",
                    .countsForAllHeroes = true},
      .waitElsewhere = {.id = 801, .name = "Shop.AwaitingLevel8IngameOrMenu"},
      .bossFight = {.id = 803, .name = "Shop.AwaitingReturnIngameOrDuingeons"},
      .leaveRun = {.id = 810, .name = "Shop.PressIngameMenuButton", .control = exitButton},
      .returnFromElsewhere = {.id = 812, .name = "Shop.AwaitingRetutnIngameOrMenu"},
      .firstInHall = "Shop.AddGoldWithoutOfflineResult",
  });
  const std::vector<Step> lesson = {
      WaitForOfflineReport({.id = 795, .name = "Shop.AwaitOfflineResult"}, "Shop.AwaitingLevel8"),
      {.id = 819,
       .name = "Shop.AddGoldWithoutOfflineResult",
       .gift = Gift::Goods,
       .resumeAt = "Shop.AwaitOfflineResult",
       .transitions = {{immediately, "Shop.PressShopButton"}}},
      {.id = 820,
       .name = "Shop.PressShopButton",
       .control = "MenuView/Shop",
       .isDark = true,
       .text = "go_shop",
       .side = Top,
       .transitions = {{"Shop", "Shop.SelectShopItemCard"}, {"Ingame", "Shop.AwaitingLevel8Ingame"}}},
      {.id = 830,
       .name = "Shop.SelectShopItemCard",
       .gift = Gift::Promotion,
       .control = "Market/Cards/Good/Buy",
       .isDark = true,
       .text = "shop_info",
       .side = Top,
       .transitions = {{pressed, "Shop.ClosePopup"},
                       {"MainMenu", "Shop.PressShopButton"},
                       {"Ingame", "Shop.AwaitingLevel8Ingame"}},
       .ignores = {"ConfirmBuyWindow"}},
      {.id = 831,
       .name = "Shop.ClosePopup",
       .control = "ConfirmBuyWindow/Content/Buttons/Buy",
       .isDark = true,
       .transitions = {{"ConfirmBuyWindow closed", "Shop.PressRefreshButton"}}},

      // A session that ended before the shop was restocked resumes with the next two steps.
      WaitForOfflineReport(
          {.id = 796, .name = "Shop.AwaitOfflineRefrashResult", .resumeAt = "Shop.AwaitOfflineRefrashResult"},
          "Shop.PressShopButtonForRefresh"),
      {.id = 821,
       .name = "Shop.PressShopButtonForRefresh",
       .control = "MenuView/Shop",
       .isDark = true,
       .text = "go_shop",
       .side = Top,
       .transitions = {{"Shop", "Shop.PressRefreshButton"}, {"Ingame", "Shop.AwaitingLevel8Ingame"}}},
      {.id = 840,
       .name = "Shop.PressRefreshButton",
       .gift = Gift::RestockGold,
       .resumeAt = "Shop.AwaitOfflineRefrashResult",
       .control = "Supply/Buttons/Refresh",
       .isDark = true,
       .text = "shop_refrash",
       .side = Top,
       .transitions = {{pressed, "Shop.Summary"}}},
      {.id = 845,
       .name = "Shop.Summary",
       .kind = Kind::Summary,
       .resumeAt = "ItemSharpening.AwaitOfflineResult",
       .countsForAllHeroes = true,
       .text = "shop_summary",
       .transitions = {{"Ingame", "ItemSharpening.AwaitingLevel10Ingame"}}},
  };
  return Join({start, lesson});
}

// From level 10: sharpen equipped gear.
std::vector<Step> ItemSharpening() {
  const std::vector<Step> start = StartAtLevel({
      .level = 10,
      .waitInHall = {.id = 903, .name = "ItemSharpening.AwaitingLevel10Menu"},
      .waitInRun = {.id = 904,
                    .name = "ItemSharpening.AwaitingLevel10Ingame",
                    .resumeAt = "ItemSharpening.AwaitOfflineResult",
                    .countsForAllHeroes = true},
      .waitElsewhere = {.id = 901, .name = "ItemSharpening.AwaitingLevel10IngameOrMenu"},
      .bossFight = {.id = 902, .name = "ItemSharpening.AwaitingReturnIngameOrDuingeons"},
      .leaveRun = {.id = 910,
                   .name = "ItemSharpening.PressIngameMenuButton",
                   .control = inventoryButton,
                   .transitions = {{"Equipment", "ItemSharpening.SelectItemSlot"}}},
      .returnFromElsewhere = {.id = 911, .name = "ItemSharpening.AwaitingRetutnIngameOrMenu"},
      .firstInHall = "ItemSharpening.PressEquipmentFooterButton",
      .ownScreen = LevelStart::OwnScreen{.window = "Equipment",
                                         .wait = {.id = 900, .name = "ItemSharpening.AwaitingLevel10"},
                                         .first = "ItemSharpening.SelectItemSlot"},
  });
  const std::vector<Step> lesson = {
      WaitForOfflineReport({.id = 896, .name = "ItemSharpening.AwaitOfflineResult"},
                           "ItemSharpening.AwaitingLevel10Menu"),
      {.id = 912,
       .name = "ItemSharpening.PressEquipmentFooterButton",
       .control = equipmentTab,
       .isDark = true,
       .text = "sharp_go_inventory",
       .side = Top,
       .transitions = {{"Equipment", "ItemSharpening.SelectItemSlot"},
                       {"Ingame", "ItemSharpening.AwaitingLevel10Ingame"}},
       .ignores = {"MainMenu"}},
      {.id = 920,
       .name = "ItemSharpening.SelectItemSlot",
       .control = weapon,
       .isDark = true,
       .text = "sharp_select_slot",
       .transitions = {{"SlotInfo", "ItemSharpening.SlotInfoPressSharpButton"},
                       {"MainMenu", "ItemSharpening.PressEquipmentFooterButton"},
                       {"Ingame", "ItemSharpening.AwaitingLevel10Ingame"}}},
      {.id = 930,
       .name = "ItemSharpening.SlotInfoPressSharpButton",
       .control = "SlotInfoView/Content/Sharp",
       .isDark = true,
       .transitions = {{pressed, "ItemSharpening.PressSharpButton"}},
       .ignores = {"ItemSharpeningView"}},
      {.id = 940,
       .name = "ItemSharpening.PressSharpButton",
       .gift = Gift::Sharpening,
       .control = "ItemSharpeningView/Content/Sharped/Sharp",
       .isDark = true,
       .transitions = {{pressed, "ItemSharpening.Summary"}}},
      {.id = 945,
       .name = "ItemSharpening.Summary",
       .kind = Kind::Summary,
       .resumeAt = "ItemRecycling.AwaitOfflineResult",
       .countsForAllHeroes = true,
       .text = "item_sharpening_summary",
       .transitions = {{"Ingame", "ItemSharpening.Rateus"}}},
      AskForRating({.id = 946, .name = "ItemSharpening.Rateus"}, "ItemRecycling.AwaitingLevel15Ingame"),
  };
  return Join({start, lesson});
}

// From level 15: recycle spare gear into materials.
std::vector<Step> ItemRecycling() {
  const std::vector<Step> start = StartAtLevel({
      .level = 15,
      .waitInHall = {.id = 1001, .name = "ItemRecycling.AwaitingLevel15Menu"},
      .waitInRun = {.id = 1002,
                    .name = "ItemRecycling.AwaitingLevel15Ingame",
                    .resumeAt = "ItemRecycling.AwaitOfflineResult",
                    .countsForAllHeroes = true},
      .waitElsewhere = {.id = 1003, .name = "ItemRecycling.AwaitingLevel15IngameOrMenu"},
      .bossFight = {.id = 1004, .name = "ItemRecycling.AwaitingReturnIngameOrDuingeons"},
      .leaveRun = {.id = 1010,
                   .name = "ItemRecycling.PressIngameEquipmentButtonForRecycling",
                   .control = inventoryButton,
                   .transitions = {{"Equipment", "ItemRecycling.PressInventoryFooterButton"}}},
      .returnFromElsewhere = {.id = 1011, .name = "ItemRecycling.AwaitingRetutnIngameOrMenu"},
      .firstInHall = "ItemRecycling.PressInventoryFooterButton",
      .ownScreen = LevelStart::OwnScreen{.window = "Inventory",
                                         .wait = {.id = 1000, .name = "ItemRecycling.AwaitingLevel15"},
                                         .first = "ItemRecycling.SelectItem"},
  });
  const std::vector<Step> lesson = {
      WaitForOfflineReport({.id = 996, .name = "ItemRecycling.AwaitOfflineResult"},
                           "ItemRecycling.AwaitingLevel15Menu"),
      {.id = 1012,
       .name = "ItemRecycling.PressInventoryFooterButton",
       .control = inventoryTab,
       .isDark = true,
       .text = "recycle_go_inventory",
       .side = Top,
       .transitions = {{"Inventory", "ItemRecycling.SelectItem"}, {"Ingame", "ItemRecycling.AwaitingLevel15Ingame"}}},
      {.id = 1020,
       .name = "ItemRecycling.SelectItem",
       .gift = Gift::PlainGloves,
       .control = lastGear,
       .isDark = true,
       .transitions = {{"ItemInfo", "ItemRecycling.PressRecycleButton"},
                       {"MainMenu", "ItemRecycling.PressInventoryFooterButton"},
                       {"Ingame", "ItemRecycling.AwaitingLevel15Ingame"}}},
      {.id = 1030,
       .name = "ItemRecycling.PressRecycleButton",
       .control = "InventoryItemInfoView/Content/Card/Buttons/Recycle",
       .isDark = true,
       .text = "recycle_press_button",
       .transitions = {{pressed, "ItemRecycling.ClaimRecycleResult"},
                       {"MainMenu", "ItemRecycling.PressInventoryFooterButton"},
                       {"Ingame", "ItemRecycling.AwaitingLevel15Ingame"}},
       .ignores = {"CraftResult"}},
      // The player may have answered no when asked to confirm, so leaving the screen also ends this step.
      {.id = 1040,
       .name = "ItemRecycling.ClaimRecycleResult",
       .resumeAt = "Craft.AddResources",
       .transitions = {{"CraftResult closed", "ItemRecycling.Summary"},
                       {"MainMenu", "Craft.AddResources"},
                       {"Ingame", "Craft.AddResourcesAndGoIngame"}}},
      {.id = 1035,
       .name = "ItemRecycling.Summary",
       .kind = Kind::Summary,
       .text = "item_recycling_summary",
       .transitions = {{"Ingame", "Craft.AddResourcesAndGoIngame"}}},
  };
  return Join({start, lesson});
}

// Craft a legendary weapon from materials. Follows the recycling lesson at any level.
std::vector<Step> Craft() {
  return {
      // For a player in the hall
      {.id = 1098,
       .name = "Craft.AddResources",
       .gift = Gift::Crafting,
       .resumeAt = "Craft.AwaitOfflineResult",
       .transitions = {{immediately, "Craft.AwaitOfflineResult"}}},
      WaitForOfflineReport({.id = 1096, .name = "Craft.AwaitOfflineResult"}, "Craft.MainMenuPressCraftButton"),

      // For a player in a run, who has to leave it first
      {.id = 1097,
       .name = "Craft.AddResourcesAndGoIngame",
       .gift = Gift::Crafting,
       .resumeAt = "Craft.AwaitOfflineResult",
       .transitions = {{immediately, "Craft.PressIngameEquipmentButtonForRecycling"}}},
      {.id = 1110,
       .name = "Craft.PressIngameEquipmentButtonForRecycling",
       .control = exitButton,
       .transitions = {{"MainMenu", "Craft.MainMenuPressCraftButton"},
                       {PortalUsed, "Craft.AwaitingReturnIngameOrDuingeons"},
                       {otherWindow, "Craft.AwaitingRetutnIngameOrMenu"}},
       .ignores = {"Ingame", BagPressed}},
      WaitForBossFight({.id = 1111, .name = "Craft.AwaitingReturnIngameOrDuingeons"},
                       "Craft.PressIngameEquipmentButtonForRecycling"),
      {.id = 1101,
       .name = "Craft.AwaitingRetutnIngameOrMenu",
       .resumeAt = "Craft.AwaitOfflineResult",
       .transitions = {{"MainMenu", "Craft.MainMenuPressCraftButton"},
                       {"Ingame", "Craft.PressIngameEquipmentButtonForRecycling"}},
       .ignores = {otherWindow}},

      {.id = 1100,
       .name = "Craft.MainMenuPressCraftButton",
       .control = "MenuView/Craft",
       .isDark = true,
       .text = "go_craft",
       .transitions = {{"Craft", "Craft.SelectItemCard"}, {"Ingame", "Craft.PressIngameEquipmentButtonForRecycling"}}},
      {.id = 1120,
       .name = "Craft.SelectItemCard",
       .control = legendaryWeapon,
       .isDark = true,
       .text = "select_craft_item",
       .side = Top,
       .transitions = {{pressed, "Craft.PressCraftButton"}}},
      {.id = 1130,
       .name = "Craft.PressCraftButton",
       .gift = Gift::Crafting,
       .control = "CraftView/Content/Chosen/Craft",
       .isDark = true,
       .text = "press_craft_buttin",
       .side = Top,
       .transitions = {{pressed, "Craft.ClaimCraftResult"}},
       .ignores = {"CraftResult"}},
      {.id = 1140,
       .name = "Craft.ClaimCraftResult",
       .resumeAt = "Maze.AwaitOfflineResult",
       .countsForAllHeroes = true,
       .transitions = {{"CraftResult closed", "Craft.Summary"},
                       {"MainMenu", "Maze.AwaitingLevel25"},
                       {"Ingame", "Maze.AwaitingLevel25Ingame"}}},
      {.id = 1145,
       .name = "Craft.Summary",
       .kind = Kind::Summary,
       .text = "craft_summary",
       .transitions = {{"Ingame", "Craft.Rateus"}}},
      AskForRating({.id = 1146, .name = "Craft.Rateus"}, "Maze.AwaitingLevel25Ingame"),
  };
}

// From level 25: the bosses of the maze.
std::vector<Step> Maze() {
  const std::vector<Step> start = StartAtLevel({
      .level = 25,
      .waitInHall = {.id = 1200, .name = "Maze.AwaitingLevel25"},
      .waitInRun = {.id = 1202,
                    .name = "Maze.AwaitingLevel25Ingame",
                    .resumeAt = "Maze.AwaitOfflineResult",
                    .countsForAllHeroes = true},
      .waitElsewhere = {.id = 1203, .name = "Maze.AwaitingLevel25IngameOrMenu"},
      .bossFight = {.id = 1204, .name = "Maze.AwaitingReturnIngameOrDuingeons"},
      .leaveRun = {.id = 1210, .name = "Maze.PressIngameMenuButtonForMaze", .control = exitButton},
      .returnFromElsewhere = {.id = 1211, .name = "Maze.AwaitingRetutnIngameOrMenu"},
      .firstInHall = "Maze.MainMenuPressMazeButton",
  });
  const std::vector<Step> lesson = {
      WaitForOfflineReport({.id = 1196, .name = "Maze.AwaitOfflineResult"}, "Maze.AwaitingLevel25"),
      {.id = 1212,
       .name = "Maze.MainMenuPressMazeButton",
       .control = "MenuView/Maze",
       .isDark = true,
       .transitions = {{"Maze", "Maze.ThreeTwoOneFight"}, {"Ingame", "Maze.AwaitingLevel25Ingame"}}},
      {.id = 1220,
       .name = "Maze.ThreeTwoOneFight",
       .control = "MazeInterface/Content/Information/Buttons/Fight",
       .isDark = true,
       .text = "maze_go_battle",
       .side = Top,
       .transitions = {{"Ingame", "Maze.DefeatTheBoss"}}},
      // Losing or leaving also ends this step: the player knows the way now, and the next lesson helps with a gem. The
      // hero can't die in the first fight, only in those that follow.
      {.id = 1230,
       .name = "Maze.DefeatTheBoss",
       .transitions = {{"BossDefeated", "Maze.ClaimBossReward"},
                       {"DefeatedInterface", "Maze.ClaimBossReward"},
                       {"MainMenu", "Socceting.AddResource"}},
       .ignores = {"Ingame"}},
      {.id = 1240,
       .name = "Maze.ClaimBossReward",
       .canDie = true,
       .transitions = {{"Maze", "Socceting.AddResource"}, {"MainMenu", "Socceting.AddResource"}}},
  };
  return Join({start, lesson});
}

// Unlock a socket of the weapon, then put a gem into it.
std::vector<Step> Socketing() {
  return {
      {.id = 1308,
       .name = "Socceting.AddResource",
       .gift = Gift::GemAndSocket,
       .transitions = {{immediately, "Socceting.PressEquipmentFooterButtonForUnlocking"}}},
      WaitForOfflineReport({.id = 1296, .name = "Socceting.AwaitOfflineResult"},
                           "Socceting.PressEquipmentFooterButtonForUnlocking"),
      {.id = 1310,
       .name = "Socceting.PressEquipmentFooterButtonForUnlocking",
       .resumeAt = "Socceting.AwaitOfflineResult",
       .control = equipmentTab,
       .isDark = true,
       .text = "equipment_gem_go_equipment",
       .side = Top,
       .transitions = {{"Equipment", "Socceting.SelectItemSlotForUnlocking"}},
       .ignores = {"MainMenu"}},
      {.id = 1320,
       .name = "Socceting.SelectItemSlotForUnlocking",
       .control = weapon,
       .isDark = true,
       .text = "equipment_gem_select_slot",
       .transitions = {{"SlotInfo", "Socceting.Summary", HasGemInSocket},
                       {"SlotInfo", "Socceting.SelectUnlockedGemSoccet", HasOpenSocket},
                       {"SlotInfo", "Socceting.SelectLockedGemSoccet"}}},
      {.id = 1330,
       .name = "Socceting.SelectLockedGemSoccet",
       .control = firstSocket,
       .isDark = true,
       .text = "equipment_gem_unlock_slot",
       .transitions = {{pressed, "Socceting.ConfirmSocceting"}},
       .ignores = {"MessageWindowView"}},
      {.id = 1340,
       .name = "Socceting.ConfirmSocceting",
       .control = "MessageWindowView/Content/Buttons/Confirm",
       .isDark = true,
       .text = "equipment_gem_unlock_slot_confirm",
       .transitions = {{pressed, "Socceting.SelectUnlockedGemSoccet"}}},

      // A session that ended after the socket was unlocked resumes with the next three steps.
      WaitForOfflineReport({.id = 1295, .name = "Socceting.AwaitOfflineSalectinResult"},
                           "Socceting.PressEquipmentFooterButtonForSelecting"),
      {.id = 1311,
       .name = "Socceting.PressEquipmentFooterButtonForSelecting",
       .control = equipmentTab,
       .isDark = true,
       .text = "equipment_gem_go_equipment",
       .side = Top,
       .transitions = {{"Equipment", "Socceting.SelectItemSlotForSelecting"}},
       .ignores = {"MainMenu"}},
      {.id = 1321,
       .name = "Socceting.SelectItemSlotForSelecting",
       .control = weapon,
       .isDark = true,
       .text = "equipment_gem_select_slot",
       .transitions = {{"SlotInfo", "Socceting.SelectUnlockedGemSoccet"}}},

      {.id = 1350,
       .name = "Socceting.SelectUnlockedGemSoccet",
       .resumeAt = "Socceting.AwaitOfflineSalectinResult",
       .control = firstSocket,
       .isDark = true,
       .text = "equipment_gem_slot_select",
       .transitions = {{"GemsSelection", "Socceting.SelectGem"}}},
      {.id = 1360,
       .name = "Socceting.SelectGem",
       .control = "GemsSelectionView/Content/List/View/Things/Gem",
       .isDark = true,
       .text = "equipment_gem_select_gem",
       .transitions = {{pressed, "Socceting.Summary"}}},
      {.id = 1365,
       .name = "Socceting.Summary",
       .kind = Kind::Summary,
       .resumeAt = "Tower.AwaitOfflineResult",
       .countsForAllHeroes = true,
       .text = "socceting_summary",
       .transitions = {{"Ingame", "Tower.AwaitingLevel30Ingame"}}},
  };
}

// From level 30: the tower.
std::vector<Step> Tower() {
  const std::vector<Step> start = StartAtLevel({
      .level = 30,
      .waitInHall = {.id = 1400, .name = "Tower.AwaitingLevel30"},
      .waitInRun = {.id = 1402,
                    .name = "Tower.AwaitingLevel30Ingame",
                    .resumeAt = "Tower.AwaitOfflineResult",
                    .countsForAllHeroes = true},
      .waitElsewhere = {.id = 1403, .name = "Tower.AwaitingLevel30IngameOrMenu"},
      .bossFight = {.id = 1404, .name = "Tower.AwaitingReturnIngameOrDuingeons"},
      .leaveRun = {.id = 1410, .name = "Tower.PressIngameMenuButtonForTower", .control = exitButton},
      .returnFromElsewhere = {.id = 1411, .name = "Tower.AwaitingRetutnIngameOrMenu"},
      .firstInHall = "Tower.MainMenuPressTowerButton",
  });
  const std::vector<Step> lesson = {
      WaitForOfflineReport({.id = 1396, .name = "Tower.AwaitOfflineResult"}, "Tower.AwaitingLevel30"),
      {.id = 1412,
       .name = "Tower.MainMenuPressTowerButton",
       .control = "MenuView/Tower",
       .isDark = true,
       .text = "tower",
       .transitions = {{"Tower", "Tower.ThreeTwoOneFight"}, {"Ingame", "Tower.AwaitingLevel30Ingame"}}},
      {.id = 1420,
       .name = "Tower.ThreeTwoOneFight",
       .control = "TowerInterface/Content/Buttons/Start",
       .isDark = true,
       .text = "tower_battle",
       .side = Top,
       .transitions = {{"Ingame", "Tower.DefeatTheBoss"}}},
      // Winning, losing and leaving all end this step.
      {.id = 1430,
       .name = "Tower.DefeatTheBoss",
       .transitions = {{"BossDefeated", "Tower.ClaimBossReward"},
                       {"DefeatedInterface", "Tower.ClaimBossReward"},
                       {"MainMenu", "Tower.Rateus"}},
       .ignores = {"Ingame"}},
      {.id = 1440,
       .name = "Tower.ClaimBossReward",
       .resumeAt = "AwaitingOfflineResult",
       .countsForAllHeroes = true,
       .canDie = true,
       .transitions = {{"Tower", "Tower.Rateus"}, {"MainMenu", "Tower.Rateus"}, {"Ingame", "Tower.Rateus"}}},
      AskForRating(
          {.id = 1446, .name = "Tower.Rateus", .resumeAt = "AwaitingOfflineResult", .countsForAllHeroes = true},
          "TutorialEnded"),
  };
  return Join({start, lesson});
}

}  // namespace

std::vector<Step> HallLessons() {
  return Join({Achievements(), Shop(), ItemSharpening(), ItemRecycling(), Craft(), Maze(), Socketing(), Tower()});
}

}  // namespace tutorial
