#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"

// The lessons up to level 6. The player stays in the dungeon, and only leaves it for the screens with their gear and
// skills: the hall is still locked.
//
// Read each lesson like a storyboard. A row is a step: a hand points at the `control` that the player should press, and
// the moth says the `text`. The first of its `transitions` is the usual way on, mostly to the next row. The others are
// for players who do something else:
//
//   {.id = learnSkill,
//    .control = firstSkill,
//    .text = "unlock_skill_card",
//    .transitions = {{SkillLearned, chooseSkill},                 // learned it: next, they choose it to equip it
//                    {"SkillInfo", closeSkillInfo},               // opened another window: they have to close it
//                    {ElementChosen, learnSkill, CanLearnFirst},  // chose a tab with another skill to learn: stay here
//                    {ElementChosen, chooseTabToLearn}}}          // chose any other tab: back to choosing a tab
//
// If an event is listed twice, the first transition whose condition is true counts. Events that aren't listed change
// nothing.
//
// `resumeAt` saves the player's progress. It is the step with which the next session starts, to wait until the dungeon
// has loaded.
namespace tutorial {

namespace {

using namespace app::actions;
using namespace events;
using namespace ids;
using enum Condition;

constexpr const char* firstSkill = "Main/Cards/*/Purchase";

std::vector<Step> Greeting() {
  return {{.id = greet, .text = "greetings", .transitions = {{inDungeon, waitForLevel2}}}};
}

// The inventory button leads to the skills, as long as the player can't change their gear.
std::vector<Step> SkillLearning() {
  return {
      {.id = resumeLearning, .transitions = {{inDungeon, waitForLevel2}}},
      {.id = waitForLevel2,
       .kind = Kind::Waits,
       .level = 2,
       .resumeAt = resumeLearning,
       .countsForAllHeroes = true,
       .canDie = true,
       .transitions = {{levelReached, openSkillsToLearn}}},
      {.id = openSkillsToLearn, .control = inventoryButton, .transitions = {{BagPressed, chooseTabToLearn}}},
      {.id = chooseTabToLearn,
       .skip = Skip{.when = HasUnequippedSkill, .to = chooseSkill},
       .control = "Tabs/Air",
       .text = "select_skill_school_to_upgrate",
       .transitions = {{ElementChosen, learnSkill, CanLearnFirst},
                       {"Skills", learnSkill, CanLearnFirst},
                       {SkillLearned, chooseSkill},
                       {"SkillInfo", closeSkillInfo},
                       {inDungeon, openSkillsToLearn}}},
      {.id = learnSkill,
       .skip = Skip{.when = HasUnequippedSkill, .to = chooseSkill},
       .control = firstSkill,
       .text = "unlock_skill_card",
       .transitions = {{SkillLearned, chooseSkill},
                       {"SkillInfo", learnSkillInInfo, CanLearnShown},
                       {"SkillInfo", closeSkillInfo},
                       {ElementChosen, learnSkill, CanLearnFirst},
                       {ElementChosen, chooseTabToLearn},
                       {inDungeon, openSkillsToLearn}}},
      // The player has opened the window of the skill instead, where they can learn it as well.
      {.id = learnSkillInInfo,
       .control = "SkillInfoView/Content/Buttons/Purchase",
       .transitions = {{SkillLearned, equipSkill}, {"SkillInfo closed", learnSkill}, {inDungeon, openSkillsToLearn}}},
      // The player has opened the window of a skill that they can't learn yet.
      {.id = closeSkillInfo,
       .kind = Kind::Detour,
       .transitions = {{"SkillInfo closed", interruptedStep},
                       {SlotChosen, interruptedStep},
                       {SlotChoiceCancelled, interruptedStep},
                       {SkillLearned, equipSkill}}},
  };
}

std::vector<Step> SkillEquipping() {
  return {
      {.id = resumeEquippingSkill, .transitions = {{inDungeon, openSkillsToEquip}}},
      {.id = openSkillsToEquip, .control = inventoryButton, .transitions = {{BagPressed, chooseSkill}}},
      {.id = chooseSkill,
       .skip = Skip{.when = HasEquippedAllSkills, .to = endLearning},
       .resumeAt = resumeEquippingSkill,
       .control = unequippedSkill,
       .isDark = true,
       .text = "click_skill_card",
       .transitions = {{"SkillInfo", equipSkill}, {SlotChosen, endLearning}, {inDungeon, openSkillsToEquip}}},
      {.id = equipSkill,
       .resumeAt = resumeEquippingSkill,
       .control = "SkillInfoView/Content/Buttons/Select",
       .isDark = true,
       .transitions = {{SlotChoiceStarted, chooseSkillSlot},
                       {SlotChosen, endLearning},
                       {"SkillInfo closed", chooseSkill},
                       {inDungeon, openSkillsToEquip}}},
      {.id = chooseSkillSlot,
       .control = freeSlot,
       .transitions = {{SlotChosen, endLearning}, {SlotChoiceCancelled, chooseSkill}}},
      {.id = endLearning,
       .kind = Kind::Summary,
       .resumeAt = resumeBeforeBoss,
       .countsForAllHeroes = true,
       .text = "skill_unlocking_summary",
       .transitions = {{inDungeon, waitForLevel3}}},
  };
}

// The scrolls for the portal are a gift, and the hero can't die.
std::vector<Step> FirstBossFight() {
  return {
      {.id = resumeBeforeBoss, .transitions = {{inDungeon, waitForLevel3}}},
      {.id = waitForLevel3,
       .kind = Kind::Waits,
       .level = 3,
       .canDie = true,
       .transitions = {{levelReached, goToBoss}, {BagPressed, visitGear}}},
      {.id = goToBoss,
       .gift = Gift::Scrolls,
       .control = "PortalProgress/Portal",
       .text = "go_boss_fight",
       .isDismissible = true,
       .transitions = {{PortalUsed, fightBoss}, {BagPressed, visitGear}}},
      // The player looks at their gear before the fight.
      {.id = visitGear, .kind = Kind::Detour, .transitions = {{inDungeon, interruptedStep}, {otherWindow, visitGear}}},
      {.id = fightBoss, .transitions = {{"fight won", takeLoot}}},
      // Begins as soon as the hero has won. So it is saved together with the loot, which can't be won twice.
      {.id = takeLoot, .resumeAt = resumeEquippingGear, .transitions = {{"BossDefeated closed", returnToDungeon}}},
      {.id = returnToDungeon, .transitions = {{inDungeon, openGearToEquip}}},
  };
}

std::vector<Step> GearEquipping() {
  return {
      {.id = resumeEquippingGear, .transitions = {{inDungeon, openGearToEquip}}},
      {.id = openGearToEquip,
       .control = inventoryButton,
       .text = "go_equip_item_inventory",
       .transitions = {{"Equipment", chooseGearSlot}, {PortalUsed, fightAnotherBoss}}},
      {.id = chooseGearSlot,
       .control = "Slots/Armguard",
       .isDark = true,
       .text = "equip_item_select_slot",
       .transitions = {{pressed, equipGear}}},
      {.id = equipGear,
       .control = "ItemChangingView/Content/Inventory/View/Things/Card/Equip",
       .isDark = true,
       .text = "equip_item",
       .transitions = {{pressed, closeGearChoice}}},
      {.id = closeGearChoice,
       .resumeAt = resumeSelling,
       .control = "ItemChangingView/Content/Close",
       .isDark = true,
       .text = "tower_summary",  // despite its name, this text asks the player to close the window
       .transitions = {{"ItemChanging closed", openInventoryToSell}, {"Equipment", openInventoryToSell}}},
      // Instead of opening their gear, to equip it or to sell some, the player fights the next boss.
      {.id = fightAnotherBoss,
       .kind = Kind::Detour,
       .canDie = true,
       .transitions = {{"BossDefeated closed", interruptedStep},
                       {"DefeatedInterface closed", interruptedStep},
                       {otherWindow, fightAnotherBoss}}},
  };
}

std::vector<Step> GearSelling() {
  return {
      {.id = resumeSelling,
       .transitions = {{inDungeon, openGearToSell},
                       {"Equipment", openInventoryToSell},
                       {"Inventory", chooseItemToSell}}},
      {.id = openGearToSell,
       .control = inventoryButton,
       .transitions = {{"Equipment", openInventoryToSell}, {PortalUsed, fightAnotherBoss}}},
      {.id = openInventoryToSell,
       .control = inventoryTab,
       .isDark = true,
       .text = "open_inventory_sale_item",
       .isTextAtTop = true,
       .transitions = {{"Inventory", chooseItemToSell}}},
      {.id = chooseItemToSell,
       .gift = Gift::GlovesIfNone,
       .control = lastGear,
       .isDark = true,
       .text = "select_sale_item",
       .transitions = {{"ItemInfo", sellItem}}},
      {.id = sellItem,
       .control = "InventoryItemInfoView/Content/Card/Buttons/Sell",
       .isDark = true,
       .transitions = {{pressed, endSelling}, {inDungeon, openGearToSell}}},
      {.id = endSelling,
       .kind = Kind::Summary,
       .resumeAt = giveGoldToUpgrade,
       .countsForAllHeroes = true,
       .text = "item_equiping_summary",
       .transitions = {{inDungeon, giveGoldToUpgrade}}},
  };
}

// Players who have already upgraded a skill skip this lesson. The others get the gold for it, and then play until
// level 5.
std::vector<Step> SkillUpgradingStart() {
  return {
      {.id = giveGoldToUpgrade,
       .skip = Skip{.when = HasUpgradedSkill, .to = waitForLevel6},
       .gift = Gift::SkillGold,
       .resumeAt = resumeUpgrading,
       .countsForAllHeroes = true,
       .transitions = {{immediately, waitForLevel5}}},
      {.id = resumeUpgrading, .transitions = {{inDungeon, waitForLevel5}}},
      {.id = waitForLevel5,
       .kind = Kind::Waits,
       .level = 5,
       .canDie = true,
       .transitions = {{levelReached, openGearToUpgrade},
                       {"Equipment", waitForLevel5Elsewhere},
                       {PortalUsed, fightBeforeUpgrading},
                       {"BossDefeated", fightBeforeUpgrading}}},
      // The player is looking at their gear. The lesson begins when they are back.
      {.id = waitForLevel5Elsewhere,
       .kind = Kind::Waits,
       .level = 5,
       .canDie = true,
       .transitions = {{inDungeon, waitForLevel5}, {otherWindow, waitForLevel5Elsewhere}}},
      {.id = fightBeforeUpgrading,
       .canDie = true,
       .transitions = {{"BossDefeated closed", waitForLevel5},
                       {"DefeatedInterface closed", waitForLevel5},
                       {otherWindow, fightBeforeUpgrading}}},
  };
}

std::vector<Step> SkillUpgrading() {
  return {
      {.id = openGearToUpgrade,
       .skip = Skip{.when = HasUpgradedSkill, .to = waitForLevel6},
       .control = inventoryButton,
       .transitions = {{"Equipment", openSkillsToUpgrade},
                       {PortalUsed, fightBeforeUpgrading},
                       {"BossDefeated", fightBeforeUpgrading}}},
      // The gift takes the player from their gear to their skills.
      {.id = openSkillsToUpgrade,
       .gift = Gift::OpenSkills,
       .transitions = {{"Skills", upgradeSkill, CanUpgradeFirst},
                       {"Skills", chooseTabToUpgrade},
                       {inDungeon, openGearToUpgrade},
                       {otherWindow, openSkillsToUpgrade}}},
      {.id = upgradeSkill,
       .control = firstSkill,
       .text = "select_skill_to_upgrate",
       .transitions = {{SkillUpgraded, endUpgrading},
                       {"SkillInfo", upgradeSkillInInfo},
                       {ElementChosen, upgradeSkill, CanUpgradeFirst},
                       {ElementChosen, chooseTabToUpgrade},
                       {"Equipment", openSkillsToUpgrade},
                       {"Inventory", openSkillsToUpgrade},
                       {inDungeon, openGearToUpgrade}}},
      // The first skill on this tab can't be upgraded, so the player needs another tab.
      {.id = chooseTabToUpgrade,
       .skip = Skip{.when = HasUpgradedSkill, .to = waitForLevel6},
       .control = upgradableTab,
       .transitions = {{ElementChosen, upgradeSkill, CanUpgradeFirst},
                       {SkillUpgraded, endUpgrading},
                       {"SkillInfo", upgradeSkillInInfo},
                       {"Equipment", openSkillsToUpgrade},
                       {"Inventory", openSkillsToUpgrade},
                       {inDungeon, openGearToUpgrade}}},
      // The player has opened the window of a skill instead, where they can upgrade it as well.
      {.id = upgradeSkillInInfo,
       .transitions = {{SkillUpgraded, endUpgrading},
                       {"SkillInfo closed", upgradeSkill, CanUpgradeFirst},
                       {"SkillInfo closed", chooseTabToUpgrade},
                       {SlotChosen, upgradeSkill, CanUpgradeFirst},
                       {SlotChosen, chooseTabToUpgrade},
                       {SlotChoiceCancelled, upgradeSkill, CanUpgradeFirst},
                       {SlotChoiceCancelled, chooseTabToUpgrade}}},
      {.id = endUpgrading,
       .kind = Kind::Summary,
       .resumeAt = resumeBeforeObject,
       .countsForAllHeroes = true,
       .text = "upgrading_skill_summary",
       .transitions = {{inDungeon, waitForLevel6}}},
  };
}

// From level 6, there are objects in the dungeon that the player can use. The first one is the entrance of a bonus
// room.
std::vector<Step> ObjectInDungeon() {
  return {
      {.id = resumeBeforeObject, .transitions = {{inDungeon, waitForLevel6}}},
      {.id = waitForLevel6,
       .kind = Kind::Waits,
       .level = 6,
       .canDie = true,
       .transitions = {{levelReached, waitForObject},
                       {inDungeon, waitForLevel6},
                       {otherWindow, waitForLevel6Elsewhere}}},
      {.id = waitForLevel6Elsewhere,
       .kind = Kind::Waits,
       .level = 6,
       .resumeAt = resumeBeforeObject,
       .countsForAllHeroes = true,
       .canDie = true,
       .transitions = {{inDungeon, waitForLevel6}, {otherWindow, waitForLevel6Elsewhere}}},
      {.id = waitForObject, .canDie = true, .transitions = {{ObjectNear, useObject}, {otherWindow, waitForObject}}},
      // If a window opens, the object is still near. If the hero walks on, it is gone.
      {.id = useObject,
       .control = "Notices/BonusEntrance",
       .canDie = true,
       .transitions = {{ObjectUsed, questsStart.waitInRun}, {ObjectGone, waitForObject}, {otherWindow, useObject}}},
  };
}

}  // namespace

std::vector<Step> FirstLessons() {
  return Join({Greeting(), SkillLearning(), SkillEquipping(), FirstBossFight(), GearEquipping(), GearSelling(),
               SkillUpgradingStart(), SkillUpgrading(), ObjectInDungeon()});
}

}  // namespace tutorial
