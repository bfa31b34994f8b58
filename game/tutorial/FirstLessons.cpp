#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

// The lessons up to level 6. The hall is still locked. The player stays in the dungeon, and only leaves it for the
// screens with their gear and skills.
//
// Read each lesson like a storyboard. A row is a step: a hand points at the `control` that the player should press, and
// the moth says the `text`. Then one of the `transitions` leads to the next step. The first one is the usual way on.
// The others are for players who do something else:
//
//   {.id = learnSkill,
//    .control = firstSkill,
//    .text = "unlock_skill_card",
//    .transitions = {{SkillLearned, chooseSkill},                     // learned the skill: next, they equip it
//                    {"SkillInfo", learnSkillInInfo, CanLearnShown},  // opened the window "SkillInfo" instead, and can
//                                                                     // learn the skill shown there
//                    {"SkillInfo", closeSkillInfo}}}                  // the same, but they can't learn it
//
// Events that aren't listed change nothing. If a transition leads to its own step, the step goes on, too. It says that
// the event is expected: then it neither counts as `OtherWindow`, nor is it reported to analytics.
//
// There are three special kinds of steps:
//
//   Kind::Waiting   Between two lessons, the player plays freely. `.untilLevel = 3` sends `LevelReached` at level 3.
//   Kind::Detour    Interrupts another step. `interruptedStep` leads back to it.
//   Kind::Summary   Sums up the lesson, and then sends the player back to the dungeon.
//
// Some rows say more:
//
//   .skip       If the condition is true, this step never begins, but another one instead.
//   .effect     What the step does for the player when it begins
//   .resumeAt   If the player quits from now on, the next session starts with that step. It waits until the dungeon has
//               loaded, and then leads back into the lesson.
//   .isDark     Everything except the control is dark and can't be pressed.
//   .canDie     The hero can die. Otherwise, they only can during waiting steps.
namespace tutorial {

namespace {

using namespace app::actions;
using namespace events;
using namespace ids;
using enum Condition;

constexpr const char* firstSkill = "Main/Cards/*/Purchase";

std::vector<Step> Greeting() {
  return {{.id = greet, .text = "greetings", .transitions = {{InDungeon, waitForLevel2}}}};
}

// The inventory button leads to the skills, as long as the player can't change their gear.
std::vector<Step> SkillLearning() {
  return {
      {.id = resumeLearning, .transitions = {{InDungeon, waitForLevel2}}},
      {.id = waitForLevel2,
       .kind = Kind::Waiting,
       .untilLevel = 2,
       .resumeAt = resumeLearning,
       .transitions = {{LevelReached, openSkillsToLearn}}},
      {.id = openSkillsToLearn, .control = inventoryButton, .transitions = {{InventoryPressed, chooseTabToLearn}}},
      {.id = chooseTabToLearn,
       .skip = Skip{.when = HasUnequippedSkill, .to = chooseSkill},
       .control = "Tabs/Air",
       .text = "select_skill_school_to_upgrate",
       .transitions = {{ElementChosen, learnSkill, CanLearnFirst},
                       {"Skills", learnSkill, CanLearnFirst},
                       {SkillLearned, chooseSkill},
                       {"SkillInfo", closeSkillInfo},
                       {InDungeon, openSkillsToLearn}}},
      {.id = learnSkill,
       .skip = Skip{.when = HasUnequippedSkill, .to = chooseSkill},
       .control = firstSkill,
       .text = "unlock_skill_card",
       .transitions = {{SkillLearned, chooseSkill},
                       {"SkillInfo", learnSkillInInfo, CanLearnShown},
                       {"SkillInfo", closeSkillInfo},
                       {ElementChosen, chooseTabToLearn, CannotLearnFirst},
                       {InDungeon, openSkillsToLearn}}},
      // The player has opened the window of the skill instead, where they can learn it as well.
      {.id = learnSkillInInfo,
       .control = "SkillInfoView/Content/Buttons/Purchase",
       .transitions = {{SkillLearned, equipSkill}, {"SkillInfo closed", learnSkill}, {InDungeon, openSkillsToLearn}}},
      // In one of the first two steps, the player has opened the window of another skill. They may even learn that one.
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
      {.id = resumeEquippingSkill, .transitions = {{InDungeon, openSkillsToEquip}}},
      {.id = openSkillsToEquip, .control = inventoryButton, .transitions = {{InventoryPressed, chooseSkill}}},
      {.id = chooseSkill,
       .skip = Skip{.when = HasEquippedAllSkills, .to = endLearning},
       .resumeAt = resumeEquippingSkill,
       .control = unequippedSkill,
       .isDark = true,
       .text = "click_skill_card",
       .transitions = {{"SkillInfo", equipSkill}, {SlotChosen, endLearning}, {InDungeon, openSkillsToEquip}}},
      {.id = equipSkill,
       .resumeAt = resumeEquippingSkill,
       .control = "SkillInfoView/Content/Buttons/Select",
       .isDark = true,
       .transitions = {{SlotChoiceStarted, chooseSkillSlot},
                       {SlotChosen, endLearning},
                       {"SkillInfo closed", chooseSkill},
                       {InDungeon, openSkillsToEquip}}},
      {.id = chooseSkillSlot,
       .control = freeSlot,
       .transitions = {{SlotChosen, endLearning}, {SlotChoiceCancelled, chooseSkill}}},
      {.id = endLearning,
       .kind = Kind::Summary,
       .resumeAt = resumeBeforeBoss,
       .text = "skill_unlocking_summary",
       .transitions = {{InDungeon, waitForLevel3}}},
  };
}

// Scrolls fill the portal that leads to the boss. The player gets all of them, and the hero can't die in the fight.
std::vector<Step> FirstBossFight() {
  return {
      {.id = resumeBeforeBoss, .transitions = {{InDungeon, waitForLevel3}}},
      {.id = waitForLevel3,
       .kind = Kind::Waiting,
       .untilLevel = 3,
       .transitions = {{LevelReached, goToBoss}, {InventoryPressed, visitGear}}},
      {.id = goToBoss,
       .effect = Effect::GiveScrolls,
       .control = "PortalProgress/Portal",
       .text = "go_boss_fight",
       .isDismissible = true,
       .transitions = {{PortalUsed, fightBoss}, {InventoryPressed, visitGear}}},
      // The player looks at their gear before the fight.
      {.id = visitGear, .kind = Kind::Detour, .transitions = {{InDungeon, interruptedStep}, {OtherWindow, visitGear}}},
      {.id = fightBoss, .transitions = {{FightWon, takeLoot}}},
      // Begins as soon as the hero has won. So it is saved together with the loot, which can't be won twice.
      {.id = takeLoot, .resumeAt = resumeEquippingGear, .transitions = {{"BossDefeated closed", returnToDungeon}}},
      {.id = returnToDungeon, .transitions = {{InDungeon, openGearToEquip}}},
  };
}

std::vector<Step> GearEquipping() {
  return {
      {.id = resumeEquippingGear, .transitions = {{InDungeon, openGearToEquip}}},
      {.id = openGearToEquip,
       .control = inventoryButton,
       .text = "go_equip_item_inventory",
       .transitions = {{"Equipment", chooseGearSlot}, {PortalUsed, fightAnotherBoss}}},
      {.id = chooseGearSlot,
       .control = "Slots/Armguard",
       .isDark = true,
       .text = "equip_item_select_slot",
       .transitions = {{Pressed, equipGear}}},
      {.id = equipGear,
       .control = "ItemChangingView/Content/Inventory/View/Things/Card/Equip",
       .isDark = true,
       .text = "equip_item",
       .transitions = {{Pressed, closeGearChoice}}},
      {.id = closeGearChoice,
       .resumeAt = resumeSelling,
       .control = "ItemChangingView/Content/Close",
       .isDark = true,
       .text = "tower_summary",  // despite its name, this text asks the player to close the window
       .transitions = {{"ItemChanging closed", openInventoryToSell}, {"Equipment", openInventoryToSell}}},
      FightBoss(fightAnotherBoss, interruptedStep),  // also during the next lesson
  };
}

std::vector<Step> GearSelling() {
  return {
      {.id = resumeSelling,
       .transitions = {{InDungeon, openGearToSell},
                       {"Equipment", openInventoryToSell},  // the player is already there
                       {"Inventory", chooseItemToSell}}},   // the same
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
       .effect = Effect::GiveGlovesIfNone,
       .control = lastGear,
       .isDark = true,
       .text = "select_sale_item",
       .transitions = {{"ItemInfo", sellItem}}},
      {.id = sellItem,
       .control = "InventoryItemInfoView/Content/Card/Buttons/Sell",
       .isDark = true,
       .transitions = {{Pressed, endSelling}, {InDungeon, openGearToSell}}},
      {.id = endSelling,
       .kind = Kind::Summary,
       .resumeAt = giveGoldToUpgrade,
       .text = "item_equiping_summary",
       .transitions = {{InDungeon, giveGoldToUpgrade}}},
  };
}

// Before the lesson on upgrading a skill, the player gets the gold for it, and then plays until level 5. Players who
// have already upgraded one skip all that.
std::vector<Step> SkillUpgradingStart() {
  return {
      // Until now, the next session would have started with this step. From now on, it starts with another one, so that
      // the player doesn't get the gold again.
      {.id = giveGoldToUpgrade,
       .skip = Skip{.when = HasUpgradedSkill, .to = waitForLevel6},
       .effect = Effect::GiveSkillGold,
       .resumeAt = resumeUpgrading,
       .transitions = {{Immediately, waitForLevel5}}},
      {.id = resumeUpgrading, .transitions = {{InDungeon, waitForLevel5}}},
      {.id = waitForLevel5,
       .kind = Kind::Waiting,
       .untilLevel = 5,
       .transitions = {{LevelReached, openGearToUpgrade},
                       {"Equipment", waitForLevel5Elsewhere},
                       {PortalUsed, fightBeforeUpgrading},
                       {"BossDefeated", fightBeforeUpgrading}}},
      // The player is looking at their gear. The lesson begins when they are back.
      {.id = waitForLevel5Elsewhere,
       .kind = Kind::Waiting,
       .transitions = {{InDungeon, waitForLevel5}, {OtherWindow, waitForLevel5Elsewhere}}},
      FightBoss(fightBeforeUpgrading, waitForLevel5),
  };
}

// The button for the skills is still locked. So the player opens their gear, and the tutorial takes them from there to
// the skills.
std::vector<Step> SkillUpgrading() {
  // If the first skill on the selected tab can't be upgraded, `upgradeSkill` is skipped, and the player needs another
  // tab. So the same events lead on from both of these steps.
  const std::vector<Transition> onSkillsScreen = {
      {SkillUpgraded, endUpgrading},      {"SkillInfo", upgradeSkillInInfo},  {ElementChosen, upgradeSkill},
      {"Equipment", openSkillsToUpgrade}, {"Inventory", openSkillsToUpgrade}, {InDungeon, openGearToUpgrade},
  };
  return {
      {.id = openGearToUpgrade,
       .skip = Skip{.when = HasUpgradedSkill, .to = waitForLevel6},
       .control = inventoryButton,
       .transitions = {{"Equipment", openSkillsToUpgrade},
                       {PortalUsed, fightBeforeUpgrading},
                       {"BossDefeated", fightBeforeUpgrading}}},
      {.id = openSkillsToUpgrade,
       .effect = Effect::OpenSkills,
       .transitions = {{"Skills", upgradeSkill}, {InDungeon, openGearToUpgrade}, {OtherWindow, openSkillsToUpgrade}}},
      {.id = upgradeSkill,
       .skip = Skip{.when = CannotUpgradeFirst, .to = chooseTabToUpgrade},
       .control = firstSkill,
       .text = "select_skill_to_upgrate",
       .transitions = onSkillsScreen},
      {.id = chooseTabToUpgrade,
       .skip = Skip{.when = HasUpgradedSkill, .to = waitForLevel6},
       .control = upgradableTab,
       .transitions = onSkillsScreen},
      // The player has opened the window of a skill instead, where they can upgrade it as well. If they equip the skill
      // there or just close the window, they are back on the skills screen.
      {.id = upgradeSkillInInfo,
       .transitions = {{SkillUpgraded, endUpgrading},
                       {"SkillInfo closed", upgradeSkill},
                       {SlotChosen, upgradeSkill},
                       {SlotChoiceCancelled, upgradeSkill}}},
      {.id = endUpgrading,
       .kind = Kind::Summary,
       .resumeAt = resumeBeforeObject,
       .text = "upgrading_skill_summary",
       .transitions = {{InDungeon, waitForLevel6}}},
  };
}

// From level 6, there are objects in the dungeon that the player can use. The first one is the entrance of a bonus
// room.
std::vector<Step> ObjectInDungeon() {
  return {
      {.id = resumeBeforeObject, .transitions = {{InDungeon, waitForLevel6}}},
      {.id = waitForLevel6,
       .kind = Kind::Waiting,
       .untilLevel = 6,
       .transitions = {{LevelReached, waitForObject},
                       {InDungeon, waitForLevel6},
                       {OtherWindow, waitForLevel6Elsewhere}}},
      // The player is on another screen. Saves their progress, because players who have skipped the lesson before this
      // one have also skipped its summary, which saves it for the others.
      {.id = waitForLevel6Elsewhere,
       .kind = Kind::Waiting,
       .resumeAt = resumeBeforeObject,
       .transitions = {{InDungeon, waitForLevel6}, {OtherWindow, waitForLevel6Elsewhere}}},
      {.id = waitForObject, .canDie = true, .transitions = {{ObjectNear, useObject}, {OtherWindow, waitForObject}}},
      // If a window opens, the object is still near. If the hero walks on, it is gone.
      {.id = useObject,
       .control = "Notices/BonusEntrance",
       .canDie = true,
       .transitions = {{ObjectUsed, questsStart.waitInRun}, {ObjectGone, waitForObject}, {OtherWindow, useObject}}},
  };
}

}  // namespace

std::vector<Step> FirstLessons() {
  return Join({Greeting(), SkillLearning(), SkillEquipping(), FirstBossFight(), GearEquipping(), GearSelling(),
               SkillUpgradingStart(), SkillUpgrading(), ObjectInDungeon()});
}

}  // namespace tutorial
