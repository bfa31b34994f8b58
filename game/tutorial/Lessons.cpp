#include <algorithm>
#include <stdexcept>

#include "game/app/Told.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lesson.h"

namespace tutorial {

namespace {

using namespace app::told;
using app::Gate;
using enum Fact;
using enum Side;

// Controls that the lessons point at
constexpr const char* portal = "Way/Portal";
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
  s.Step(-1, "AwaitingClosingLevelupWindow").Deadly().On("LevelUp closed", back);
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

  s.Away(9998, "AwaitingOfflineResult", "TutorialEnded");
  return s.Wait(9999, "TutorialEnded", 9999, stay).Save("AwaitingOfflineResult").Stay({otherWindow});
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
  s.Step(210, toLearn).Opens(Gate::IsInventoryButtonInteractive).Finger(bag).On(BagPressed);

  s.Step(220, "SelectSkillTab").Finger("Tabs/Air").Say("select_skill_school_to_upgrate");
  s.Opens(Gate::DoTabsBlink).Closes(Gate::DoTabsBlink);
  s.On(atOnce, "PressSkillCardButton", HasLearnt).On(SkillLearnt, "PressSkillCardButton");
  s.On("Skills", "PressUnlockButton", CanLearnFirst).On(ElementChosen, "PressUnlockButton", CanLearnFirst);
  s.On("SkillInfo", "CloseSkillInfo").On("Ingame", toLearn);
  s.Stay({"Skills", ElementChosen, SkillImproved});
  s.Step(221, "CloseSkillInfo").On(SkillLearnt, "PressEquipButton");
  s.On({SlotChosen, SlotChoiceLeft, "SkillInfo closed"}, back).Stay({SkillImproved, SlotWanted});

  s.Step(230, "PressUnlockButton").Finger(firstSkill).Say("unlock_skill_card");
  s.On(atOnce, "PressSkillCardButton", HasLearnt).On(SkillLearnt, "PressSkillCardButton");
  s.On("SkillInfo", "PressUnlockButtonOrCloseSkillInfo", CanLearnShown).On("SkillInfo", "CloseSkillInfo");
  s.On(ElementChosen, stay, CanLearnFirst).On(ElementChosen, "SelectSkillTab").On("Ingame", toLearn);
  s.Stay({"Skills", SkillImproved});
  s.Step(231, "PressUnlockButtonOrCloseSkillInfo").Finger("SkillInfoView/Content/Buttons/Purchase");
  s.On(SkillLearnt, "PressEquipButton").On("SkillInfo closed", "PressUnlockButton").On("Ingame", toLearn);
  s.Stay({SkillImproved});

  s.Step(240, toChoose).Finger(bag).On(BagPressed);
  s.Step(250, "PressSkillCardButton").Dark(learntSkill).Say("click_skill_card");
  s.Save("Loading.PressEquipmentButtonForSkillEquip").On(atOnce, "Summary", TakesAll).On(SlotChosen, "Summary");
  s.On("SkillInfo").On("Ingame", toChoose).Stay({"Skills", ElementChosen, SkillImproved});
  s.Step(260, "PressEquipButton").Dark("SkillInfoView/Content/Buttons/Select");
  s.Save("Loading.PressEquipmentButtonForSkillEquip").On(SlotChosen, "Summary");
  s.On(SlotWanted).On("SkillInfo closed", "PressSkillCardButton").On("Ingame", toChoose);
  s.Stay({"SkillInfo", SkillImproved});
  s.Step(270, "EquipSkill").Finger(freeSlot).On(SlotChosen).On(SlotChoiceLeft, "PressSkillCardButton");
  s.Summary(275, "skill_unlocking_summary").SaveForAll("Loading.AwaitingLevel3");
  return s.On("Ingame", "FitstBossFight.AwaitingLevel3");
}

// From level 3: fight the first boss. The scrolls for the portal are a gift, and the hero can't die.
Lesson FirstBossFight() {
  Lesson s("FitstBossFight.");
  s.Wait(300, "AwaitingLevel3", 3, "PressBossFightButton").On(BagPressed, "AwaitingReturnIngame").Stay({"Ingame"});
  s.Step(301, "AwaitingReturnIngame").Opens(Gate::IsFirstBossTutorial).On("Ingame", back).Stay({otherWindow});
  s.Step(310, "PressBossFightButton").Give(Gift::Scrolls).Finger(portal).Say("go_boss_fight").Dismissible();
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
  s.Step(400, "PressEquipButtonForItemEquip").Opens(Gate::IsSlotInteractive).Finger(bag).Say("go_equip_item_inventory");
  s.On("Equipment", "SelectItemSlot").On(PortalUsed, Lesson::fight).Stay({"Ingame", BagPressed});
  s.Fight(401, back).On("Dungeons", "PressEquipmentFooterButton");
  s.Step(402, "PressEquipmentFooterButton").Dark(toEquipment).Say("equip_item_inventory", Top).On("Equipment");
  s.Step(410, "SelectItemSlot").Dark("Slots/Armguard").Say("equip_item_select_slot").On(pressed);
  s.Stay({"Equipment", "ItemChanging"});
  s.Step(420, "SloInfoPressEquipButton").Dark("ItemChangingView/Content/Inventory/View/Things/Card/Equip");
  s.Say("equip_item").On(pressed);
  s.Step(430, "ItemSelling.AwaitingReturnEquipment").Dark("ItemChangingView/Content/Close").Say("tower_summary");
  s.Save("Loading.ItemSelling").Opens(Gate::IsSlotEquipInteractive);
  s.On({"Equipment", "ItemChanging closed"}, "ItemSelling.PressInventoryFooterButton");

  s.Step(431, "ItemSelling.PressEquipButtonForItemSelling").Finger(bag).On("Equipment").On(PortalUsed, Lesson::fight);
  s.Stay({"Ingame", BagPressed});
  s.Step(440, "ItemSelling.PressInventoryFooterButton").Dark(toInventory).Say("open_inventory_sale_item", Top);
  s.On("Inventory");
  s.Step(450, "ItemSelling.SelectItem").Give(Gift::GlovesIfNone).Dark(leastGear).Say("select_sale_item").On("ItemInfo");
  s.Opens(Gate::IsSellItemInteractive);
  s.Step(460, "ItemInfoPressSellButton").Dark("InventoryItemInfoView/Content/Card/Buttons/Sell").On(pressed);
  s.On("Ingame", "ItemSelling.PressEquipButtonForItemSelling");
  s.Summary(465, "item_equiping_summary").Opens(Gate::IsSpawnMobLoot).SaveForAll("SkillUpgrading.AddResourcesOrSkip");
  return s.On("Ingame", "SkillUpgrading.AddResourcesOrSkip");
}

// From level 5: upgrade a skill, unless the player has already done so.
Lesson SkillUpgrading() {
  constexpr const char *inRun = "AwaitingLevel5Ingame", *inSkills = "AwaitingLevel5InSkills";
  constexpr const char* onWay = "AwaitingReturnToIngameOrSkills";
  constexpr const char *toImprove = "PressEquipButtonForSkillUpgrade", *strayed = "AwaitingReturnIngameOrSkills";
  constexpr const char *press = "SelectSkillCardOrPressUpgrade", *chooseTab = "SelectSkillTab";
  constexpr const char* reading = "PressUpgradeButtonOrCloseSkillInfo";
  constexpr const char* nextLesson = "InteractiveItem.AwaitingLevel6";
  Lesson s("SkillUpgrading.");
  s.Step(505, "AddResourcesOrSkip").Give(Gift::SkillGold).SaveForAll("Loading.SkillUpgrading");
  s.On(atOnce, nextLesson, HasImproved).On(atOnce, inRun);

  s.Wait(500, inRun, 5, toImprove).On("Equipment", onWay).On({"BossDefeated", PortalUsed}, Lesson::fight);
  s.Stay({"Ingame", BagPressed});
  s.Wait(501, inSkills, 5, press).On("SkillInfo", "AwaitingLevel5InSkillInfo").On("Ingame", inRun);
  s.On({"Inventory", "Equipment"}, onWay).Stay({ElementChosen, SlotWanted, SkillLearnt});
  s.Wait(502, "AwaitingLevel5InSkillInfo", 5, reading).On({"SkillInfo closed", SlotChosen, SlotChoiceLeft}, inSkills);
  s.Stay({SlotWanted, SkillLearnt});
  s.Wait(503, onWay, 5, stay).On("Skills", inSkills).On("Ingame", inRun).Stay({otherWindow});
  s.Fight(504, inRun);

  s.Step(510, toImprove).Finger(bag).On(atOnce, nextLesson, HasImproved).On("Equipment");
  s.On({"BossDefeated", PortalUsed}, Lesson::fight).Stay({"Ingame", BagPressed});
  s.Step(511, strayed).Give(Gift::WayToSkills);
  s.On("Skills", press, CanImproveFirst).On("Skills", chooseTab).On("Ingame", toImprove);
  s.Stay({otherWindow});
  const auto follow = [&] {
    s.On(SkillImproved, "Summary").On("SkillInfo", reading).On("Ingame", toImprove);
    s.On({"Inventory", "Equipment"}, strayed).Stay({SkillLearnt});
  };
  s.Step(520, press).Opens(Gate::IsKeptAtSkills).Finger(firstSkill).Say("select_skill_to_upgrate");
  s.On(ElementChosen, stay, CanImproveFirst).On(ElementChosen, chooseTab);
  follow();
  s.Step(521, chooseTab).Finger(improvableTab).On(atOnce, nextLesson, HasImproved);
  s.On(ElementChosen, press, CanImproveFirst).Stay({ElementChosen});
  follow();
  s.Step(530, reading).Closes(Gate::IsKeptAtSkills).On(SkillImproved, "Summary").Stay({SlotWanted, SkillLearnt});
  for (const char* end : {"SkillInfo closed", SlotChosen, SlotChoiceLeft})
    s.On(end, press, CanImproveFirst).On(end, chooseTab);
  s.Summary(535, "upgrading_skill_summary").SaveForAll("Loading.AwaitingLevel7ReturnIngame");
  return s.Opens(Gate::IsSkillUpgraded).On("Ingame", "InteractiveItem.AwaitingLevel6");
}

// From level 6: interactive objects appear in the dungeon, the first one a bonus entrance.
Lesson InteractiveItem() {
  Lesson s("InteractiveItem.");
  s.Wait(600, "AwaitingLevel6ReturnIngame", 6, stay).SaveForAll("Loading.AwaitingLevel7ReturnIngame");
  s.On("Ingame", "AwaitingLevel6").Stay({otherWindow});
  s.Wait(601, "AwaitingLevel6", 6).Stay({"Ingame"}).On(otherWindow, "AwaitingLevel6ReturnIngame");
  s.Step(602, "AwaitingInteractivesSpawn").Deadly().On(ThingNear).Stay({otherWindow});
  s.Opens(Gate::IsSpawnInteractiveItems).Opens(Gate::IsSpawnInteractiveBonusEntrance);
  s.Step(610, "PressOnInteractiveItem").Deadly().Finger("Notices/BonusEntrance");
  s.Closes(Gate::IsSpawnInteractiveBonusEntrance);
  // Opening the settings, for example, doesn't end this step: the object is still near. If its notice disappears, that
  // is reported as `ThingGone`.
  s.On(ThingUsed, "Achievments.AwaitingLevel7Ingame").Stay({otherWindow});
  return s.On(ThingGone, "AwaitingInteractivesSpawn");
}

// From level 7: the hall, and its list of quests.
Lesson Achievements() {
  Lesson s("Achievments.");
  s.Away(697, "AwaitOfflineResult", "AwaitingLevel7").Opens(Gate::IsMainMenuAvailable);
  s.Begin({.level = 7,
           .first = "PressAchievementsButton",
           .leave = "PressIngameMenuButton",
           .text = "lobby_description",
           .ids = {.hall = 700, .run = 703, .elsewhere = 701, .boss = 702, .leave = 710, .strayed = 711}});
  s.Opens(Gate::IsHallNew, "PressIngameMenuButton").Closes(Gate::IsHallNew);
  s.Step(720, "PressAchievementsButton").Dark("PlayerInterface/Quests").Say("go_to_quest");
  s.Opens(Gate::IsQuestButtonInteractive).On("Achievements").On("Ingame", "AwaitingLevel7Ingame");
  s.Step(730, "ClaimAchievmentReward").Dark("Things/Row/Claim").Say("get_reward_from_quest").On(pressed);
  s.On("Achievements closed");  // the quests may just have been renewed, leaving nothing to claim
  s.Summary(735, "achievments_summary").SaveForAll("Shop.AwaitOfflineResult");
  return s.On("Ingame", "Shop.AwaitingLevel8Ingame");
}

// From level 8: the shop.
Lesson Shop() {
  constexpr const char *restart = "AwaitOfflineRefrashResult", *inRun = "AwaitingLevel8Ingame";
  Lesson s("Shop.");
  s.Away(795, "AwaitOfflineResult", "AwaitingLevel8");
  s.Away(796, restart, "PressShopButtonForRefresh").Save(restart);
  s.Begin({.level = 8,
           .first = "AddGoldWithoutOfflineResult",
           .leave = "PressIngameMenuButton",
           .ids = {.hall = 800, .run = 811, .elsewhere = 801, .boss = 803, .leave = 810, .strayed = 812}});
  s.Opens(Gate::IsShopTutorActive, "AwaitingLevel8").Opens(Gate::IsShopTutorGenerateSecond, inRun);
  s.Step(819, "AddGoldWithoutOfflineResult").Give(Gift::Goods).Save("AwaitOfflineResult").On(atOnce);
  s.Step(820, "PressShopButton").Opens(Gate::IsOpenShop).Dark("MenuView/Shop").Say("go_shop", Top);
  s.On("Shop", "SelectShopItemCard").On("Ingame", inRun);
  s.Step(821, "PressShopButtonForRefresh").Dark("MenuView/Shop").Say("go_shop", Top);
  s.On("Shop", "PressRefreshButton").On("Ingame", inRun);
  s.Step(830, "SelectShopItemCard").Give(Gift::Promotion).Dark("Market/Cards/Good/Buy").Say("shop_info", Top);
  s.On(pressed).Stay({"ConfirmBuyWindow"}).On("MainMenu", "PressShopButton").On("Ingame", inRun);
  s.Step(831, "ClosePopup").Dark("ConfirmBuyWindow/Content/Buttons/Buy").On("ConfirmBuyWindow closed");
  s.Step(840, "PressRefreshButton").Give(Gift::NextGoods).Dark("Supply/Buttons/Refresh").Say("shop_refrash", Top);
  s.Save(restart).On(pressed).Closes(Gate::IsShopTutorActive).Closes(Gate::IsShopTutorGenerateSecond);
  s.Summary(845, "shop_summary").SaveForAll("ItemSharpening.AwaitOfflineResult");
  return s.On("Ingame", "ItemSharpening.AwaitingLevel10Ingame");
}

// From level 10: sharpen equipped gear.
Lesson ItemSharpening() {
  Lesson s("ItemSharpening.");
  s.Away(896, "AwaitOfflineResult", "AwaitingLevel10Menu");
  s.Begin(
      {.level = 10,
       .first = "PressEquipmentFooterButton",
       .leave = "PressIngameMenuButton",
       .screen = "Equipment",
       .there = "SelectItemSlot",
       .isInBag = true,
       .ids = {.hall = 903, .run = 904, .elsewhere = 901, .boss = 902, .leave = 910, .strayed = 911, .screen = 900}});
  s.Opens(Gate::CanShowSpecialOffer, "AwaitingLevel10Menu").Opens(Gate::IsCanSharp, "PressIngameMenuButton");
  s.Step(912, "PressEquipmentFooterButton").Dark(toEquipment).Say("sharp_go_inventory", Top);
  s.On("Equipment").On("Ingame", "AwaitingLevel10Ingame").Stay({"MainMenu"});
  s.Step(920, "SelectItemSlot").Dark(weapon).Say("sharp_select_slot").On("SlotInfo");
  s.On("MainMenu", "PressEquipmentFooterButton").On("Ingame", "AwaitingLevel10Ingame");
  s.Step(930, "SlotInfoPressSharpButton").Dark("SlotInfoView/Content/Sharp").On(pressed);
  s.Opens(Gate::DoSharpeningStateTrick).Stay({"ItemSharpeningView"});
  s.Step(940, "PressSharpButton").Give(Gift::Sharpening).Dark("ItemSharpeningView/Content/Sharped/Sharp").On(pressed);
  s.Closes(Gate::DoSharpeningStateTrick);
  s.Summary(945, "item_sharpening_summary").SaveForAll("ItemRecycling.AwaitOfflineResult").On("Ingame");
  return s.Rate(946, "ItemRecycling.AwaitingLevel15Ingame");
}

// From level 15: recycle spare gear into materials.
Lesson ItemRecycling() {
  Lesson s("ItemRecycling.");
  s.Away(996, "AwaitOfflineResult", "AwaitingLevel15Menu");
  s.Begin({.level = 15,
           .first = "PressInventoryFooterButton",
           .leave = "PressIngameEquipmentButtonForRecycling",
           .screen = "Inventory",
           .there = "SelectItem",
           .isInBag = true,
           .ids = {.hall = 1001,
                   .run = 1002,
                   .elsewhere = 1003,
                   .boss = 1004,
                   .leave = 1010,
                   .strayed = 1011,
                   .screen = 1000}});
  s.Opens(Gate::IsRecycleItemInteractive, "PressIngameEquipmentButtonForRecycling");
  s.Step(1012, "PressInventoryFooterButton").Dark(toInventory).Say("recycle_go_inventory", Top);
  s.On("Inventory").On("Ingame", "AwaitingLevel15Ingame");
  s.Step(1020, "SelectItem").Give(Gift::PlainGloves).Dark(leastGear);
  s.On("ItemInfo").On("MainMenu", "PressInventoryFooterButton").On("Ingame", "AwaitingLevel15Ingame");
  s.Step(1030, "PressRecycleButton").Dark("InventoryItemInfoView/Content/Card/Buttons/Recycle");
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
  constexpr const char *toSmith = "MainMenuPressCraftButton", *leave = "PressIngameEquipmentButtonForRecycling";
  constexpr const char* strayed = "AwaitingRetutnIngameOrMenu";
  Lesson s("Craft.");
  s.Step(1098, "AddResources").Give(Gift::Crafting).Save("AwaitOfflineResult").On(atOnce);
  s.Away(1096, "AwaitOfflineResult", toSmith);
  s.Step(1097, "AddResourcesAndGoIngame").Give(Gift::Crafting).Save("AwaitOfflineResult").On(atOnce);
  s.Step(1110, leave).Finger(door).On("MainMenu", toSmith).On(PortalUsed, Lesson::fight).Stay({"Ingame", BagPressed});
  s.On(otherWindow, strayed);
  s.Fight(1111, leave);
  s.Step(1101, strayed).Save("AwaitOfflineResult").On("MainMenu", toSmith).On("Ingame", leave).Stay({otherWindow});

  s.Step(1100, toSmith).Opens(Gate::IsOpenCraft).Dark("MenuView/Craft").Say("go_craft").On("Craft");
  s.On("Ingame", leave);
  s.Step(1120, "SelectItemCard").Dark(legendaryWeapon).Say("select_craft_item", Top).On(pressed);
  s.Step(1130, "PressCraftButton").Give(Gift::Crafting).Dark("CraftView/Content/Chosen/Craft");
  s.Say("press_craft_buttin", Top).On(pressed).Stay({"CraftResult"});
  s.Step(1140, "ClaimCraftResult").SaveForAll("Maze.AwaitOfflineResult").On("CraftResult closed");
  s.On("Ingame", "Maze.AwaitingLevel25Ingame").On("MainMenu", "Maze.AwaitingLevel25");
  s.Summary(1145, "craft_summary").On("Ingame");
  return s.Rate(1146, "Maze.AwaitingLevel25Ingame");
}

// From level 25: the bosses of the maze.
Lesson Maze() {
  Lesson s("Maze.");
  s.Away(1196, "AwaitOfflineResult", "AwaitingLevel25");
  s.Begin({.level = 25,
           .first = "MainMenuPressMazeButton",
           .leave = "PressIngameMenuButtonForMaze",
           .ids = {.hall = 1200, .run = 1202, .elsewhere = 1203, .boss = 1204, .leave = 1210, .strayed = 1211}});
  s.Opens(Gate::IsMazeTutorActive, "PressIngameMenuButtonForMaze");
  s.Step(1212, "MainMenuPressMazeButton").Opens(Gate::IsMazeOpen).Dark("MenuView/Maze");
  s.On("Maze").On("Ingame", "AwaitingLevel25Ingame");
  s.Step(1220, "ThreeTwoOneFight").Dark("MazeInterface/Content/Information/Buttons/Fight").Say("maze_go_battle", Top);
  s.On("Ingame");
  // Losing or leaving is fine too: the player knows the way now. From here on the hero can die again, and the next
  // lesson helps with a gem.
  s.Step(1230, "DefeatTheBoss").On({"BossDefeated", "DefeatedInterface"}, next).Stay({"Ingame"});
  s.On("MainMenu", "Socceting.AddResource");
  s.Step(1240, "ClaimBossReward").Closes(Gate::IsMazeTutorActive).Deadly();
  return s.On({"Maze", "MainMenu"}, "Socceting.AddResource");
}

// Put a gem into a socket of the weapon.
Lesson Socketing() {
  constexpr const char *toOpen = "PressEquipmentFooterButtonForUnlocking", *chooseGem = "SelectUnlockedGemSoccet";
  constexpr const char* toFill = "PressEquipmentFooterButtonForSelecting";
  Lesson s("Socceting.");
  s.Step(1308, "AddResource").Give(Gift::GemAndSocket).On(atOnce, toOpen);
  s.Away(1296, "AwaitOfflineResult", toOpen);
  s.Step(1310, toOpen).Save("AwaitOfflineResult").Dark(toEquipment).Say("equipment_gem_go_equipment", Top);
  s.On("Equipment").Stay({"MainMenu"});
  s.Step(1320, "SelectItemSlotForUnlocking").Dark(weapon).Say("equipment_gem_select_slot");
  s.On("SlotInfo", "Summary", HasGemInSocket).On("SlotInfo", chooseGem, HasOpenSocket).On("SlotInfo");
  s.Step(1330, "SelectLockedGemSoccet").Dark(firstSocket).Say("equipment_gem_unlock_slot").On(pressed);
  s.Stay({"MessageWindowView"});
  s.Step(1340, "ConfirmSocceting").Dark("MessageWindowView/Content/Buttons/Confirm");
  s.Say("equipment_gem_unlock_slot_confirm").On(pressed, chooseGem);

  s.Away(1295, "AwaitOfflineSalectinResult", toFill);
  s.Step(1311, toFill).Dark(toEquipment).Say("equipment_gem_go_equipment", Top).On("Equipment").Stay({"MainMenu"});
  s.Step(1321, "SelectItemSlotForSelecting").Dark(weapon).Say("equipment_gem_select_slot").On("SlotInfo");
  s.Step(1350, chooseGem).Save("AwaitOfflineSalectinResult").Dark(firstSocket).Say("equipment_gem_slot_select");
  s.On("GemsSelection");
  s.Step(1360, "SelectGem").Dark("GemsSelectionView/Content/List/View/Things/Gem").Say("equipment_gem_select_gem");
  s.On(pressed);
  s.Summary(1365, "socceting_summary").Opens(Gate::WasSocketingTutorPassed).SaveForAll("Tower.AwaitOfflineResult");
  return s.On("Ingame", "Tower.AwaitingLevel30Ingame");
}

// From level 30: the tower.
Lesson Tower() {
  Lesson s("Tower.");
  s.Away(1396, "AwaitOfflineResult", "AwaitingLevel30");
  s.Begin({.level = 30,
           .first = "MainMenuPressTowerButton",
           .leave = "PressIngameMenuButtonForTower",
           .ids = {.hall = 1400, .run = 1402, .elsewhere = 1403, .boss = 1404, .leave = 1410, .strayed = 1411}});
  s.Step(1412, "MainMenuPressTowerButton").Opens(Gate::IsTowerOpen).Dark("MenuView/Tower").Say("tower");
  s.On("Tower").On("Ingame", "AwaitingLevel30Ingame");
  s.Step(1420, "ThreeTwoOneFight").Dark("TowerInterface/Content/Buttons/Start").Say("tower_battle", Top).On("Ingame");
  s.Step(1430, "DefeatTheBoss").On({"BossDefeated", "DefeatedInterface"}, next).On("MainMenu", "Rateus");
  s.Stay({"Ingame"});
  s.Opens(Gate::IsInTowerTutorial).Closes(Gate::IsInTowerTutorial);
  s.Step(1440, "ClaimBossReward").Deadly().SaveForAll("AwaitingOfflineResult");
  s.On({"Tower", "Ingame", "MainMenu"}, next);
  return s.Rate(1446, "TutorialEnded").Opens(Gate::IsCanDeath).SaveForAll("AwaitingOfflineResult");
}

}  // namespace

std::vector<Step> AllSteps() {
  std::vector<Step> all;
  for (Lesson (*write)() :
       {Everywhere, Greeting, SkillUnlocking, FirstBossFight, ItemEquipping, SkillUpgrading, InteractiveItem,
        Achievements, Shop, ItemSharpening, ItemRecycling, Craft, Maze, Socketing, Tower}) {
    for (Step& step : write().Steps()) all.push_back(std::move(step));
  }
  for (Step& step : all) {
    for (Way& way : step.ways)
      if (way.to != stay && way.to != back && way.to != saved) way.goal = PlaceOf(way.to, all);
  }
  return all;
}

size_t PlaceOf(std::string_view name, const std::vector<Step>& steps) {
  const auto found = std::ranges::find(steps, name, &Step::name);
  if (found == steps.end()) throw std::logic_error("Unknown tutorial step " + std::string(name));
  return static_cast<size_t>(found - steps.begin());
}

std::map<Gate, Opening> OpeningsOf(const std::vector<Step>& steps) {
  std::map<Gate, Opening> all;
  for (const Step& step : steps) {
    for (const Gate gate : step.opens) all[gate].first = step.id;
    for (const Gate gate : step.closes) all[gate].last = step.id;
  }
  for (auto& [gate, opening] : all) {
    for (const Step& step : steps)
      if (step.id < opening.first) opening.level = std::max(opening.level, step.level);
  }
  return all;
}

}  // namespace tutorial
