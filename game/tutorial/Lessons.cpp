#include <algorithm>
#include <stdexcept>

#include "game/app/PlayerActions.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lesson.h"

// Some steps have misspelt names, and some ids are out of order. Saves and analytics rely on both, so they must stay.
namespace tutorial {

namespace {

using namespace app::actions;
using namespace destinations;
using namespace events;
using app::Gate;
using enum Condition;
using enum Side;

// Controls that the lessons point at
constexpr const char* portal = "PortalProgress/Portal";
constexpr const char *toEquipment = "Footer/Equipment", *toInventory = "Footer/Inventory";
constexpr const char *weapon = "Slots/Weapon", *firstSocket = "SlotInfoView/Content/Sockets/Socket0",
                     *firstSkill = "Main/Cards/*/Purchase";

// Steps outside the lessons: where a session starts or resumes, and detours for popups that interrupt a lesson.
Lesson Everywhere() {
  Lesson s("");
  s.Step(-10, "SilentState").On("silent_state_exit", "LoadingState").Stay({otherWindow});
  s.Opens(Gate::IsUseExpToPortalSlider);
  s.Step(0, "LoadingState").On("CharacterSelection", "CharacterCreation.GreetingsState").On("MainMenu", saved);
  s.Stay({"CommonInput"});
  s.Step(-1, "AwaitingClosingLevelupWindow").CanDie().On("LevelUp closed", back);
  s.On("SpecialOffer", "AwaitingClosingSpecialOfferWindow").Stay({"LevelUp", "Ingame", "MainMenu", "BossDefeated"});
  s.Step(-2, "AwaitingClosingSpecialOfferWindow").On({"SpecialOffer closed", NoOffer}, back);

  s.Step(199, "Loading.AwaitingLevel2").On("Ingame", "SkillUnlocking.AwaitingLevel2");
  s.Step(239, "Loading.PressEquipmentButtonForSkillEquip").On("Ingame", "SkillUnlocking.PressEquipmentButtonForEquip");
  s.Step(299, "Loading.AwaitingLevel3").On("Ingame", "FitstBossFight.AwaitingLevel3");
  s.Step(399, "Loading.PressEquipmentButtonForItemEquip").On("Ingame", "ItemEquiping.PressEquipButtonForItemEquip");
  s.Step(429, "Loading.ItemSelling").On("Ingame", "ItemSelling.PressEquipButtonForItemSelling");
  s.On("Equipment", "ItemSelling.PressInventoryFooterButton").On("Inventory", "ItemSelling.SelectItem");
  s.Step(499, "Loading.SkillUpgrading").On("Ingame", "SkillUpgrading.AwaitingLevel5Ingame");
  s.Step(599, "Loading.AwaitingLevel7ReturnIngame").On("Ingame", "InteractiveItem.AwaitingLevel6");

  s.OfflineReport(9998, "AwaitingOfflineResult", "TutorialEnded");
  constexpr int unreachableLevel = 9999;
  return s.Wait(9999, "TutorialEnded", unreachableLevel, stay).Save("AwaitingOfflineResult").Stay({otherWindow});
}

Lesson Greeting() {
  Lesson s("CharacterCreation.");
  s.Step(100, "GreetingsState").Say("greetings");
  return s.Stay({"CharacterSelection", "CommonInput", "MainMenu"}).On("Ingame", "SkillUnlocking.AwaitingLevel2");
}

// From level 2: learn a skill and equip it.
Lesson SkillUnlocking() {
  constexpr const char *toLearn = "PressEquipmentButtonForUnlock", *toChoose = "PressEquipmentButtonForEquip";
  Lesson s("SkillUnlocking.");
  s.Wait(200, "AwaitingLevel2", 2).SaveForAll("Loading.AwaitingLevel2");
  s.Step(210, toLearn).Opens(Gate::IsInventoryButtonInteractive).PointAt(inventoryButton).On(BagPressed);

  s.Step(220, "SelectSkillTab").PointAt("Tabs/Air").Say("select_skill_school_to_upgrate");
  s.Opens(Gate::DoTabsBlink).Closes(Gate::DoTabsBlink);
  s.On(immediately, "PressSkillCardButton", HasUnequippedSkill).On(SkillLearned, "PressSkillCardButton");
  s.On("Skills", "PressUnlockButton", CanLearnFirst).On(ElementChosen, "PressUnlockButton", CanLearnFirst);
  s.On("SkillInfo", "CloseSkillInfo").On("Ingame", toLearn);
  s.Stay({"Skills", ElementChosen, SkillUpgraded});
  s.Step(221, "CloseSkillInfo").On(SkillLearned, "PressEquipButton");
  s.On({SlotChosen, SlotChoiceCancelled, "SkillInfo closed"}, back).Stay({SkillUpgraded, SlotChoiceStarted});

  s.Step(230, "PressUnlockButton").PointAt(firstSkill).Say("unlock_skill_card");
  s.On(immediately, "PressSkillCardButton", HasUnequippedSkill).On(SkillLearned, "PressSkillCardButton");
  s.On("SkillInfo", "PressUnlockButtonOrCloseSkillInfo", CanLearnShown).On("SkillInfo", "CloseSkillInfo");
  s.On(ElementChosen, stay, CanLearnFirst).On(ElementChosen, "SelectSkillTab").On("Ingame", toLearn);
  s.Stay({"Skills", SkillUpgraded});
  s.Step(231, "PressUnlockButtonOrCloseSkillInfo").PointAt("SkillInfoView/Content/Buttons/Purchase");
  s.On(SkillLearned, "PressEquipButton").On("SkillInfo closed", "PressUnlockButton").On("Ingame", toLearn);
  s.Stay({SkillUpgraded});

  s.Step(240, toChoose).PointAt(inventoryButton).On(BagPressed);
  s.Step(250, "PressSkillCardButton").Spotlight(unequippedSkill).Say("click_skill_card");
  s.Save("Loading.PressEquipmentButtonForSkillEquip");
  s.On(immediately, "Summary", HasEquippedAllSkills).On(SlotChosen, "Summary");
  s.On("SkillInfo").On("Ingame", toChoose).Stay({"Skills", ElementChosen, SkillUpgraded});
  s.Step(260, "PressEquipButton").Spotlight("SkillInfoView/Content/Buttons/Select");
  s.Save("Loading.PressEquipmentButtonForSkillEquip").On(SlotChosen, "Summary");
  s.On(SlotChoiceStarted).On("SkillInfo closed", "PressSkillCardButton").On("Ingame", toChoose);
  s.Stay({"SkillInfo", SkillUpgraded});
  s.Step(270, "EquipSkill").PointAt(freeSlot).On(SlotChosen).On(SlotChoiceCancelled, "PressSkillCardButton");
  s.Summary(275, "skill_unlocking_summary").SaveForAll("Loading.AwaitingLevel3");
  return s.On("Ingame", "FitstBossFight.AwaitingLevel3");
}

// From level 3: fight the first boss. The scrolls for the portal are a gift, and the hero can't die.
Lesson FirstBossFight() {
  Lesson s("FitstBossFight.");
  s.Wait(300, "AwaitingLevel3", 3, "PressBossFightButton").On(BagPressed, "AwaitingReturnIngame").Stay({"Ingame"});
  s.Step(301, "AwaitingReturnIngame").Opens(Gate::IsFirstBossTutorial).On("Ingame", back).Stay({otherWindow});
  s.Step(310, "PressBossFightButton").Give(Gift::Scrolls).PointAt(portal).Say("go_boss_fight").Dismissible();
  s.Opens(Gate::PortalButtonActive).Closes(Gate::IsUseExpToPortalSlider);
  s.On(PortalUsed).On(BagPressed, "AwaitingReturnIngame");
  s.Step(320, "DefeatTheBoss").Opens(Gate::IsPotionActive).On("fight won").Stay({"Ingame"});
  // Saved together with the loot, so that it can't be won twice.
  s.Step(330, "ClaimBossReward").Save("Loading.PressEquipmentButtonForItemEquip");
  s.On("BossDefeated closed").Stay({"BossDefeated"});
  s.Step(340, "AwaitExitToIngameDungion").Closes(Gate::IsFirstBossTutorial);
  return s.On("Ingame", "ItemEquiping.PressEquipButtonForItemEquip");
}

// Put on a piece of the first boss's loot, then sell another.
Lesson ItemEquipping() {
  Lesson s("ItemEquiping.");
  s.Step(400, "PressEquipButtonForItemEquip").Opens(Gate::IsSlotInteractive);
  s.PointAt(inventoryButton).Say("go_equip_item_inventory");
  s.On("Equipment", "SelectItemSlot").On(PortalUsed, Lesson::fight).Stay({"Ingame", BagPressed});
  s.Fight(401, back).On("Dungeons", "PressEquipmentFooterButton");
  s.Step(402, "PressEquipmentFooterButton").Spotlight(toEquipment).Say("equip_item_inventory", Top).On("Equipment");
  s.Step(410, "SelectItemSlot").Spotlight("Slots/Armguard").Say("equip_item_select_slot").On(pressed);
  s.Stay({"Equipment", "ItemChanging"});
  s.Step(420, "SloInfoPressEquipButton").Spotlight("ItemChangingView/Content/Inventory/View/Things/Card/Equip");
  s.Say("equip_item").On(pressed);
  // Despite its name, the text "tower_summary" asks the player to close the window.
  s.Step(430, "ItemSelling.AwaitingReturnEquipment").Spotlight("ItemChangingView/Content/Close").Say("tower_summary");
  s.Save("Loading.ItemSelling").Opens(Gate::IsSlotEquipInteractive);
  s.On({"Equipment", "ItemChanging closed"}, "ItemSelling.PressInventoryFooterButton");

  s.Step(431, "ItemSelling.PressEquipButtonForItemSelling").PointAt(inventoryButton);
  s.On("Equipment").On(PortalUsed, Lesson::fight).Stay({"Ingame", BagPressed});
  s.Step(440, "ItemSelling.PressInventoryFooterButton").Spotlight(toInventory).Say("open_inventory_sale_item", Top);
  s.On("Inventory");
  s.Step(450, "ItemSelling.SelectItem").Give(Gift::GlovesIfNone).Spotlight(lastGear).Say("select_sale_item");
  s.On("ItemInfo").Opens(Gate::IsSellItemInteractive);
  s.Step(460, "ItemInfoPressSellButton").Spotlight("InventoryItemInfoView/Content/Card/Buttons/Sell").On(pressed);
  s.On("Ingame", "ItemSelling.PressEquipButtonForItemSelling");
  s.Summary(465, "item_equiping_summary").Opens(Gate::IsSpawnMobLoot).SaveForAll("SkillUpgrading.AddResourcesOrSkip");
  return s.On("Ingame", "SkillUpgrading.AddResourcesOrSkip");
}

// From level 5: upgrade a skill, unless the player has already done so.
Lesson SkillUpgrading() {
  constexpr const char *inRun = "AwaitingLevel5Ingame", *inSkills = "AwaitingLevel5InSkills";
  constexpr const char* elsewhere = "AwaitingReturnToIngameOrSkills";
  constexpr const char *toUpgrade = "PressEquipButtonForSkillUpgrade", *strayed = "AwaitingReturnIngameOrSkills";
  constexpr const char *chooseSkill = "SelectSkillCardOrPressUpgrade", *chooseTab = "SelectSkillTab";
  constexpr const char* skillInfo = "PressUpgradeButtonOrCloseSkillInfo";
  constexpr const char* nextLesson = "InteractiveItem.AwaitingLevel6";
  Lesson s("SkillUpgrading.");
  s.Step(505, "AddResourcesOrSkip").Give(Gift::SkillGold).SaveForAll("Loading.SkillUpgrading");
  s.On(immediately, nextLesson, HasUpgradedSkill).On(immediately, inRun);

  s.Wait(500, inRun, 5, toUpgrade).On("Equipment", elsewhere).On({"BossDefeated", PortalUsed}, Lesson::fight);
  s.Stay({"Ingame", BagPressed});
  s.Wait(501, inSkills, 5, chooseSkill).On("SkillInfo", "AwaitingLevel5InSkillInfo").On("Ingame", inRun);
  s.On({"Inventory", "Equipment"}, elsewhere).Stay({ElementChosen, SlotChoiceStarted, SkillLearned});
  s.Wait(502, "AwaitingLevel5InSkillInfo", 5, skillInfo);
  s.On({"SkillInfo closed", SlotChosen, SlotChoiceCancelled}, inSkills).Stay({SlotChoiceStarted, SkillLearned});
  s.Wait(503, elsewhere, 5, stay).On("Skills", inSkills).On("Ingame", inRun).Stay({otherWindow});
  s.Fight(504, inRun);

  s.Step(510, toUpgrade).PointAt(inventoryButton).On(immediately, nextLesson, HasUpgradedSkill).On("Equipment");
  s.On({"BossDefeated", PortalUsed}, Lesson::fight).Stay({"Ingame", BagPressed});
  s.Step(511, strayed).Give(Gift::OpenSkills);
  s.On("Skills", chooseSkill, CanUpgradeFirst).On("Skills", chooseTab).On("Ingame", toUpgrade);
  s.Stay({otherWindow});
  const auto followPlayer = [&] {
    s.On(SkillUpgraded, "Summary").On("SkillInfo", skillInfo).On("Ingame", toUpgrade);
    s.On({"Inventory", "Equipment"}, strayed).Stay({SkillLearned});
  };
  s.Step(520, chooseSkill).Opens(Gate::MustStayOnSkillsScreen).PointAt(firstSkill).Say("select_skill_to_upgrate");
  s.On(ElementChosen, stay, CanUpgradeFirst).On(ElementChosen, chooseTab);
  followPlayer();
  s.Step(521, chooseTab).PointAt(upgradableTab).On(immediately, nextLesson, HasUpgradedSkill);
  s.On(ElementChosen, chooseSkill, CanUpgradeFirst).Stay({ElementChosen});
  followPlayer();
  s.Step(530, skillInfo).Closes(Gate::MustStayOnSkillsScreen).On(SkillUpgraded, "Summary");
  s.Stay({SlotChoiceStarted, SkillLearned});
  for (const char* end : {"SkillInfo closed", SlotChosen, SlotChoiceCancelled})
    s.On(end, chooseSkill, CanUpgradeFirst).On(end, chooseTab);
  s.Summary(535, "upgrading_skill_summary").SaveForAll("Loading.AwaitingLevel7ReturnIngame");
  return s.Opens(Gate::IsSkillUpgraded).On("Ingame", "InteractiveItem.AwaitingLevel6");
}

// From level 6: interactive objects appear in the dungeon, the first one a bonus entrance.
Lesson InteractiveItem() {
  Lesson s("InteractiveItem.");
  s.Wait(600, "AwaitingLevel6ReturnIngame", 6, stay).SaveForAll("Loading.AwaitingLevel7ReturnIngame");
  s.On("Ingame", "AwaitingLevel6").Stay({otherWindow});
  s.Wait(601, "AwaitingLevel6", 6).Stay({"Ingame"}).On(otherWindow, "AwaitingLevel6ReturnIngame");
  s.Step(602, "AwaitingInteractivesSpawn").CanDie().On(ObjectNear).Stay({otherWindow});
  s.Opens(Gate::IsSpawnInteractiveItems).Opens(Gate::IsSpawnInteractiveBonusEntrance);
  s.Step(610, "PressOnInteractiveItem").CanDie().PointAt("Notices/BonusEntrance");
  s.Closes(Gate::IsSpawnInteractiveBonusEntrance);
  // Opening the settings, for example, doesn't end this step: the object is still near. If its notice disappears, that
  // is reported as `ObjectGone`.
  s.On(ObjectUsed, "Achievments.AwaitingLevel7Ingame").Stay({otherWindow});
  return s.On(ObjectGone, "AwaitingInteractivesSpawn");
}

// From level 7: the hall, and its list of quests.
Lesson Achievements() {
  Lesson s("Achievments.");
  s.OfflineReport(697, "AwaitOfflineResult", "AwaitingLevel7").Opens(Gate::IsMainMenuAvailable);
  s.Begin({.level = 7,
           .first = "PressAchievementsButton",
           .leave = "PressIngameMenuButton",
           .text = "lobby_description",
           .ids = {.hall = 700, .run = 703, .elsewhere = 701, .boss = 702, .leave = 710, .strayed = 711}});
  s.Opens(Gate::IsHallNew, "PressIngameMenuButton").Closes(Gate::IsHallNew);
  s.Step(720, "PressAchievementsButton").Spotlight("PlayerInterface/Quests").Say("go_to_quest");
  s.Opens(Gate::IsQuestButtonInteractive).On("Achievements").On("Ingame", "AwaitingLevel7Ingame");
  s.Step(730, "ClaimAchievmentReward").Spotlight("Things/Row/Claim").Say("get_reward_from_quest").On(pressed);
  s.On("Achievements closed");  // the quests may just have been renewed, leaving nothing to claim
  s.Summary(735, "achievments_summary").SaveForAll("Shop.AwaitOfflineResult");
  return s.On("Ingame", "Shop.AwaitingLevel8Ingame");
}

// From level 8: the shop.
Lesson Shop() {
  constexpr const char *restart = "AwaitOfflineRefrashResult", *inRun = "AwaitingLevel8Ingame";
  Lesson s("Shop.");
  s.OfflineReport(795, "AwaitOfflineResult", "AwaitingLevel8");
  s.OfflineReport(796, restart, "PressShopButtonForRefresh").Save(restart);
  s.Begin({.level = 8,
           .first = "AddGoldWithoutOfflineResult",
           .leave = "PressIngameMenuButton",
           .ids = {.hall = 800, .run = 811, .elsewhere = 801, .boss = 803, .leave = 810, .strayed = 812}});
  s.Opens(Gate::IsShopTutorActive, "AwaitingLevel8").Opens(Gate::IsShopTutorGenerateSecond, inRun);
  s.Step(819, "AddGoldWithoutOfflineResult").Give(Gift::Goods).Save("AwaitOfflineResult").On(immediately);
  s.Step(820, "PressShopButton").Opens(Gate::IsOpenShop).Spotlight("MenuView/Shop").Say("go_shop", Top);
  s.On("Shop", "SelectShopItemCard").On("Ingame", inRun);
  s.Step(821, "PressShopButtonForRefresh").Spotlight("MenuView/Shop").Say("go_shop", Top);
  s.On("Shop", "PressRefreshButton").On("Ingame", inRun);
  s.Step(830, "SelectShopItemCard").Give(Gift::Promotion).Spotlight("Market/Cards/Good/Buy").Say("shop_info", Top);
  s.On(pressed).Stay({"ConfirmBuyWindow"}).On("MainMenu", "PressShopButton").On("Ingame", inRun);
  s.Step(831, "ClosePopup").Spotlight("ConfirmBuyWindow/Content/Buttons/Buy").On("ConfirmBuyWindow closed");
  s.Step(840, "PressRefreshButton").Give(Gift::RestockGold).Spotlight("Supply/Buttons/Refresh");
  s.Say("shop_refrash", Top).Save(restart).On(pressed);
  s.Closes(Gate::IsShopTutorActive).Closes(Gate::IsShopTutorGenerateSecond);
  s.Summary(845, "shop_summary").SaveForAll("ItemSharpening.AwaitOfflineResult");
  return s.On("Ingame", "ItemSharpening.AwaitingLevel10Ingame");
}

// From level 10: sharpen equipped gear.
Lesson ItemSharpening() {
  Lesson s("ItemSharpening.");
  s.OfflineReport(896, "AwaitOfflineResult", "AwaitingLevel10Menu");
  s.Begin(
      {.level = 10,
       .first = "PressEquipmentFooterButton",
       .leave = "PressIngameMenuButton",
       .screen = "Equipment",
       .firstOnScreen = "SelectItemSlot",
       .leavesByInventory = true,
       .ids = {.hall = 903, .run = 904, .elsewhere = 901, .boss = 902, .leave = 910, .strayed = 911, .screen = 900}});
  s.Opens(Gate::CanShowSpecialOffer, "AwaitingLevel10Menu").Opens(Gate::IsCanSharp, "PressIngameMenuButton");
  s.Step(912, "PressEquipmentFooterButton").Spotlight(toEquipment).Say("sharp_go_inventory", Top);
  s.On("Equipment").On("Ingame", "AwaitingLevel10Ingame").Stay({"MainMenu"});
  s.Step(920, "SelectItemSlot").Spotlight(weapon).Say("sharp_select_slot").On("SlotInfo");
  s.On("MainMenu", "PressEquipmentFooterButton").On("Ingame", "AwaitingLevel10Ingame");
  s.Step(930, "SlotInfoPressSharpButton").Spotlight("SlotInfoView/Content/Sharp").On(pressed);
  s.Opens(Gate::DoSharpeningStateTrick).Stay({"ItemSharpeningView"});
  s.Step(940, "PressSharpButton").Give(Gift::Sharpening).Spotlight("ItemSharpeningView/Content/Sharped/Sharp");
  s.On(pressed).Closes(Gate::DoSharpeningStateTrick);
  s.Summary(945, "item_sharpening_summary").SaveForAll("ItemRecycling.AwaitOfflineResult").On("Ingame");
  return s.Rate(946, "ItemRecycling.AwaitingLevel15Ingame");
}

// From level 15: recycle spare gear into materials.
Lesson ItemRecycling() {
  Lesson s("ItemRecycling.");
  s.OfflineReport(996, "AwaitOfflineResult", "AwaitingLevel15Menu");
  s.Begin({.level = 15,
           .first = "PressInventoryFooterButton",
           .leave = "PressIngameEquipmentButtonForRecycling",
           .screen = "Inventory",
           .firstOnScreen = "SelectItem",
           .leavesByInventory = true,
           .ids = {.hall = 1001,
                   .run = 1002,
                   .elsewhere = 1003,
                   .boss = 1004,
                   .leave = 1010,
                   .strayed = 1011,
                   .screen = 1000}});
  s.Opens(Gate::IsRecycleItemInteractive, "PressIngameEquipmentButtonForRecycling");
  s.Step(1012, "PressInventoryFooterButton").Spotlight(toInventory).Say("recycle_go_inventory", Top);
  s.On("Inventory").On("Ingame", "AwaitingLevel15Ingame");
  s.Step(1020, "SelectItem").Give(Gift::PlainGloves).Spotlight(lastGear);
  s.On("ItemInfo").On("MainMenu", "PressInventoryFooterButton").On("Ingame", "AwaitingLevel15Ingame");
  s.Step(1030, "PressRecycleButton").Spotlight("InventoryItemInfoView/Content/Card/Buttons/Recycle");
  s.Say("recycle_press_button").On(pressed).Stay({"CraftResult"});
  s.On("MainMenu", "PressInventoryFooterButton").On("Ingame", "AwaitingLevel15Ingame");
  // The player may have answered no when asked to confirm, so leaving the screen also ends this step.
  s.Step(1040, "ClaimRecycleResult").Save("Craft.AddResources").On("CraftResult closed");
  s.On("Ingame", "Craft.AddResourcesAndGoIngame").On("MainMenu", "Craft.AddResources");
  s.Summary(1035, "item_recycling_summary");
  return s.On("Ingame", "Craft.AddResourcesAndGoIngame");
}

// Craft a legendary weapon from materials.
Lesson Craft() {
  constexpr const char *toCraft = "MainMenuPressCraftButton", *leave = "PressIngameEquipmentButtonForRecycling";
  constexpr const char* strayed = "AwaitingRetutnIngameOrMenu";
  Lesson s("Craft.");
  s.Step(1098, "AddResources").Give(Gift::Crafting).Save("AwaitOfflineResult").On(immediately);
  s.OfflineReport(1096, "AwaitOfflineResult", toCraft);
  s.Step(1097, "AddResourcesAndGoIngame").Give(Gift::Crafting).Save("AwaitOfflineResult").On(immediately);
  s.Step(1110, leave).PointAt(exitButton).On("MainMenu", toCraft).On(PortalUsed, Lesson::fight);
  s.Stay({"Ingame", BagPressed}).On(otherWindow, strayed);
  s.Fight(1111, leave);
  s.Step(1101, strayed).Save("AwaitOfflineResult").On("MainMenu", toCraft).On("Ingame", leave).Stay({otherWindow});

  s.Step(1100, toCraft).Opens(Gate::IsOpenCraft).Spotlight("MenuView/Craft").Say("go_craft").On("Craft");
  s.On("Ingame", leave);
  s.Step(1120, "SelectItemCard").Spotlight(legendaryWeapon).Say("select_craft_item", Top).On(pressed);
  s.Step(1130, "PressCraftButton").Give(Gift::Crafting).Spotlight("CraftView/Content/Chosen/Craft");
  s.Say("press_craft_buttin", Top).On(pressed).Stay({"CraftResult"});
  s.Step(1140, "ClaimCraftResult").SaveForAll("Maze.AwaitOfflineResult").On("CraftResult closed");
  s.On("Ingame", "Maze.AwaitingLevel25Ingame").On("MainMenu", "Maze.AwaitingLevel25");
  s.Summary(1145, "craft_summary").On("Ingame");
  return s.Rate(1146, "Maze.AwaitingLevel25Ingame");
}

// From level 25: the bosses of the maze.
Lesson Maze() {
  Lesson s("Maze.");
  s.OfflineReport(1196, "AwaitOfflineResult", "AwaitingLevel25");
  s.Begin({.level = 25,
           .first = "MainMenuPressMazeButton",
           .leave = "PressIngameMenuButtonForMaze",
           .ids = {.hall = 1200, .run = 1202, .elsewhere = 1203, .boss = 1204, .leave = 1210, .strayed = 1211}});
  s.Opens(Gate::IsMazeTutorActive, "PressIngameMenuButtonForMaze");
  s.Step(1212, "MainMenuPressMazeButton").Opens(Gate::IsMazeOpen).Spotlight("MenuView/Maze");
  s.On("Maze").On("Ingame", "AwaitingLevel25Ingame");
  s.Step(1220, "ThreeTwoOneFight").Spotlight("MazeInterface/Content/Information/Buttons/Fight");
  s.Say("maze_go_battle", Top).On("Ingame");
  // Losing or leaving also ends this step: the player knows the way now, and the next lesson helps with a gem. The hero
  // can't die in the first fight, only in those that follow.
  s.Step(1230, "DefeatTheBoss").On({"BossDefeated", "DefeatedInterface"}, next).Stay({"Ingame"});
  s.On("MainMenu", "Socceting.AddResource");
  s.Step(1240, "ClaimBossReward").Closes(Gate::IsMazeTutorActive).CanDie();
  return s.On({"Maze", "MainMenu"}, "Socceting.AddResource");
}

// Put a gem into a socket of the weapon.
Lesson Socketing() {
  constexpr const char *toOpen = "PressEquipmentFooterButtonForUnlocking", *chooseGem = "SelectUnlockedGemSoccet";
  constexpr const char* toFill = "PressEquipmentFooterButtonForSelecting";
  Lesson s("Socceting.");
  s.Step(1308, "AddResource").Give(Gift::GemAndSocket).On(immediately, toOpen);
  s.OfflineReport(1296, "AwaitOfflineResult", toOpen);
  s.Step(1310, toOpen).Save("AwaitOfflineResult").Spotlight(toEquipment).Say("equipment_gem_go_equipment", Top);
  s.On("Equipment").Stay({"MainMenu"});
  s.Step(1320, "SelectItemSlotForUnlocking").Spotlight(weapon).Say("equipment_gem_select_slot");
  s.On("SlotInfo", "Summary", HasGemInSocket).On("SlotInfo", chooseGem, HasOpenSocket).On("SlotInfo");
  s.Step(1330, "SelectLockedGemSoccet").Spotlight(firstSocket).Say("equipment_gem_unlock_slot").On(pressed);
  s.Stay({"MessageWindowView"});
  s.Step(1340, "ConfirmSocceting").Spotlight("MessageWindowView/Content/Buttons/Confirm");
  s.Say("equipment_gem_unlock_slot_confirm").On(pressed, chooseGem);

  s.OfflineReport(1295, "AwaitOfflineSalectinResult", toFill);
  s.Step(1311, toFill).Spotlight(toEquipment).Say("equipment_gem_go_equipment", Top).On("Equipment").Stay({"MainMenu"});
  s.Step(1321, "SelectItemSlotForSelecting").Spotlight(weapon).Say("equipment_gem_select_slot").On("SlotInfo");
  s.Step(1350, chooseGem).Save("AwaitOfflineSalectinResult").Spotlight(firstSocket).Say("equipment_gem_slot_select");
  s.On("GemsSelection");
  s.Step(1360, "SelectGem").Spotlight("GemsSelectionView/Content/List/View/Things/Gem").Say("equipment_gem_select_gem");
  s.On(pressed);
  s.Summary(1365, "socceting_summary").Opens(Gate::WasSocketingTutorPassed).SaveForAll("Tower.AwaitOfflineResult");
  return s.On("Ingame", "Tower.AwaitingLevel30Ingame");
}

// From level 30: the tower.
Lesson Tower() {
  Lesson s("Tower.");
  s.OfflineReport(1396, "AwaitOfflineResult", "AwaitingLevel30");
  s.Begin({.level = 30,
           .first = "MainMenuPressTowerButton",
           .leave = "PressIngameMenuButtonForTower",
           .ids = {.hall = 1400, .run = 1402, .elsewhere = 1403, .boss = 1404, .leave = 1410, .strayed = 1411}});
  s.Step(1412, "MainMenuPressTowerButton").Opens(Gate::IsTowerOpen).Spotlight("MenuView/Tower").Say("tower");
  s.On("Tower").On("Ingame", "AwaitingLevel30Ingame");
  s.Step(1420, "ThreeTwoOneFight").Spotlight("TowerInterface/Content/Buttons/Start");
  s.Say("tower_battle", Top).On("Ingame");
  s.Step(1430, "DefeatTheBoss").On({"BossDefeated", "DefeatedInterface"}, next).On("MainMenu", "Rateus");
  s.Stay({"Ingame"});
  s.Opens(Gate::IsInTowerTutorial).Closes(Gate::IsInTowerTutorial);
  s.Step(1440, "ClaimBossReward").CanDie().SaveForAll("AwaitingOfflineResult");
  s.On({"Tower", "Ingame", "MainMenu"}, next);
  return s.Rate(1446, "TutorialEnded").Opens(Gate::IsCanDeath).SaveForAll("AwaitingOfflineResult");
}

}  // namespace

std::vector<Step> AllSteps() {
  std::vector<Step> all;
  for (Lesson (*build)() :
       {Everywhere, Greeting, SkillUnlocking, FirstBossFight, ItemEquipping, SkillUpgrading, InteractiveItem,
        Achievements, Shop, ItemSharpening, ItemRecycling, Craft, Maze, Socketing, Tower}) {
    for (Step& step : build().Steps()) all.push_back(std::move(step));
  }
  for (Step& step : all) {
    for (Transition& transition : step.transitions)
      if (transition.to != stay && transition.to != back && transition.to != saved)
        transition.toIndex = IndexOf(transition.to, all);
  }
  return all;
}

size_t IndexOf(std::string_view name, const std::vector<Step>& steps) {
  const auto found = std::ranges::find(steps, name, &Step::name);
  if (found == steps.end()) throw std::logic_error("Unknown tutorial step " + std::string(name));
  return static_cast<size_t>(found - steps.begin());
}

std::map<Gate, GateRange> GateRanges(const std::vector<Step>& steps) {
  std::map<Gate, GateRange> all;
  for (const Step& step : steps) {
    for (const Gate gate : step.opens) all[gate].first = step.id;
    for (const Gate gate : step.closes) all[gate].last = step.id;
  }
  for (auto& [gate, range] : all) {
    for (const Step& step : steps)
      if (step.id < range.first) range.level = std::max(range.level, step.level);
  }
  return all;
}

}  // namespace tutorial
