#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"

// The lessons up to level 6. The player stays in the dungeon, and only leaves it for the screens with their gear and
// skills: the hall is still locked.
//
// Each row is a step of the tutorial. It shows the player what to do: a hand points at `control`, and the moth says
// `text`. When something happens, the step looks it up in its lists. For example:
//
//   .transitions = {{SkillLearned, chooseSkill},              // the player has learned a skill: `chooseSkill` is next
//                   {"Skills", learnSkill, CanLearnFirst},    // the window "Skills" opens, and the first skill in it
//                                                             // can be learned: `learnSkill` is next
//                   {"SkillInfo closed", interruptedStep}},   // a window closes: back to the step before this detour
//   .ignores = {"Skills"}                                     // the first skill can't be learned: nothing changes
//
// If the program exits, the next session continues with the step `resumeAt`.
namespace tutorial {

namespace {

using namespace app::actions;
using namespace destinations;
using namespace events;
using enum Condition;
using enum Side;

constexpr const char* firstSkill = "Main/Cards/*/Purchase";

// The steps in the order in which players get to them, and the names under which saves and analytics know them. Those
// must stay, although some are misspelt or misleading.
constexpr const char* greet = "CharacterCreation.GreetingsState";

// Learn a skill
constexpr const char* waitForLevel2 = "SkillUnlocking.AwaitingLevel2";
constexpr const char* openSkillsToLearn = "SkillUnlocking.PressEquipmentButtonForUnlock";
constexpr const char* chooseTabToLearn = "SkillUnlocking.SelectSkillTab";
constexpr const char* closeSkillInfo = "SkillUnlocking.CloseSkillInfo";
constexpr const char* learnSkill = "SkillUnlocking.PressUnlockButton";
constexpr const char* learnSkillInInfo = "SkillUnlocking.PressUnlockButtonOrCloseSkillInfo";

// Equip it
constexpr const char* openSkillsToEquip = "SkillUnlocking.PressEquipmentButtonForEquip";
constexpr const char* chooseSkill = "SkillUnlocking.PressSkillCardButton";
constexpr const char* equipSkill = "SkillUnlocking.PressEquipButton";
constexpr const char* chooseSlot = "SkillUnlocking.EquipSkill";
constexpr const char* endLearning = "SkillUnlocking.Summary";

// Fight the first boss
constexpr const char* waitForLevel3 = "FitstBossFight.AwaitingLevel3";
constexpr const char* visitGear = "FitstBossFight.AwaitingReturnIngame";
constexpr const char* goToBoss = "FitstBossFight.PressBossFightButton";
constexpr const char* fightBoss = "FitstBossFight.DefeatTheBoss";
constexpr const char* takeLoot = "FitstBossFight.ClaimBossReward";
constexpr const char* returnToDungeon = "FitstBossFight.AwaitExitToIngameDungion";

// Equip some of the loot
constexpr const char* openGearToEquip = "ItemEquiping.PressEquipButtonForItemEquip";
constexpr const char* fightBeforeGear = "ItemEquiping.AwaitingReturnIngameOrDuingeons";
constexpr const char* chooseGearSlot = "ItemEquiping.SelectItemSlot";
constexpr const char* equipGear = "ItemEquiping.SloInfoPressEquipButton";
constexpr const char* closeGearChoice = "ItemSelling.AwaitingReturnEquipment";
constexpr const char* openGearInHall = "ItemEquiping.PressEquipmentFooterButton";

// Sell another piece
constexpr const char* openGearToSell = "ItemSelling.PressEquipButtonForItemSelling";
constexpr const char* openInventory = "ItemSelling.PressInventoryFooterButton";
constexpr const char* chooseItem = "ItemSelling.SelectItem";
constexpr const char* sellItem = "ItemEquiping.ItemInfoPressSellButton";
constexpr const char* endTrading = "ItemEquiping.Summary";

// Upgrade a skill
constexpr const char* giveGoldToUpgrade = "SkillUpgrading.AddResourcesOrSkip";
constexpr const char* waitForLevel5 = "SkillUpgrading.AwaitingLevel5Ingame";
constexpr const char* waitForLevel5Elsewhere = "SkillUpgrading.AwaitingReturnToIngameOrSkills";
constexpr const char* fightBeforeUpgrade = "SkillUpgrading.AwaitingReturnIngameOrDuingeons";
constexpr const char* openGearToUpgrade = "SkillUpgrading.PressEquipButtonForSkillUpgrade";
constexpr const char* openSkillsToUpgrade = "SkillUpgrading.AwaitingReturnIngameOrSkills";
constexpr const char* upgradeSkill = "SkillUpgrading.SelectSkillCardOrPressUpgrade";
constexpr const char* chooseTabToUpgrade = "SkillUpgrading.SelectSkillTab";
constexpr const char* upgradeSkillInInfo = "SkillUpgrading.PressUpgradeButtonOrCloseSkillInfo";
constexpr const char* endUpgrading = "SkillUpgrading.Summary";
constexpr const char* waitForLevel5InSkills = "SkillUpgrading.AwaitingLevel5InSkills";
constexpr const char* waitForLevel5InInfo = "SkillUpgrading.AwaitingLevel5InSkillInfo";

// Use an object in the dungeon
constexpr const char* waitForLevel6 = "InteractiveItem.AwaitingLevel6";
constexpr const char* waitForLevel6Elsewhere = "InteractiveItem.AwaitingLevel6ReturnIngame";
constexpr const char* waitForObject = "InteractiveItem.AwaitingInteractivesSpawn";
constexpr const char* useObject = "InteractiveItem.PressOnInteractiveItem";

// The first of the `HallLessons`
constexpr const char* firstHallLesson = "Achievments.AwaitingLevel7Ingame";

// In `Lessons.cpp`: the steps that resume a saved tutorial. Each waits until the dungeon has loaded, then leads on to
// the step behind it.
constexpr const char* resumeAtLevel2 = "Loading.AwaitingLevel2";                           // waitForLevel2
constexpr const char* resumeEquippingSkill = "Loading.PressEquipmentButtonForSkillEquip";  // openSkillsToEquip
constexpr const char* resumeAtLevel3 = "Loading.AwaitingLevel3";                           // waitForLevel3
constexpr const char* resumeEquippingGear = "Loading.PressEquipmentButtonForItemEquip";    // openGearToEquip
constexpr const char* resumeSelling = "Loading.ItemSelling";                               // openGearToSell
constexpr const char* resumeAtLevel5 = "Loading.SkillUpgrading";                           // waitForLevel5
constexpr const char* resumeAtLevel6 = "Loading.AwaitingLevel7ReturnIngame";               // waitForLevel6

std::vector<Step> Greeting() {
  return {
      {.id = 100,
       .name = greet,
       .text = "greetings",
       .transitions = {{inDungeon, waitForLevel2}},
       .ignores = {"CharacterSelection", "CommonInput", inHall}},
  };
}

// From level 2: learn a skill.
std::vector<Step> SkillLearning() {
  return {
      WaitForLevel(2, {.id = 200,
                       .name = waitForLevel2,
                       .resumeAt = resumeAtLevel2,
                       .countsForAllHeroes = true,
                       .transitions = {{levelReached, openSkillsToLearn}}}),
      // The inventory button leads to the skills, as long as the player can't change their gear.
      {.id = 210,
       .name = openSkillsToLearn,
       .control = inventoryButton,
       .transitions = {{BagPressed, chooseTabToLearn}}},
      // Choose the tab with the skill to learn.
      {.id = 220,
       .name = chooseTabToLearn,
       .skipIf = HasUnequippedSkill,
       .skipTo = chooseSkill,
       .control = "Tabs/Air",
       .text = "select_skill_school_to_upgrate",
       .transitions = {{SkillLearned, chooseSkill},
                       {"Skills", learnSkill, CanLearnFirst},
                       {ElementChosen, learnSkill, CanLearnFirst},
                       {"SkillInfo", closeSkillInfo},
                       {inDungeon, openSkillsToLearn}},
       .ignores = {"Skills", ElementChosen, SkillUpgraded}},
      // The player is looking at a skill that they can't learn yet.
      {.id = 221,
       .name = closeSkillInfo,
       .kind = Kind::Detour,
       .transitions = {{SkillLearned, equipSkill},
                       {SlotChosen, interruptedStep},
                       {SlotChoiceCancelled, interruptedStep},
                       {"SkillInfo closed", interruptedStep}},
       .ignores = {SkillUpgraded, SlotChoiceStarted}},
      // Learn the skill in the list.
      {.id = 230,
       .name = learnSkill,
       .skipIf = HasUnequippedSkill,
       .skipTo = chooseSkill,
       .control = firstSkill,
       .text = "unlock_skill_card",
       .transitions = {{SkillLearned, chooseSkill},
                       {"SkillInfo", learnSkillInInfo, CanLearnShown},
                       {"SkillInfo", closeSkillInfo},
                       {ElementChosen, learnSkill, CanLearnFirst},
                       {ElementChosen, chooseTabToLearn},
                       {inDungeon, openSkillsToLearn}},
       .ignores = {"Skills", SkillUpgraded}},
      // The player has opened the window of the skill instead, where they can learn it as well.
      {.id = 231,
       .name = learnSkillInInfo,
       .control = "SkillInfoView/Content/Buttons/Purchase",
       .transitions = {{SkillLearned, equipSkill}, {"SkillInfo closed", learnSkill}, {inDungeon, openSkillsToLearn}},
       .ignores = {SkillUpgraded}},
  };
}

// Equip the skill that was just learned.
std::vector<Step> SkillEquipping() {
  return {
      {.id = 240, .name = openSkillsToEquip, .control = inventoryButton, .transitions = {{BagPressed, chooseSkill}}},
      // Open the window of the skill.
      {.id = 250,
       .name = chooseSkill,
       .skipIf = HasEquippedAllSkills,
       .skipTo = endLearning,
       .resumeAt = resumeEquippingSkill,
       .control = unequippedSkill,
       .isDark = true,
       .text = "click_skill_card",
       .transitions = {{SlotChosen, endLearning}, {"SkillInfo", equipSkill}, {inDungeon, openSkillsToEquip}},
       .ignores = {"Skills", ElementChosen, SkillUpgraded}},
      // Press the button that equips it.
      {.id = 260,
       .name = equipSkill,
       .resumeAt = resumeEquippingSkill,
       .control = "SkillInfoView/Content/Buttons/Select",
       .isDark = true,
       .transitions = {{SlotChoiceStarted, chooseSlot},
                       {SlotChosen, endLearning},
                       {"SkillInfo closed", chooseSkill},
                       {inDungeon, openSkillsToEquip}},
       .ignores = {"SkillInfo", SkillUpgraded}},
      // Choose a slot for it.
      {.id = 270,
       .name = chooseSlot,
       .control = freeSlot,
       .transitions = {{SlotChosen, endLearning}, {SlotChoiceCancelled, chooseSkill}}},
      {.id = 275,
       .name = endLearning,
       .kind = Kind::Summary,
       .resumeAt = resumeAtLevel3,
       .countsForAllHeroes = true,
       .text = "skill_unlocking_summary",
       .transitions = {{inDungeon, waitForLevel3}}},
  };
}

// From level 3: fight the first boss. The scrolls for the portal are a gift, and the hero can't die.
std::vector<Step> FirstBossFight() {
  return {
      WaitForLevel(3, {.id = 300,
                       .name = waitForLevel3,
                       .transitions = {{levelReached, goToBoss}, {BagPressed, visitGear}},
                       .ignores = {inDungeon}}),
      // The player has left the run to look at their gear.
      {.id = 301,
       .name = visitGear,
       .kind = Kind::Detour,
       .transitions = {{inDungeon, interruptedStep}},
       .ignores = {otherWindow}},
      {.id = 310,
       .name = goToBoss,
       .gift = Gift::Scrolls,
       .control = "PortalProgress/Portal",
       .text = "go_boss_fight",
       .isDismissible = true,
       .transitions = {{PortalUsed, fightBoss}, {BagPressed, visitGear}}},
      {.id = 320, .name = fightBoss, .transitions = {{"fight won", takeLoot}}, .ignores = {inDungeon}},
      // Begins as soon as the hero has won. So it is saved together with the loot, which can't be won twice.
      {.id = 330,
       .name = takeLoot,
       .resumeAt = resumeEquippingGear,
       .transitions = {{"BossDefeated closed", returnToDungeon}},
       .ignores = {"BossDefeated"}},
      {.id = 340, .name = returnToDungeon, .transitions = {{inDungeon, openGearToEquip}}},
  };
}

// Put on a piece of the first boss's loot.
std::vector<Step> ItemEquipping() {
  return {
      {.id = 400,
       .name = openGearToEquip,
       .control = inventoryButton,
       .text = "go_equip_item_inventory",
       .transitions = {{"Equipment", chooseGearSlot}, {PortalUsed, fightBeforeGear}},
       .ignores = {inDungeon, BagPressed}},
      // The player prefers to fight the next boss first.
      WaitForBossFight(
          {.id = 401, .name = fightBeforeGear, .kind = Kind::Detour, .transitions = {{"Dungeons", openGearInHall}}},
          interruptedStep),
      // Never begins, because the game has no screen "Dungeons" that leads here.
      {.id = 402,
       .name = openGearInHall,
       .control = equipmentTab,
       .isDark = true,
       .text = "equip_item_inventory",
       .side = Top,
       .transitions = {{"Equipment", chooseGearSlot}}},
      {.id = 410,
       .name = chooseGearSlot,
       .control = "Slots/Armguard",
       .isDark = true,
       .text = "equip_item_select_slot",
       .transitions = {{pressed, equipGear}},
       .ignores = {"Equipment", "ItemChanging"}},
      {.id = 420,
       .name = equipGear,
       .control = "ItemChangingView/Content/Inventory/View/Things/Card/Equip",
       .isDark = true,
       .text = "equip_item",
       .transitions = {{pressed, closeGearChoice}}},
      {.id = 430,
       .name = closeGearChoice,
       .resumeAt = resumeSelling,
       .control = "ItemChangingView/Content/Close",
       .isDark = true,
       .text = "tower_summary",  // despite its name, this text asks the player to close the window
       .transitions = {{"Equipment", openInventory}, {"ItemChanging closed", openInventory}}},
  };
}

// Sell another piece.
std::vector<Step> ItemSelling() {
  return {
      {.id = 431,
       .name = openGearToSell,
       .control = inventoryButton,
       .transitions = {{"Equipment", openInventory}, {PortalUsed, fightBeforeGear}},
       .ignores = {inDungeon, BagPressed}},
      {.id = 440,
       .name = openInventory,
       .control = inventoryTab,
       .isDark = true,
       .text = "open_inventory_sale_item",
       .side = Top,
       .transitions = {{"Inventory", chooseItem}}},
      {.id = 450,
       .name = chooseItem,
       .gift = Gift::GlovesIfNone,
       .control = lastGear,
       .isDark = true,
       .text = "select_sale_item",
       .transitions = {{"ItemInfo", sellItem}}},
      {.id = 460,
       .name = sellItem,
       .control = "InventoryItemInfoView/Content/Card/Buttons/Sell",
       .isDark = true,
       .transitions = {{pressed, endTrading}, {inDungeon, openGearToSell}}},
      {.id = 465,
       .name = endTrading,
       .kind = Kind::Summary,
       .resumeAt = giveGoldToUpgrade,
       .countsForAllHeroes = true,
       .text = "item_equiping_summary",
       .transitions = {{inDungeon, giveGoldToUpgrade}}},
  };
}

// The next lesson needs level 5. One step waits for it while the player is in the dungeon, another one while they are
// elsewhere.
std::vector<Step> SkillUpgradingStart() {
  return {
      {.id = 505,
       .name = giveGoldToUpgrade,
       .skipIf = HasUpgradedSkill,
       .skipTo = waitForLevel6,
       .gift = Gift::SkillGold,
       .resumeAt = resumeAtLevel5,
       .countsForAllHeroes = true,
       .transitions = {{immediately, waitForLevel5}}},
      WaitForLevel(5, {.id = 500,
                       .name = waitForLevel5,
                       .transitions = {{levelReached, openGearToUpgrade},
                                       {"Equipment", waitForLevel5Elsewhere},
                                       {"BossDefeated", fightBeforeUpgrade},
                                       {PortalUsed, fightBeforeUpgrade}},
                       .ignores = {inDungeon, BagPressed}}),
      WaitForLevel(5, {.id = 503,
                       .name = waitForLevel5Elsewhere,
                       .transitions = {{"Skills", waitForLevel5InSkills}, {inDungeon, waitForLevel5}},
                       .ignores = {otherWindow}}),
      WaitForBossFight({.id = 504, .name = fightBeforeUpgrade}, waitForLevel5),

      // These two never begin, because the skills screen is locked until the lesson ends. They would wait there and in
      // the window of a skill.
      WaitForLevel(5, {.id = 501,
                       .name = waitForLevel5InSkills,
                       .transitions = {{levelReached, upgradeSkill},
                                       {"SkillInfo", waitForLevel5InInfo},
                                       {inDungeon, waitForLevel5},
                                       {"Inventory", waitForLevel5Elsewhere},
                                       {"Equipment", waitForLevel5Elsewhere}},
                       .ignores = {ElementChosen, SlotChoiceStarted, SkillLearned}}),
      WaitForLevel(5, {.id = 502,
                       .name = waitForLevel5InInfo,
                       .transitions = {{levelReached, upgradeSkillInInfo},
                                       {"SkillInfo closed", waitForLevel5InSkills},
                                       {SlotChosen, waitForLevel5InSkills},
                                       {SlotChoiceCancelled, waitForLevel5InSkills}},
                       .ignores = {SlotChoiceStarted, SkillLearned}}),
  };
}

// Upgrade a skill, unless the player has already done so.
std::vector<Step> SkillUpgrading() {
  return {
      {.id = 510,
       .name = openGearToUpgrade,
       .skipIf = HasUpgradedSkill,
       .skipTo = waitForLevel6,
       .control = inventoryButton,
       .transitions = {{"Equipment", openSkillsToUpgrade},
                       {"BossDefeated", fightBeforeUpgrade},
                       {PortalUsed, fightBeforeUpgrade}},
       .ignores = {inDungeon, BagPressed}},
      // Takes the player from their gear to their skills.
      {.id = 511,
       .name = openSkillsToUpgrade,
       .gift = Gift::OpenSkills,
       .transitions = {{"Skills", upgradeSkill, CanUpgradeFirst},
                       {"Skills", chooseTabToUpgrade},
                       {inDungeon, openGearToUpgrade}},
       .ignores = {otherWindow}},
      // Upgrade the skill in the list, or open its window.
      {.id = 520,
       .name = upgradeSkill,
       .control = firstSkill,
       .text = "select_skill_to_upgrate",
       .transitions = {{SkillUpgraded, endUpgrading},
                       {"SkillInfo", upgradeSkillInInfo},
                       {ElementChosen, upgradeSkill, CanUpgradeFirst},
                       {ElementChosen, chooseTabToUpgrade},
                       {inDungeon, openGearToUpgrade},
                       {"Inventory", openSkillsToUpgrade},
                       {"Equipment", openSkillsToUpgrade}},
       .ignores = {SkillLearned}},
      // None of the skills in the list can be upgraded. Choose another tab.
      {.id = 521,
       .name = chooseTabToUpgrade,
       .skipIf = HasUpgradedSkill,
       .skipTo = waitForLevel6,
       .control = upgradableTab,
       .transitions = {{SkillUpgraded, endUpgrading},
                       {"SkillInfo", upgradeSkillInInfo},
                       {ElementChosen, upgradeSkill, CanUpgradeFirst},
                       {inDungeon, openGearToUpgrade},
                       {"Inventory", openSkillsToUpgrade},
                       {"Equipment", openSkillsToUpgrade}},
       .ignores = {ElementChosen, SkillLearned}},
      // The window of a skill is open. The player can upgrade it there, or go back to the list.
      {.id = 530,
       .name = upgradeSkillInInfo,
       .transitions = {{SkillUpgraded, endUpgrading},
                       {"SkillInfo closed", upgradeSkill, CanUpgradeFirst},
                       {"SkillInfo closed", chooseTabToUpgrade},
                       {SlotChosen, upgradeSkill, CanUpgradeFirst},
                       {SlotChosen, chooseTabToUpgrade},
                       {SlotChoiceCancelled, upgradeSkill, CanUpgradeFirst},
                       {SlotChoiceCancelled, chooseTabToUpgrade}},
       .ignores = {SlotChoiceStarted, SkillLearned}},
      {.id = 535,
       .name = endUpgrading,
       .kind = Kind::Summary,
       .resumeAt = resumeAtLevel6,
       .countsForAllHeroes = true,
       .text = "upgrading_skill_summary",
       .transitions = {{inDungeon, waitForLevel6}}},
  };
}

// From level 6: interactive objects appear in the dungeon, the first one a bonus entrance.
std::vector<Step> InteractiveItem() {
  return {
      WaitForLevel(6, {.id = 600,
                       .name = waitForLevel6Elsewhere,
                       .resumeAt = resumeAtLevel6,
                       .countsForAllHeroes = true,
                       .transitions = {{inDungeon, waitForLevel6}},
                       .ignores = {otherWindow}}),
      WaitForLevel(6, {.id = 601,
                       .name = waitForLevel6,
                       .transitions = {{levelReached, waitForObject}, {otherWindow, waitForLevel6Elsewhere}},
                       .ignores = {inDungeon}}),
      {.id = 602,
       .name = waitForObject,
       .canDie = true,
       .transitions = {{ObjectNear, useObject}},
       .ignores = {otherWindow}},
      // Opening the settings, for example, doesn't end this step: the object is still near. If its notice disappears,
      // that is reported as `ObjectGone`.
      {.id = 610,
       .name = useObject,
       .control = "Notices/BonusEntrance",
       .canDie = true,
       .transitions = {{ObjectUsed, firstHallLesson}, {ObjectGone, waitForObject}},
       .ignores = {otherWindow}},
  };
}

}  // namespace

std::vector<Step> FirstLessons() {
  return Join({Greeting(), SkillLearning(), SkillEquipping(), FirstBossFight(), ItemEquipping(), ItemSelling(),
               SkillUpgradingStart(), SkillUpgrading(), InteractiveItem()});
}

}  // namespace tutorial
