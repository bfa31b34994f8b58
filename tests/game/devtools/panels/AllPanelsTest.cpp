/*
 * Runs the whole game offscreen and clicks on its developer panels as a user would. The fixture
 * first plays frames until the hero is in a location, since the tests start from there. Press
 * sends a click through the engine's input and paints the interface around it, because the panels
 * react while they are painted. One test sweeps a grid of clicks over each panel, the other
 * follows a single skill through its panel.
 */
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/drawing/Painter.h"
#include "engine/ui/Interface.h"
#include "game/Program.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/devtools/panels/SkillsPanel.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"

using devtools::DeveloperPanel;
using engine::Input;

namespace {

// The real game, in a dungeon.
struct AllPanelsTest : testing::Test {
  // ASSERT_TRUE returns from the function it is in, which a constructor doesn't allow, so the work
  // is in a void method.
  AllPanelsTest() { ReachLocation(); }
  void ReachLocation() {
    // HasGame is asked first because Game() needs a game to exist. The limit of 2000 frames turns
    // a game that hangs into a failed test.
    for (int i = 0; i < 2000 && !(app::App::HasGame() && app::App::Game().isInLocation); ++i) program.Frame();
    ASSERT_TRUE(app::App::Game().isInLocation);
  }

  // The button has to be down in one Paint and up in the next to count as a click. The game's
  // frame in between lets it act on the input.
  void Press(engine::Vector2 position) {
    Input::AddPointer(position);
    Input::AddPress(true);
    Input::Advance();
    Paint();
    Input::AddPress(false);
    program.Frame();
    Paint();
  }
  void Paint() {
    painter.Start({1280, 720});
    engine::Interface::Current().Paint(painter);
  }

  // Panels open in the top left corner. Their first row of controls is this far from the bottom of the screen.
  static constexpr float firstRow = 607, rowHeight = 23;
  void PressAllOver(DeveloperPanel& panel) {
    // Goes down from 607 to 262 in 16 rows of 8 columns, so 128 clicks for each panel.
    for (float y = firstRow; y > 250; y -= rowHeight) {
      for (float x = 20; x < 380; x += 45) {
        // A click may have closed the panel, and the remaining ones would then miss it.
        if (!panel.IsEnabled()) panel.OnOff();
        Press({x, y});
      }
    }
    if (panel.IsEnabled()) panel.OnOff();
  }

  TempFolder folder;
  // Declared after the folder, whose path it uses, and so destroyed before it.
  Program program{{.offscreen = true, .data = folder.path, .start = {.dungeon = 1}}};
  engine::Painter painter;
};

}  // namespace

TEST_F(AllPanelsTest, ClickingEverywhereOnEveryPanelBreaksNothing) {
  ExpectLog("TEST EXCEPTION THROW");  // by the button "Throw" of the panel "Services"
  const auto panels = engine::World::Current().All<DeveloperPanel>();
  // Without this, the loop would pass with no panels at all.
  ASSERT_GE(panels.size(), 8u);
  for (DeveloperPanel* panel : panels) {
    PressAllOver(*panel);
    // Undoes what the buttons may have changed, so that the next panel starts at normal speed and
    // in a location.
    engine::Time::SetSpeed(1);
    ReachLocation();
  }
}

TEST_F(AllPanelsTest, SkillInUseKeepsAnEffectThatIsRemovedFromThePanel) {
  auto& panel = *engine::World::Current().All<devtools::SkillsPanel>().at(0);
  const auto open = [&] {
    panel.OnOff();
    for (int i = 0; i < 3; ++i) Paint();  // a new window doesn't react immediately
  };
  // Row 0 is the topmost; row 8, for example, is at 607 - 8 * 23 = 423.
  const auto pressRow = [this](int row) { Press({40, firstRow - rowHeight * static_cast<float>(row)}); };

  for (int i = 0; i < 60; ++i) program.Frame();  // until the hero can attack
  open();
  pressRow(1);  // "Custom"
  pressRow(8);  // "ADD EFFECT"
  // The attack starts while the effect is still in the list. The effect is removed in the middle
  // of it, and the speed of 1.5 shows that the running skill kept its own.
  panel.Attack();
  program.Frame();
  ASSERT_EQ(app::Session<creatures::HeroBody>().Attacker().CurrentAttack()->id, "skill_custom");
  open();
  pressRow(10);  // "REMOVE EFFECT"
  for (int i = 0; i < 60; ++i) program.Frame();
  EXPECT_EQ(app::Session<creatures::HeroBody>().Stats().movementSpeedMultiplier, 1.5f) << "the default effect is haste";
}
