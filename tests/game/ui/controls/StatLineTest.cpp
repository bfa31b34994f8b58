/*
 * Checks the difference a StatLine shows between two values, and that it is hidden when they are
 * equal.
 */
#include "game/ui/controls/StatLine.h"

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "game/Components.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "tests/support/TestInterface.h"

TEST(StatLineTest, ShowsDifferencesOfLessThanOnePoint) {
  RegisterComponents();
  TestInterface ui;
  engine::Assets content{{engine::ContentFolder()}};
  engine::Object& root = engine::Instantiate(*content.Template("Prefabs/UI/StatLine"), &ui.canvas->Owner());
  auto& line = root.Need<ui::StatLine>();
  const auto& difference = root.Find("Difference")->Need<engine::Label>();

  // The difference has to fit the numbers on display: 347.2 and 320.9 differ by 26.3, but the
  // player sees 347 and 320, so it is 27. When both look the same, as 139 does here, the exact
  // difference of 0.5 is shown instead.
  const struct {
    float shown, compared, difference;
  } cases[] = {
      {347.2f, 320.9f, 27},         // shown as 347 and 320
      {139.895f, 139.395f, 0.5f},   // both are shown as 139
      {139.395f, 139.895f, -0.5f},  // the same the other way round
      {139.895f, 139.895f, 0},      // no difference
  };
  for (const auto& each : cases) {
    line.Show("Power", each.shown, each.compared);
    EXPECT_EQ(difference.Owner().Active(), each.difference != 0) << each.shown << " and " << each.compared;
    EXPECT_EQ(difference.Text(), presentation::NumberFormatter::GetFormattedModifier(each.difference));
  }
}
