/*
 * Sweeps clicks over panels that change the hero and checks the effect on the saved game, not on
 * the screen. The fixture makes an account with a selected hero and a bar for the panels.
 * PressEverywhere then adds one panel, opens it and clicks through its area. Each test connects to
 * a signal of the model beforehand and collects what the clicks cause.
 */
#include "engine/render/drawing/Painter.h"
#include "game/app/App.h"
#include "game/devtools/panels/CraftPanel.h"
#include "game/devtools/panels/PanelBar.h"
#include "game/devtools/panels/TiersPanel.h"
#include "game/model/account/SavedGame.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestContext.h"
#include "tests/support/TestInterface.h"

namespace {

// Clicks everywhere on a panel.
struct HeroPanelsTest : testing::Test, TestInterface {
  // The hero has to be selected before a test asks for savedGame.Hero() or a panel works on it.
  HeroPanelsTest() {
    savedGame.Account().AddHero("dwarf_male", "Tester", {});
    savedGame.Account().SelectHero("dwarf_male");
    tools.Add<devtools::PanelBar>();
  }

  template <class Panel>
  void PressEverywhere(engine::Vector2 size) {
    auto& panel = tools.Add<Panel>();
    Frames();
    panel.OnOff();
    constexpr float top = 720 - 76;                 // panels open in the top left corner, below a bar of 76 pixels
    constexpr float rowStep = 11, columnStep = 25;  // less than the size of a button
    // For a size of 400 by 600, y runs from 44 to 638 in 55 rows and x from 10 to 385 in 16
    // columns, which makes 880 clicks.
    for (float y = top - size.y; y < top; y += rowStep) {
      for (float x = 10; x < size.x; x += columnStep) {
        // Pointer, press and release are each painted before the next, so that the panel sees them
        // as separate steps.
        Point({x, y});
        Paint();
        Press(true);
        Paint();
        Press(false);
        Paint();
      }
    }
  }
  void Paint() {
    painter.Start({1280, 720});
    interface.Paint(painter);
  }

  // The order of these members matters: the saved game is built from the context and the folder.
  TestContext context{GameTables()};
  TempFolder folder;
  model::SavedGame& savedGame = app::App::Services().Make<model::SavedGame>(
      GameTables(), context, context.random, context.analytics, engine::Files(folder.path));
  engine::Object& tools = Add("Tools");
  engine::Painter painter;
};

}  // namespace

TEST_F(HeroPanelsTest, CraftingPanelGrantsResources) {
  int gained = 0;
  // Must be connected before the clicks. Spending arrives as a negative amount and counts as 0, so
  // it can't cancel out what was granted.
  const auto connection =
      context.analytics.onResource.Connect([&](auto, int amount, auto&&...) { gained += std::max(0, amount); });
  PressEverywhere<devtools::CraftPanel>({400, 600});
  // A single grant of 50000 isn't enough to pass.
  EXPECT_GT(gained, 50000) << "there are buttons for 50000 gold and 50000 crystals";
}

TEST_F(HeroPanelsTest, TiersPanelEquipsDifferentHelmets) {
  std::set<std::string> worn;
  // A reference to the slot, not to the helmet in it, so the listener sees whichever item is worn
  // at that moment.
  const auto& helmet = savedGame.Hero().equipment.At(config::GearTypeEnum::Helmet);
  // The slot may be empty during a change. The set keeps each id once, so putting on the same
  // helmet again doesn't count.
  const auto connection = savedGame.Hero().equipment.onChanged.Connect([&] {
    if (helmet.Held()) worn.insert(helmet.Held()->id);
  });
  PressEverywhere<devtools::TiersPanel>({150, 640});
  EXPECT_GT(worn.size(), 5u);
}
