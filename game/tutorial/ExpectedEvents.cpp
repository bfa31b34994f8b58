#include "game/tutorial/ExpectedEvents.h"

#include <algorithm>

#include "game/app/PlayerActions.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

namespace {

using namespace app::actions;
using namespace events;
using namespace ids;

// These can happen at any time: the privacy notice opens on its own, and the other is sent on every visit to the hall.
constexpr std::string_view alwaysExpected[] = {"GDPRWindow", NoOfflineProgress};

// What players often do during a step without ending it. `OtherWindow` stands for any window, and anything in it.
struct ExpectedEvents {
  StepId step;
  std::vector<std::string_view> events;
};
const ExpectedEvents expected[] = {
    {loading, {"CommonInput"}},
    {closeLevelUp, {"LevelUp", "BossDefeated", InDungeon, InHall}},
    {greet, {"CharacterSelection", "CommonInput", InHall}},

    {waitForLevel2, {NoOffer}},
    {chooseTabToLearn, {SkillUpgraded}},
    {learnSkill, {"Skills", SkillUpgraded}},
    {learnSkillInInfo, {SkillUpgraded}},
    {closeSkillInfo, {SkillUpgraded, SlotChoiceStarted}},
    {chooseSkill, {"Skills", ElementChosen, SkillUpgraded}},
    {equipSkill, {"SkillInfo", SkillUpgraded}},

    {waitForLevel3, {InDungeon, NoOffer}},
    {visitGear, {OtherWindow}},
    {fightBoss, {InDungeon}},
    {takeLoot, {"BossDefeated"}},
    {openGearToEquip, {InDungeon, InventoryPressed}},
    {chooseGearSlot, {"Equipment", "ItemChanging"}},
    {openGearToSell, {InDungeon, InventoryPressed}},

    {waitForLevel5, {InDungeon, InventoryPressed, NoOffer}},
    {waitForLevel5Elsewhere, {OtherWindow}},
    {openGearToUpgrade, {InDungeon, InventoryPressed}},
    {openSkillsToUpgrade, {OtherWindow}},
    {upgradeSkill, {SkillLearned}},
    {chooseTabToUpgrade, {SkillLearned}},
    {upgradeSkillInInfo, {SkillLearned, SlotChoiceStarted}},

    {waitForLevel6Elsewhere, {OtherWindow}},
    {waitForObject, {OtherWindow}},
    {useObject, {OtherWindow}},

    {buyItem, {"ConfirmBuyWindow"}},
    {openGearToSharpen, {InHall}},
    {openSharpening, {"ItemSharpeningView"}},
    {rateAfterSharpening, {InDungeon}},
    {recycleItem, {"CraftResult"}},
    {otherScreenBeforeCrafting, {OtherWindow}},
    {craftItem, {"CraftResult"}},
    {rateAfterCrafting, {InDungeon}},
    {fightMazeBoss, {InDungeon}},
    {openGearToUnlock, {InHall}},
    {openGearWithOpenSocket, {InHall}},
    {unlockSocket, {"MessageWindowView"}},
    {fightTowerBoss, {InDungeon}},
    {rateAfterTower, {InDungeon}},
    {tutorialEnded, {OtherWindow}},
};

}  // namespace

bool IsExpected(std::string_view event, const Step& step) {
  const auto fits = [&](std::string_view each) { return each == event || each == OtherWindow; };
  if (std::ranges::any_of(alwaysExpected, fits)) return true;
  if (std::ranges::any_of(step.transitions, fits, &Transition::event)) return true;  // its condition is false
  const auto row = std::ranges::find(expected, step.id, &ExpectedEvents::step);
  return row != std::end(expected) && std::ranges::any_of(row->events, fits);
}

}  // namespace tutorial
