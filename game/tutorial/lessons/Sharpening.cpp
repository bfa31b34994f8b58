#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/LessonStart.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 10, the player sharpens their weapon.
std::vector<Step> lessons::Sharpening() {
  // Waits until the hero has reached the level, and then leads the player to the lesson. It begins in the hall, or with
  // its second step if they are already in the equipment. If they go back to the dungeon during the lesson,
  // `sharpeningStart.waitInRun` leads them here again.
  const std::vector<Step> start = StartLesson({.level = 10,
                                               .ids = sharpeningStart,
                                               .firstStep = openGearToSharpen,
                                               .screens = {"Equipment"},
                                               .wayOut = inventoryButton});

  const std::vector<Step> lesson = {
      {.id = openGearToSharpen,
       .control = equipmentTab,
       .isDark = true,
       .text = "sharp_go_inventory",
       .transitions = {{Opened("Equipment"), chooseGearToSharpen}, {InDungeon, sharpeningStart.waitInRun}}},
      {.id = chooseGearToSharpen,
       .control = weaponSlot,
       .isDark = true,
       .text = "sharp_select_slot",
       .transitions = {{Opened("SlotInfo"), openSharpening},
                       {InHall, openGearToSharpen},
                       {InDungeon, sharpeningStart.waitInRun}}},
      {.id = openSharpening,
       .effect = Effect::GiveSharpeningMaterials,
       .control = "SlotInfoWindow/Content/Sharp",
       .isDark = true,
       .transitions = {{Pressed, sharpenGear}}},
      {.id = sharpenGear,
       .control = "ItemSharpeningWindow/Content/Sharped/Sharp",
       .isDark = true,
       .transitions = {{Pressed, endSharpening}}},
      {.id = endSharpening,
       .kind = Kind::Summary,
       .text = "item_sharpening_summary",
       .resumeAt = recyclingStart.resume,
       .transitions = {{InDungeon, rateAfterSharpening}}},
      {.id = rateAfterSharpening,
       .effect = Effect::AskForRating,
       .transitions = {{InDungeon, recyclingStart.waitInRun}}},
  };
  return Join({start, lesson});
}

}  // namespace tutorial
