#pragma once
#include "game/tutorial/Step.h"

// All steps of the tutorial, in the order in which players get to them, with their numbers and names. Analytics
// contains both, so neither may change, even if a name is misspelt or a number out of order.
namespace tutorial::ids {

// Every session starts here. Then it goes on with the interrupted step.
constexpr StepId loading{0, "LoadingState"};
constexpr StepId interruptedStep{-1, "(interrupted)"};  // only in transitions; stands for the step before `loading`

constexpr StepId greet{100, "CharacterCreation.GreetingsState"};

// From level 2: learn a skill
constexpr StepId waitForLevel2{200, "SkillUnlocking.AwaitingLevel2"};
constexpr StepId openSkillsToLearn{210, "SkillUnlocking.PressEquipmentButtonForUnlock"};
constexpr StepId learnSkill{230, "SkillUnlocking.PressUnlockButton"};
constexpr StepId returnWithSkill{275, "SkillUnlocking.Summary"};

// From level 3: fight the first boss
constexpr StepId waitForLevel3{300, "FitstBossFight.AwaitingLevel3"};
constexpr StepId goToBoss{310, "FitstBossFight.PressBossFightButton"};
constexpr StepId fightBoss{320, "FitstBossFight.DefeatTheBoss"};
constexpr StepId takeLoot{330, "FitstBossFight.ClaimBossReward"};

// Find the loot
constexpr StepId openGear{400, "ItemEquiping.PressEquipButtonForItemEquip"};
constexpr StepId chooseGearSlot{410, "ItemEquiping.SelectItemSlot"};

// From level 5: upgrade a skill
constexpr StepId waitForLevel5{500, "SkillUpgrading.AwaitingLevel5Ingame"};
constexpr StepId openGearToUpgrade{510, "SkillUpgrading.PressEquipButtonForSkillUpgrade"};
constexpr StepId openSkillsToUpgrade{511, "SkillUpgrading.AwaitingReturnIngameOrSkills"};
constexpr StepId upgradeSkill{520, "SkillUpgrading.SelectSkillCardOrPressUpgrade"};

// From level 6: use an object in the dungeon
constexpr StepId waitForLevel6{601, "InteractiveItem.AwaitingLevel6"};
constexpr StepId useObject{610, "InteractiveItem.PressOnInteractiveItem"};

// The lessons that follow have the same steps before them: see `LessonInHall`.
struct StartIds {
  StepId wait;
  StepId leaveRun;
};

// From level 7: the quests
constexpr StartIds questsStart{.wait = {700, "Achievments.AwaitingLevel7"},
                               .leaveRun = {710, "Achievments.PressIngameMenuButton"}};
constexpr StepId openQuests{720, "Achievments.PressAchievementsButton"};
constexpr StepId claimQuestReward{730, "Achievments.ClaimAchievmentReward"};

// From level 8: the shop
constexpr StartIds shopStart{.wait = {800, "Shop.AwaitingLevel8"}, .leaveRun = {810, "Shop.PressIngameMenuButton"}};
constexpr StepId openShop{820, "Shop.PressShopButton"};
constexpr StepId buyItem{830, "Shop.SelectShopItemCard"};
constexpr StepId confirmPurchase{831, "Shop.ClosePopup"};

// From level 10: sharpening
constexpr StartIds sharpeningStart{.wait = {903, "ItemSharpening.AwaitingLevel10Menu"},
                                   .leaveRun = {910, "ItemSharpening.PressIngameMenuButton"}};
constexpr StepId openGearToSharpen{912, "ItemSharpening.PressEquipmentFooterButton"};
constexpr StepId chooseGearToSharpen{920, "ItemSharpening.SelectItemSlot"};
constexpr StepId openSharpening{930, "ItemSharpening.SlotInfoPressSharpButton"};
constexpr StepId sharpenGear{940, "ItemSharpening.PressSharpButton"};

// From level 15: recycling
constexpr StartIds recyclingStart{.wait = {1001, "ItemRecycling.AwaitingLevel15Menu"},
                                  .leaveRun = {1010, "ItemRecycling.PressIngameEquipmentButtonForRecycling"}};
constexpr StepId openInventoryToRecycle{1012, "ItemRecycling.PressInventoryFooterButton"};
constexpr StepId chooseItemToRecycle{1020, "ItemRecycling.SelectItem"};
constexpr StepId recycleItem{1030, "ItemRecycling.PressRecycleButton"};

// After recycling: crafting
constexpr StartIds craftingStart{.wait = {1098, "Craft.AddResources"},
                                 .leaveRun = {1110, "Craft.PressIngameEquipmentButtonForRecycling"}};
constexpr StepId openCrafting{1100, "Craft.MainMenuPressCraftButton"};
constexpr StepId chooseItemToCraft{1120, "Craft.SelectItemCard"};
constexpr StepId craftItem{1130, "Craft.PressCraftButton"};

// From level 25: the maze
constexpr StartIds mazeStart{.wait = {1200, "Maze.AwaitingLevel25"},
                             .leaveRun = {1210, "Maze.PressIngameMenuButtonForMaze"}};
constexpr StepId openMaze{1212, "Maze.MainMenuPressMazeButton"};
constexpr StepId startMazeFight{1220, "Maze.ThreeTwoOneFight"};
constexpr StepId fightMazeBoss{1230, "Maze.DefeatTheBoss"};
constexpr StepId takeMazeReward{1240, "Maze.ClaimBossReward"};

// After the maze: unlock a socket, and put a gem into it
constexpr StepId openGearToUnlock{1310, "Socceting.PressEquipmentFooterButtonForUnlocking"};
constexpr StepId chooseWeaponToUnlock{1320, "Socceting.SelectItemSlotForUnlocking"};
constexpr StepId unlockSocket{1330, "Socceting.SelectLockedGemSoccet"};
constexpr StepId confirmUnlocking{1340, "Socceting.ConfirmSocceting"};
constexpr StepId chooseSocket{1350, "Socceting.SelectUnlockedGemSoccet"};
constexpr StepId chooseGem{1360, "Socceting.SelectGem"};

// From level 30: the tower
constexpr StartIds towerStart{.wait = {1400, "Tower.AwaitingLevel30"},
                              .leaveRun = {1410, "Tower.PressIngameMenuButtonForTower"}};
constexpr StepId openTower{1412, "Tower.MainMenuPressTowerButton"};
constexpr StepId startTowerFight{1420, "Tower.ThreeTwoOneFight"};
constexpr StepId fightTowerBoss{1430, "Tower.DefeatTheBoss"};
constexpr StepId takeTowerReward{1440, "Tower.ClaimBossReward"};
constexpr StepId rateGame{1446, "Tower.Rateus"};

// After the last lesson
constexpr StepId tutorialEnded{9999, "TutorialEnded"};

}  // namespace tutorial::ids
