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
    {closeLevelUp, {"LevelUp", "BossDefeated", inDungeon, inHall}},
    {greet, {"CharacterSelection", "CommonInput", inHall}},

    {waitForLevel2, {NoOffer}},
    {chooseTabToLearn, {SkillUpgraded}},
    {learnSkill, {"Skills", SkillUpgraded}},
    {learnSkillInInfo, {SkillUpgraded}},
    {closeSkillInfo, {SkillUpgraded, SlotChoiceStarted}},
    {chooseSkill, {"Skills", ElementChosen, SkillUpgraded}},
    {equipSkill, {"SkillInfo", SkillUpgraded}},

    {waitForLevel3, {inDungeon, NoOffer}},
    {fightBoss, {inDungeon}},
    {takeLoot, {"BossDefeated"}},
    {openGearToEquip, {inDungeon, BagPressed}},
    {chooseGearSlot, {"Equipment", "ItemChanging"}},
    {openGearToSell, {inDungeon, BagPressed}},

    {waitForLevel5, {inDungeon, BagPressed, NoOffer}},
    {openGearToUpgrade, {inDungeon, BagPressed}},
    {upgradeSkill, {SkillLearned}},
    {chooseTabToUpgrade, {SkillLearned}},
    {upgradeSkillInInfo, {SkillLearned, SlotChoiceStarted}},

    {buyItem, {"ConfirmBuyWindow"}},
    {openGearToSharpen, {inHall}},
    {openSharpening, {"ItemSharpeningView"}},
    {rateAfterSharpening, {inDungeon}},
    {recycleItem, {"CraftResult"}},
    {craftItem, {"CraftResult"}},
    {rateAfterCrafting, {inDungeon}},
    {fightMazeBoss, {inDungeon}},
    {openGearToUnlock, {inHall}},
    {openGearWithOpenSocket, {inHall}},
    {unlockSocket, {"MessageWindowView"}},
    {fightTowerBoss, {inDungeon}},
    {rateAfterTower, {inDungeon}},
};

template <class Events>
bool Contains(const Events& events, std::string_view event) {
  return std::ranges::find(events, event) != std::end(events);
}

}  // namespace

bool IsExpected(std::string_view event, const Step& step) {
  for (const Transition& transition : step.transitions) {
    if (transition.event == event) return true;        // its condition is false
    if (transition.event == otherWindow) return true;  // a player who may open any window may also do anything in it
  }
  const auto row = std::ranges::find(expected, step.id, &ExpectedEvents::step);
  return Contains(alwaysExpected, event) || (row != std::end(expected) && Contains(row->events, event));
}

}  // namespace tutorial
