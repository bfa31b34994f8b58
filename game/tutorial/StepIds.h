#pragma once
#include "game/tutorial/Step.h"

// All steps of the tutorial, in the order in which players get to them, with their numbers and names. Saves and
// analytics contain both, so neither may change, even if a name is misspelt or a number out of order.
namespace tutorial::ids {

// Every session starts here.
constexpr StepId loading{0, "LoadingState"};

// Popups that interrupt the player while they wait for the next lesson. They have no place in the order of the steps,
// so their numbers are negative.
constexpr StepId closeLevelUp{-1, "AwaitingClosingLevelupWindow"};
constexpr StepId closeSpecialOffer{-2, "AwaitingClosingSpecialOfferWindow"};
constexpr StepId closeOfflineReport{-3, "AwaitingClosingOfflineProgressWindow"};

constexpr StepId greet{100, "CharacterCreation.GreetingsState"};

// From level 2: learn a skill
constexpr StepId resumeLearning{199, "Loading.AwaitingLevel2"};
constexpr StepId waitForLevel2{200, "SkillUnlocking.AwaitingLevel2"};
constexpr StepId openSkillsToLearn{210, "SkillUnlocking.PressEquipmentButtonForUnlock"};
constexpr StepId chooseTabToLearn{220, "SkillUnlocking.SelectSkillTab"};
constexpr StepId viewOtherSkill{221, "SkillUnlocking.CloseSkillInfo"};
constexpr StepId learnSkill{230, "SkillUnlocking.PressUnlockButton"};
constexpr StepId learnSkillInInfo{231, "SkillUnlocking.PressUnlockButtonOrCloseSkillInfo"};

// Equip the skill
constexpr StepId resumeEquippingSkill{239, "Loading.PressEquipmentButtonForSkillEquip"};
constexpr StepId openSkillsToEquip{240, "SkillUnlocking.PressEquipmentButtonForEquip"};
constexpr StepId chooseSkill{250, "SkillUnlocking.PressSkillCardButton"};
constexpr StepId equipSkill{260, "SkillUnlocking.PressEquipButton"};
constexpr StepId chooseSkillSlot{270, "SkillUnlocking.EquipSkill"};
constexpr StepId endLearning{275, "SkillUnlocking.Summary"};

// From level 3: fight the first boss
constexpr StepId resumeBeforeBoss{299, "Loading.AwaitingLevel3"};
constexpr StepId waitForLevel3{300, "FitstBossFight.AwaitingLevel3"};
constexpr StepId visitGear{301, "FitstBossFight.AwaitingReturnIngame"};
constexpr StepId goToBoss{310, "FitstBossFight.PressBossFightButton"};
constexpr StepId fightBoss{320, "FitstBossFight.DefeatTheBoss"};
constexpr StepId takeLoot{330, "FitstBossFight.ClaimBossReward"};
constexpr StepId returnToDungeon{340, "FitstBossFight.AwaitExitToIngameDungion"};

// Equip a piece of the loot
constexpr StepId resumeEquippingGear{399, "Loading.PressEquipmentButtonForItemEquip"};
constexpr StepId openGearToEquip{400, "ItemEquiping.PressEquipButtonForItemEquip"};
constexpr StepId fightAnotherBoss{401, "ItemEquiping.AwaitingReturnIngameOrDuingeons"};
constexpr StepId chooseGearSlot{410, "ItemEquiping.SelectItemSlot"};
constexpr StepId equipGear{420, "ItemEquiping.SloInfoPressEquipButton"};
constexpr StepId closeGearChoice{430, "ItemSelling.AwaitingReturnEquipment"};

// Sell another piece
constexpr StepId resumeSelling{429, "Loading.ItemSelling"};
constexpr StepId openGearToSell{431, "ItemSelling.PressEquipButtonForItemSelling"};
constexpr StepId openInventoryToSell{440, "ItemSelling.PressInventoryFooterButton"};
constexpr StepId chooseItemToSell{450, "ItemSelling.SelectItem"};
constexpr StepId sellItem{460, "ItemEquiping.ItemInfoPressSellButton"};
constexpr StepId endSelling{465, "ItemEquiping.Summary"};

// From level 5: upgrade a skill
constexpr StepId giveGoldToUpgrade{505, "SkillUpgrading.AddResourcesOrSkip"};
constexpr StepId resumeUpgrading{499, "Loading.SkillUpgrading"};
constexpr StepId waitForLevel5{500, "SkillUpgrading.AwaitingLevel5Ingame"};
constexpr StepId waitForLevel5Elsewhere{503, "SkillUpgrading.AwaitingReturnToIngameOrSkills"};
constexpr StepId bossFightBeforeUpgrading{504, "SkillUpgrading.AwaitingReturnIngameOrDuingeons"};
constexpr StepId openGearToUpgrade{510, "SkillUpgrading.PressEquipButtonForSkillUpgrade"};
constexpr StepId openSkillsToUpgrade{511, "SkillUpgrading.AwaitingReturnIngameOrSkills"};
constexpr StepId upgradeSkill{520, "SkillUpgrading.SelectSkillCardOrPressUpgrade"};
constexpr StepId chooseTabToUpgrade{521, "SkillUpgrading.SelectSkillTab"};
constexpr StepId upgradeSkillInInfo{530, "SkillUpgrading.PressUpgradeButtonOrCloseSkillInfo"};
constexpr StepId endUpgrading{535, "SkillUpgrading.Summary"};

// From level 6: use an object in the dungeon
constexpr StepId resumeBeforeObject{599, "Loading.AwaitingLevel7ReturnIngame"};
constexpr StepId waitForLevel6{601, "InteractiveItem.AwaitingLevel6"};
constexpr StepId waitForLevel6Elsewhere{600, "InteractiveItem.AwaitingLevel6ReturnIngame"};
constexpr StepId waitForObject{602, "InteractiveItem.AwaitingInteractivesSpawn"};
constexpr StepId useObject{610, "InteractiveItem.PressOnInteractiveItem"};

// Six of the lessons that follow have the same steps before them: see `LessonStart`.
struct StartIds {
  StepId resume;
  StepId waitInHall;
  StepId waitInRun;
  StepId waitElsewhere;
  StepId leaveRun;
  StepId leaveOtherScreen;
  StepId bossFight;
  StepId waitOnScreen{};  // only of lessons on gear
};

// From level 7: the quests
constexpr StartIds questsStart{
    .resume = {697, "Achievments.AwaitOfflineResult"},
    .waitInHall = {700, "Achievments.AwaitingLevel7"},
    .waitInRun = {703, "Achievments.AwaitingLevel7Ingame"},
    .waitElsewhere = {701, "Achievments.AwaitingLevel7IngameOrMenu"},
    .leaveRun = {710, "Achievments.PressIngameMenuButton"},
    .leaveOtherScreen = {711, "Achievments.AwaitingRetutnIngameOrMenu"},
    .bossFight = {702, "Achievments.AwaitingReturnIngameOrDuingeons"},
};
constexpr StepId openQuests{720, "Achievments.PressAchievementsButton"};
constexpr StepId claimQuestReward{730, "Achievments.ClaimAchievmentReward"};
constexpr StepId endQuests{735, "Achievments.Summary"};

// From level 8: the shop
constexpr StartIds shopStart{
    .resume = {795, "Shop.AwaitOfflineResult"},
    .waitInHall = {800, "Shop.AwaitingLevel8"},
    .waitInRun = {811, "Shop.AwaitingLevel8Ingame"},
    .waitElsewhere = {801, "Shop.AwaitingLevel8IngameOrMenu"},
    .leaveRun = {810, "Shop.PressIngameMenuButton"},
    .leaveOtherScreen = {812, "Shop.AwaitingRetutnIngameOrMenu"},
    .bossFight = {803, "Shop.AwaitingReturnIngameOrDuingeons"},
};
constexpr StepId prepareShop{819, "Shop.AddGoldWithoutOfflineResult"};
constexpr StepId openShop{820, "Shop.PressShopButton"};
constexpr StepId buyItem{830, "Shop.SelectShopItemCard"};
constexpr StepId confirmPurchase{831, "Shop.ClosePopup"};
constexpr StepId resumeRestocking{796, "Shop.AwaitOfflineRefrashResult"};
constexpr StepId reopenShop{821, "Shop.PressShopButtonForRefresh"};
constexpr StepId restockShop{840, "Shop.PressRefreshButton"};
constexpr StepId endShop{845, "Shop.Summary"};

// From level 10: sharpening
constexpr StartIds sharpeningStart{
    .resume = {896, "ItemSharpening.AwaitOfflineResult"},
    .waitInHall = {903, "ItemSharpening.AwaitingLevel10Menu"},
    .waitInRun = {904, "ItemSharpening.AwaitingLevel10Ingame"},
    .waitElsewhere = {901, "ItemSharpening.AwaitingLevel10IngameOrMenu"},
    .leaveRun = {910, "ItemSharpening.PressIngameMenuButton"},
    .leaveOtherScreen = {911, "ItemSharpening.AwaitingRetutnIngameOrMenu"},
    .bossFight = {902, "ItemSharpening.AwaitingReturnIngameOrDuingeons"},
    .waitOnScreen = {900, "ItemSharpening.AwaitingLevel10"},
};
constexpr StepId openGearToSharpen{912, "ItemSharpening.PressEquipmentFooterButton"};
constexpr StepId chooseGearToSharpen{920, "ItemSharpening.SelectItemSlot"};
constexpr StepId openSharpening{930, "ItemSharpening.SlotInfoPressSharpButton"};
constexpr StepId sharpenGear{940, "ItemSharpening.PressSharpButton"};
constexpr StepId endSharpening{945, "ItemSharpening.Summary"};
constexpr StepId rateAfterSharpening{946, "ItemSharpening.Rateus"};

// From level 15: recycling
constexpr StartIds recyclingStart{
    .resume = {996, "ItemRecycling.AwaitOfflineResult"},
    .waitInHall = {1001, "ItemRecycling.AwaitingLevel15Menu"},
    .waitInRun = {1002, "ItemRecycling.AwaitingLevel15Ingame"},
    .waitElsewhere = {1003, "ItemRecycling.AwaitingLevel15IngameOrMenu"},
    .leaveRun = {1010, "ItemRecycling.PressIngameEquipmentButtonForRecycling"},
    .leaveOtherScreen = {1011, "ItemRecycling.AwaitingRetutnIngameOrMenu"},
    .bossFight = {1004, "ItemRecycling.AwaitingReturnIngameOrDuingeons"},
    .waitOnScreen = {1000, "ItemRecycling.AwaitingLevel15"},
};
constexpr StepId openInventoryToRecycle{1012, "ItemRecycling.PressInventoryFooterButton"};
constexpr StepId chooseItemToRecycle{1020, "ItemRecycling.SelectItem"};
constexpr StepId recycleItem{1030, "ItemRecycling.PressRecycleButton"};
constexpr StepId takeMaterials{1040, "ItemRecycling.ClaimRecycleResult"};
constexpr StepId endRecycling{1035, "ItemRecycling.Summary"};

// After recycling: crafting
constexpr StepId craftingInHall{1098, "Craft.AddResources"};
constexpr StepId craftingInRun{1097, "Craft.AddResourcesAndGoIngame"};
constexpr StartIds craftingStart{
    .leaveRun = {1110, "Craft.PressIngameEquipmentButtonForRecycling"},
    .leaveOtherScreen = {1101, "Craft.AwaitingRetutnIngameOrMenu"},
    .bossFight = {1111, "Craft.AwaitingReturnIngameOrDuingeons"},
};
constexpr StepId resumeCrafting{1096, "Craft.AwaitOfflineResult"};
constexpr StepId openCrafting{1100, "Craft.MainMenuPressCraftButton"};
constexpr StepId chooseItemToCraft{1120, "Craft.SelectItemCard"};
constexpr StepId craftItem{1130, "Craft.PressCraftButton"};
constexpr StepId takeCraftedItem{1140, "Craft.ClaimCraftResult"};
constexpr StepId endCrafting{1145, "Craft.Summary"};
constexpr StepId rateAfterCrafting{1146, "Craft.Rateus"};

// From level 25: the maze
constexpr StartIds mazeStart{
    .resume = {1196, "Maze.AwaitOfflineResult"},
    .waitInHall = {1200, "Maze.AwaitingLevel25"},
    .waitInRun = {1202, "Maze.AwaitingLevel25Ingame"},
    .waitElsewhere = {1203, "Maze.AwaitingLevel25IngameOrMenu"},
    .leaveRun = {1210, "Maze.PressIngameMenuButtonForMaze"},
    .leaveOtherScreen = {1211, "Maze.AwaitingRetutnIngameOrMenu"},
    .bossFight = {1204, "Maze.AwaitingReturnIngameOrDuingeons"},
};
constexpr StepId openMaze{1212, "Maze.MainMenuPressMazeButton"};
constexpr StepId startMazeFight{1220, "Maze.ThreeTwoOneFight"};
constexpr StepId confirmMazeFight{1221, "Maze.ConfirmFight"};
constexpr StepId fightMazeBoss{1230, "Maze.DefeatTheBoss"};
constexpr StepId takeMazeReward{1240, "Maze.ClaimBossReward"};

// After the maze: unlock a socket, and put a gem into it
constexpr StepId resumeAfterMaze{1294, "Socceting.AwaitOfflineResultAfterMaze"};
constexpr StepId giveGem{1308, "Socceting.AddResource"};
constexpr StepId resumeUnlocking{1296, "Socceting.AwaitOfflineResult"};
constexpr StepId openGearToUnlock{1310, "Socceting.PressEquipmentFooterButtonForUnlocking"};
constexpr StepId chooseWeaponToUnlock{1320, "Socceting.SelectItemSlotForUnlocking"};
constexpr StepId unlockSocket{1330, "Socceting.SelectLockedGemSoccet"};
constexpr StepId confirmUnlocking{1340, "Socceting.ConfirmSocceting"};
constexpr StepId chooseSocket{1350, "Socceting.SelectUnlockedGemSoccet"};
constexpr StepId chooseGem{1360, "Socceting.SelectGem"};
constexpr StepId endSocketing{1365, "Socceting.Summary"};
constexpr StepId resumeWithOpenSocket{1295, "Socceting.AwaitOfflineSalectinResult"};
constexpr StepId openGearWithOpenSocket{1311, "Socceting.PressEquipmentFooterButtonForSelecting"};
constexpr StepId chooseWeaponWithOpenSocket{1321, "Socceting.SelectItemSlotForSelecting"};

// From level 30: the tower
constexpr StartIds towerStart{
    .resume = {1396, "Tower.AwaitOfflineResult"},
    .waitInHall = {1400, "Tower.AwaitingLevel30"},
    .waitInRun = {1402, "Tower.AwaitingLevel30Ingame"},
    .waitElsewhere = {1403, "Tower.AwaitingLevel30IngameOrMenu"},
    .leaveRun = {1410, "Tower.PressIngameMenuButtonForTower"},
    .leaveOtherScreen = {1411, "Tower.AwaitingRetutnIngameOrMenu"},
    .bossFight = {1404, "Tower.AwaitingReturnIngameOrDuingeons"},
};
constexpr StepId openTower{1412, "Tower.MainMenuPressTowerButton"};
constexpr StepId startTowerFight{1420, "Tower.ThreeTwoOneFight"};
constexpr StepId confirmTowerFight{1421, "Tower.ConfirmFight"};
constexpr StepId fightTowerBoss{1430, "Tower.DefeatTheBoss"};
constexpr StepId takeTowerReward{1440, "Tower.ClaimBossReward"};
constexpr StepId rateAfterTower{1446, "Tower.Rateus"};

// After the last lesson
constexpr StepId resumeAfterEnd{9998, "AwaitingOfflineResult"};
constexpr StepId tutorialEnded{9999, "TutorialEnded"};

}  // namespace tutorial::ids
