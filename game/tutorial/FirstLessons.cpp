#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"

// The lessons up to level 6. The player stays in the dungeon, and only leaves it for the screens with their gear and
// skills: the hall is still locked.
//
// Each row is a step of the tutorial. It shows the player what to do: a hand points at `control`, and the moth says
// `text`. Whatever happens next is listed under `transitions`, with the step to which it leads, or under `ignores` if
// it changes nothing. `Lessons.h` explains an example.
//
// Some names are misspelt, and some ids are out of order. They must stay, because saves contain them.
namespace tutorial {

namespace {

using namespace app::actions;
using namespace destinations;
using namespace events;
using enum Condition;
using enum Side;

constexpr const char* firstSkill = "Main/Cards/*/Purchase";

std::vector<Step> Greeting() {
  return {
      {.id = 100,
       .name = "CharacterCreation.GreetingsState",
       .text = "greetings",
       .transitions = {{"Ingame", "SkillUnlocking.AwaitingLevel2"}},
       .ignores = {"CharacterSelection", "CommonInput", "MainMenu"}},
  };
}

// From level 2: learn a skill.
std::vector<Step> SkillLearning() {
  return {
      WaitForLevel(2, {.id = 200,
                       .name = "SkillUnlocking.AwaitingLevel2",
                       .resumeAt = "Loading.AwaitingLevel2",
                       .countsForAllHeroes = true,
                       .transitions = {{levelReached, "SkillUnlocking.PressEquipmentButtonForUnlock"}}}),
      // The inventory button leads to the skills, as long as the player can't change their gear.
      {.id = 210,
       .name = "SkillUnlocking.PressEquipmentButtonForUnlock",
       .control = inventoryButton,
       .transitions = {{BagPressed, "SkillUnlocking.SelectSkillTab"}}},
      // Choose the tab with the skill to learn.
      {.id = 220,
       .name = "SkillUnlocking.SelectSkillTab",
       .skipIf = HasUnequippedSkill,
       .skipTo = "SkillUnlocking.PressSkillCardButton",
       .control = "Tabs/Air",
       .text = "select_skill_school_to_upgrate",
       .transitions = {{SkillLearned, "SkillUnlocking.PressSkillCardButton"},
                       {"Skills", "SkillUnlocking.PressUnlockButton", CanLearnFirst},
                       {ElementChosen, "SkillUnlocking.PressUnlockButton", CanLearnFirst},
                       {"SkillInfo", "SkillUnlocking.CloseSkillInfo"},
                       {"Ingame", "SkillUnlocking.PressEquipmentButtonForUnlock"}},
       .ignores = {"Skills", ElementChosen, SkillUpgraded}},
      // The player is looking at a skill that they can't learn yet.
      {.id = 221,
       .name = "SkillUnlocking.CloseSkillInfo",
       .kind = Kind::Detour,
       .transitions = {{SkillLearned, "SkillUnlocking.PressEquipButton"},
                       {SlotChosen, interruptedStep},
                       {SlotChoiceCancelled, interruptedStep},
                       {"SkillInfo closed", interruptedStep}},
       .ignores = {SkillUpgraded, SlotChoiceStarted}},
      // Learn the skill in the list.
      {.id = 230,
       .name = "SkillUnlocking.PressUnlockButton",
       .skipIf = HasUnequippedSkill,
       .skipTo = "SkillUnlocking.PressSkillCardButton",
       .control = firstSkill,
       .text = "unlock_skill_card",
       .transitions = {{SkillLearned, "SkillUnlocking.PressSkillCardButton"},
                       {"SkillInfo", "SkillUnlocking.PressUnlockButtonOrCloseSkillInfo", CanLearnShown},
                       {"SkillInfo", "SkillUnlocking.CloseSkillInfo"},
                       {ElementChosen, "SkillUnlocking.PressUnlockButton", CanLearnFirst},
                       {ElementChosen, "SkillUnlocking.SelectSkillTab"},
                       {"Ingame", "SkillUnlocking.PressEquipmentButtonForUnlock"}},
       .ignores = {"Skills", SkillUpgraded}},
      // The player has opened the window of the skill instead, where they can learn it as well.
      {.id = 231,
       .name = "SkillUnlocking.PressUnlockButtonOrCloseSkillInfo",
       .control = "SkillInfoView/Content/Buttons/Purchase",
       .transitions = {{SkillLearned, "SkillUnlocking.PressEquipButton"},
                       {"SkillInfo closed", "SkillUnlocking.PressUnlockButton"},
                       {"Ingame", "SkillUnlocking.PressEquipmentButtonForUnlock"}},
       .ignores = {SkillUpgraded}},
  };
}

// Equip the skill that was just learned.
std::vector<Step> SkillEquipping() {
  return {
      {.id = 240,
       .name = "SkillUnlocking.PressEquipmentButtonForEquip",
       .control = inventoryButton,
       .transitions = {{BagPressed, "SkillUnlocking.PressSkillCardButton"}}},
      // Open the window of the skill.
      {.id = 250,
       .name = "SkillUnlocking.PressSkillCardButton",
       .skipIf = HasEquippedAllSkills,
       .skipTo = "SkillUnlocking.Summary",
       .resumeAt = "Loading.PressEquipmentButtonForSkillEquip",
       .control = unequippedSkill,
       .isDark = true,
       .text = "click_skill_card",
       .transitions = {{SlotChosen, "SkillUnlocking.Summary"},
                       {"SkillInfo", "SkillUnlocking.PressEquipButton"},
                       {"Ingame", "SkillUnlocking.PressEquipmentButtonForEquip"}},
       .ignores = {"Skills", ElementChosen, SkillUpgraded}},
      // Press the button that equips it.
      {.id = 260,
       .name = "SkillUnlocking.PressEquipButton",
       .resumeAt = "Loading.PressEquipmentButtonForSkillEquip",
       .control = "SkillInfoView/Content/Buttons/Select",
       .isDark = true,
       .transitions = {{SlotChoiceStarted, "SkillUnlocking.EquipSkill"},
                       {SlotChosen, "SkillUnlocking.Summary"},
                       {"SkillInfo closed", "SkillUnlocking.PressSkillCardButton"},
                       {"Ingame", "SkillUnlocking.PressEquipmentButtonForEquip"}},
       .ignores = {"SkillInfo", SkillUpgraded}},
      // Choose a slot for it.
      {.id = 270,
       .name = "SkillUnlocking.EquipSkill",
       .control = freeSlot,
       .transitions = {{SlotChosen, "SkillUnlocking.Summary"},
                       {SlotChoiceCancelled, "SkillUnlocking.PressSkillCardButton"}}},
      {.id = 275,
       .name = "SkillUnlocking.Summary",
       .kind = Kind::Summary,
       .resumeAt = "Loading.AwaitingLevel3",
       .countsForAllHeroes = true,
       .text = "skill_unlocking_summary",
       .transitions = {{"Ingame", "FitstBossFight.AwaitingLevel3"}}},
  };
}

// From level 3: fight the first boss. The scrolls for the portal are a gift, and the hero can't die.
std::vector<Step> FirstBossFight() {
  return {
      WaitForLevel(3, {.id = 300,
                       .name = "FitstBossFight.AwaitingLevel3",
                       .transitions = {{levelReached, "FitstBossFight.PressBossFightButton"},
                                       {BagPressed, "FitstBossFight.AwaitingReturnIngame"}},
                       .ignores = {"Ingame"}}),
      // The player has left the run to look at their gear.
      {.id = 301,
       .name = "FitstBossFight.AwaitingReturnIngame",
       .kind = Kind::Detour,
       .transitions = {{"Ingame", interruptedStep}},
       .ignores = {otherWindow}},
      {.id = 310,
       .name = "FitstBossFight.PressBossFightButton",
       .gift = Gift::Scrolls,
       .control = "PortalProgress/Portal",
       .text = "go_boss_fight",
       .isDismissible = true,
       .transitions = {{PortalUsed, "FitstBossFight.DefeatTheBoss"},
                       {BagPressed, "FitstBossFight.AwaitingReturnIngame"}}},
      {.id = 320,
       .name = "FitstBossFight.DefeatTheBoss",
       .transitions = {{"fight won", "FitstBossFight.ClaimBossReward"}},
       .ignores = {"Ingame"}},
      // Saved together with the loot, so that it can't be won twice.
      {.id = 330,
       .name = "FitstBossFight.ClaimBossReward",
       .resumeAt = "Loading.PressEquipmentButtonForItemEquip",
       .transitions = {{"BossDefeated closed", "FitstBossFight.AwaitExitToIngameDungion"}},
       .ignores = {"BossDefeated"}},
      {.id = 340,
       .name = "FitstBossFight.AwaitExitToIngameDungion",
       .transitions = {{"Ingame", "ItemEquiping.PressEquipButtonForItemEquip"}}},
  };
}

// Put on a piece of the first boss's loot.
std::vector<Step> ItemEquipping() {
  return {
      {.id = 400,
       .name = "ItemEquiping.PressEquipButtonForItemEquip",
       .control = inventoryButton,
       .text = "go_equip_item_inventory",
       .transitions = {{"Equipment", "ItemEquiping.SelectItemSlot"},
                       {PortalUsed, "ItemEquiping.AwaitingReturnIngameOrDuingeons"}},
       .ignores = {"Ingame", BagPressed}},
      WaitForBossFight({.id = 401,
                        .name = "ItemEquiping.AwaitingReturnIngameOrDuingeons",
                        .kind = Kind::Detour,
                        .transitions = {{"Dungeons", "ItemEquiping.PressEquipmentFooterButton"}}},
                       interruptedStep),
      // Never begins, because the game has no screen "Dungeons" that leads here.
      {.id = 402,
       .name = "ItemEquiping.PressEquipmentFooterButton",
       .control = equipmentTab,
       .isDark = true,
       .text = "equip_item_inventory",
       .side = Top,
       .transitions = {{"Equipment", "ItemEquiping.SelectItemSlot"}}},
      {.id = 410,
       .name = "ItemEquiping.SelectItemSlot",
       .control = "Slots/Armguard",
       .isDark = true,
       .text = "equip_item_select_slot",
       .transitions = {{pressed, "ItemEquiping.SloInfoPressEquipButton"}},
       .ignores = {"Equipment", "ItemChanging"}},
      {.id = 420,
       .name = "ItemEquiping.SloInfoPressEquipButton",
       .control = "ItemChangingView/Content/Inventory/View/Things/Card/Equip",
       .isDark = true,
       .text = "equip_item",
       .transitions = {{pressed, "ItemSelling.AwaitingReturnEquipment"}}},
      {.id = 430,
       .name = "ItemSelling.AwaitingReturnEquipment",
       .resumeAt = "Loading.ItemSelling",
       .control = "ItemChangingView/Content/Close",
       .isDark = true,
       .text = "tower_summary",  // despite its name, this text asks the player to close the window
       .transitions = {{"Equipment", "ItemSelling.PressInventoryFooterButton"},
                       {"ItemChanging closed", "ItemSelling.PressInventoryFooterButton"}}},
  };
}

// Sell another piece.
std::vector<Step> ItemSelling() {
  return {
      {.id = 431,
       .name = "ItemSelling.PressEquipButtonForItemSelling",
       .control = inventoryButton,
       .transitions = {{"Equipment", "ItemSelling.PressInventoryFooterButton"},
                       {PortalUsed, "ItemEquiping.AwaitingReturnIngameOrDuingeons"}},
       .ignores = {"Ingame", BagPressed}},
      {.id = 440,
       .name = "ItemSelling.PressInventoryFooterButton",
       .control = inventoryTab,
       .isDark = true,
       .text = "open_inventory_sale_item",
       .side = Top,
       .transitions = {{"Inventory", "ItemSelling.SelectItem"}}},
      {.id = 450,
       .name = "ItemSelling.SelectItem",
       .gift = Gift::GlovesIfNone,
       .control = lastGear,
       .isDark = true,
       .text = "select_sale_item",
       .transitions = {{"ItemInfo", "ItemEquiping.ItemInfoPressSellButton"}}},
      {.id = 460,
       .name = "ItemEquiping.ItemInfoPressSellButton",
       .control = "InventoryItemInfoView/Content/Card/Buttons/Sell",
       .isDark = true,
       .transitions = {{pressed, "ItemEquiping.Summary"}, {"Ingame", "ItemSelling.PressEquipButtonForItemSelling"}}},
      {.id = 465,
       .name = "ItemEquiping.Summary",
       .kind = Kind::Summary,
       .resumeAt = "SkillUpgrading.AddResourcesOrSkip",
       .countsForAllHeroes = true,
       .text = "item_equiping_summary",
       .transitions = {{"Ingame", "SkillUpgrading.AddResourcesOrSkip"}}},
  };
}

// The next lesson needs level 5. There is a step that waits in the run, one on the skills screen, one in the window of
// a skill, and one for all other screens. (Those for the skills never begin: the screen is locked until the lesson
// ends.)
std::vector<Step> SkillUpgradingStart() {
  return {
      {.id = 505,
       .name = "SkillUpgrading.AddResourcesOrSkip",
       .skipIf = HasUpgradedSkill,
       .skipTo = "InteractiveItem.AwaitingLevel6",
       .gift = Gift::SkillGold,
       .resumeAt = "Loading.SkillUpgrading",
       .countsForAllHeroes = true,
       .transitions = {{immediately, "SkillUpgrading.AwaitingLevel5Ingame"}}},
      WaitForLevel(5, {.id = 500,
                       .name = "SkillUpgrading.AwaitingLevel5Ingame",
                       .transitions = {{levelReached, "SkillUpgrading.PressEquipButtonForSkillUpgrade"},
                                       {"Equipment", "SkillUpgrading.AwaitingReturnToIngameOrSkills"},
                                       {"BossDefeated", "SkillUpgrading.AwaitingReturnIngameOrDuingeons"},
                                       {PortalUsed, "SkillUpgrading.AwaitingReturnIngameOrDuingeons"}},
                       .ignores = {"Ingame", BagPressed}}),
      WaitForLevel(5, {.id = 501,
                       .name = "SkillUpgrading.AwaitingLevel5InSkills",
                       .transitions = {{levelReached, "SkillUpgrading.SelectSkillCardOrPressUpgrade"},
                                       {"SkillInfo", "SkillUpgrading.AwaitingLevel5InSkillInfo"},
                                       {"Ingame", "SkillUpgrading.AwaitingLevel5Ingame"},
                                       {"Inventory", "SkillUpgrading.AwaitingReturnToIngameOrSkills"},
                                       {"Equipment", "SkillUpgrading.AwaitingReturnToIngameOrSkills"}},
                       .ignores = {ElementChosen, SlotChoiceStarted, SkillLearned}}),
      WaitForLevel(5, {.id = 502,
                       .name = "SkillUpgrading.AwaitingLevel5InSkillInfo",
                       .transitions = {{levelReached, "SkillUpgrading.PressUpgradeButtonOrCloseSkillInfo"},
                                       {"SkillInfo closed", "SkillUpgrading.AwaitingLevel5InSkills"},
                                       {SlotChosen, "SkillUpgrading.AwaitingLevel5InSkills"},
                                       {SlotChoiceCancelled, "SkillUpgrading.AwaitingLevel5InSkills"}},
                       .ignores = {SlotChoiceStarted, SkillLearned}}),
      WaitForLevel(5, {.id = 503,
                       .name = "SkillUpgrading.AwaitingReturnToIngameOrSkills",
                       .transitions = {{"Skills", "SkillUpgrading.AwaitingLevel5InSkills"},
                                       {"Ingame", "SkillUpgrading.AwaitingLevel5Ingame"}},
                       .ignores = {otherWindow}}),
      WaitForBossFight({.id = 504, .name = "SkillUpgrading.AwaitingReturnIngameOrDuingeons"},
                       "SkillUpgrading.AwaitingLevel5Ingame"),
  };
}

// Upgrade a skill, unless the player has already done so.
std::vector<Step> SkillUpgrading() {
  return {
      {.id = 510,
       .name = "SkillUpgrading.PressEquipButtonForSkillUpgrade",
       .skipIf = HasUpgradedSkill,
       .skipTo = "InteractiveItem.AwaitingLevel6",
       .control = inventoryButton,
       .transitions = {{"Equipment", "SkillUpgrading.AwaitingReturnIngameOrSkills"},
                       {"BossDefeated", "SkillUpgrading.AwaitingReturnIngameOrDuingeons"},
                       {PortalUsed, "SkillUpgrading.AwaitingReturnIngameOrDuingeons"}},
       .ignores = {"Ingame", BagPressed}},
      // Takes the player from their gear to their skills.
      {.id = 511,
       .name = "SkillUpgrading.AwaitingReturnIngameOrSkills",
       .gift = Gift::OpenSkills,
       .transitions = {{"Skills", "SkillUpgrading.SelectSkillCardOrPressUpgrade", CanUpgradeFirst},
                       {"Skills", "SkillUpgrading.SelectSkillTab"},
                       {"Ingame", "SkillUpgrading.PressEquipButtonForSkillUpgrade"}},
       .ignores = {otherWindow}},
      // Upgrade the skill in the list, or open its window.
      {.id = 520,
       .name = "SkillUpgrading.SelectSkillCardOrPressUpgrade",
       .control = firstSkill,
       .text = "select_skill_to_upgrate",
       .transitions = {{SkillUpgraded, "SkillUpgrading.Summary"},
                       {"SkillInfo", "SkillUpgrading.PressUpgradeButtonOrCloseSkillInfo"},
                       {ElementChosen, "SkillUpgrading.SelectSkillCardOrPressUpgrade", CanUpgradeFirst},
                       {ElementChosen, "SkillUpgrading.SelectSkillTab"},
                       {"Ingame", "SkillUpgrading.PressEquipButtonForSkillUpgrade"},
                       {"Inventory", "SkillUpgrading.AwaitingReturnIngameOrSkills"},
                       {"Equipment", "SkillUpgrading.AwaitingReturnIngameOrSkills"}},
       .ignores = {SkillLearned}},
      // None of the skills in the list can be upgraded. Choose another tab.
      {.id = 521,
       .name = "SkillUpgrading.SelectSkillTab",
       .skipIf = HasUpgradedSkill,
       .skipTo = "InteractiveItem.AwaitingLevel6",
       .control = upgradableTab,
       .transitions = {{SkillUpgraded, "SkillUpgrading.Summary"},
                       {"SkillInfo", "SkillUpgrading.PressUpgradeButtonOrCloseSkillInfo"},
                       {ElementChosen, "SkillUpgrading.SelectSkillCardOrPressUpgrade", CanUpgradeFirst},
                       {"Ingame", "SkillUpgrading.PressEquipButtonForSkillUpgrade"},
                       {"Inventory", "SkillUpgrading.AwaitingReturnIngameOrSkills"},
                       {"Equipment", "SkillUpgrading.AwaitingReturnIngameOrSkills"}},
       .ignores = {ElementChosen, SkillLearned}},
      // The window of a skill is open. The player can upgrade it there, or go back to the list.
      {.id = 530,
       .name = "SkillUpgrading.PressUpgradeButtonOrCloseSkillInfo",
       .transitions = {{SkillUpgraded, "SkillUpgrading.Summary"},
                       {"SkillInfo closed", "SkillUpgrading.SelectSkillCardOrPressUpgrade", CanUpgradeFirst},
                       {"SkillInfo closed", "SkillUpgrading.SelectSkillTab"},
                       {SlotChosen, "SkillUpgrading.SelectSkillCardOrPressUpgrade", CanUpgradeFirst},
                       {SlotChosen, "SkillUpgrading.SelectSkillTab"},
                       {SlotChoiceCancelled, "SkillUpgrading.SelectSkillCardOrPressUpgrade", CanUpgradeFirst},
                       {SlotChoiceCancelled, "SkillUpgrading.SelectSkillTab"}},
       .ignores = {SlotChoiceStarted, SkillLearned}},
      {.id = 535,
       .name = "SkillUpgrading.Summary",
       .kind = Kind::Summary,
       .resumeAt = "Loading.AwaitingLevel7ReturnIngame",
       .countsForAllHeroes = true,
       .text = "upgrading_skill_summary",
       .transitions = {{"Ingame", "InteractiveItem.AwaitingLevel6"}}},
  };
}

// From level 6: interactive objects appear in the dungeon, the first one a bonus entrance.
std::vector<Step> InteractiveItem() {
  return {
      WaitForLevel(6, {.id = 600,
                       .name = "InteractiveItem.AwaitingLevel6ReturnIngame",
                       .resumeAt = "Loading.AwaitingLevel7ReturnIngame",
                       .countsForAllHeroes = true,
                       .transitions = {{"Ingame", "InteractiveItem.AwaitingLevel6"}},
                       .ignores = {otherWindow}}),
      WaitForLevel(6, {.id = 601,
                       .name = "InteractiveItem.AwaitingLevel6",
                       .transitions = {{levelReached, "InteractiveItem.AwaitingInteractivesSpawn"},
                                       {otherWindow, "InteractiveItem.AwaitingLevel6ReturnIngame"}},
                       .ignores = {"Ingame"}}),
      {.id = 602,
       .name = "InteractiveItem.AwaitingInteractivesSpawn",
       .canDie = true,
       .transitions = {{ObjectNear, "InteractiveItem.PressOnInteractiveItem"}},
       .ignores = {otherWindow}},
      // Opening the settings, for example, doesn't end this step: the object is still near. If its notice disappears,
      // that is reported as `ObjectGone`.
      {.id = 610,
       .name = "InteractiveItem.PressOnInteractiveItem",
       .control = "Notices/BonusEntrance",
       .canDie = true,
       .transitions = {{ObjectUsed, "Achievments.AwaitingLevel7Ingame"},
                       {ObjectGone, "InteractiveItem.AwaitingInteractivesSpawn"}},
       .ignores = {otherWindow}},
  };
}

}  // namespace

std::vector<Step> FirstLessons() {
  return Join({Greeting(), SkillLearning(), SkillEquipping(), FirstBossFight(), ItemEquipping(), ItemSelling(),
               SkillUpgradingStart(), SkillUpgrading(), InteractiveItem()});
}

}  // namespace tutorial
