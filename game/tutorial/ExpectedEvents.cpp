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

// What players often do during a step without ending it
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
    {fightBoss, {InDungeon}},
    {takeLoot, {"BossDefeated"}},
    {openGearToEquip, {InDungeon, InventoryPressed}},
    {chooseGearSlot, {"Equipment", "ItemChanging"}},
    {openGearToSell, {InDungeon, InventoryPressed}},

    {waitForLevel5, {InDungeon, InventoryPressed, NoOffer}},
    {openGearToUpgrade, {InDungeon, InventoryPressed}},
    {upgradeSkill, {SkillLearned}},
    {chooseTabToUpgrade, {SkillLearned}},
    {upgradeSkillInInfo, {SkillLearned, SlotChoiceStarted}},

    {buyItem, {"ConfirmBuyWindow"}},
    {openGearToSharpen, {InHall}},
    {openSharpening, {"ItemSharpeningView"}},
    {rateAfterSharpening, {InDungeon}},
    {recycleItem, {"CraftResult"}},
    {craftItem, {"CraftResult"}},
    {rateAfterCrafting, {InDungeon}},
    {fightMazeBoss, {InDungeon}},
    {openGearToUnlock, {InHall}},
    {openGearWithOpenSocket, {InHall}},
    {unlockSocket, {"MessageWindowView"}},
    {fightTowerBoss, {InDungeon}},
    {rateAfterTower, {InDungeon}},
};

template <class Events>
bool Contains(const Events& events, std::string_view event) {
  return std::ranges::find(events, event) != std::end(events);
}

}  // namespace

bool IsExpected(std::string_view event, const Step& step) {
  for (const Transition& transition : step.transitions) {
    if (transition.event == event) return true;        // its condition is false
    if (transition.event == OtherWindow) return true;  // a player who may open any window may also do anything in it
  }
  const auto row = std::ranges::find(expected, step.id, &ExpectedEvents::step);
  return Contains(alwaysExpected, event) || (row != std::end(expected) && Contains(row->events, event));
}

}  // namespace tutorial
