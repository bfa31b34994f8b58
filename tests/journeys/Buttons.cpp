/*
 * Checks that buttons and keys trigger the same actions in a run, and how a skill responds when
 * there is nobody to hit. The fixture removes all monsters, which both tests rely on, and lets the
 * run settle before the first tap.
 */
#include "engine/input/Input.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/Toast.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Buttons : Journey {
  Buttons() { CustomDungeon().monsterSignatures.clear(); }
  void SetUp() override {
    WaitForState("GameState", 10);
    Play(1.5);
  }
};

}  // namespace

TEST_F(Buttons, ButtonsAndKeysDoTheSame) {
  Tap("ActiveSkills/Potion");
  EXPECT_FALSE(Fighter().Potion().IsReady());
  // Outlasts the cooldown of the potion, so that the key can be tried after the button.
  Play(11);
  EXPECT_TRUE(Fighter().Potion().IsReady());
  engine::Input::AddKey(engine::Key::Q, true);
  Play(0.1);
  EXPECT_FALSE(Fighter().Potion().IsReady());

  // In the dungeon, I opens the equipment. On other screens it opens the inventory.
  for (const auto& [key, state] : {std::pair{engine::Key::I, "EquipmentState"},
                                   {engine::Key::K, "SkillsState"},
                                   {engine::Key::I, "InventoryState"},
                                   {engine::Key::C, "EquipmentState"},
                                   {engine::Key::H, "MenuState"},
                                   {engine::Key::Enter, "GameState"}}) {
    Press(key);
    EXPECT_EQ(State(), state);
    Play(0.5);
  }

  Tap("ActiveSkills/Skill1");
  EXPECT_FALSE(Fighter().Attacker().skillStates.front().IsPrepared()) << "it would be wasted: there is no enemy";

  app::App::SavedGame().Hero().SetScrolls(100);
  WaitFor("PortalProgress/Portal");
  Tap("PortalProgress/Portal");
  EXPECT_EQ(Fighter().StateName(), "PortalState");
}

TEST_F(Buttons, ReadySkillSaysThatThereIsNoEnemy) {
  const auto* toast = Gui().Owner().GetInSubtree<ui::Toast>();
  creatures::ActiveSkillState& skill = Fighter().Attacker().skillStates.front();
  // The cooling skill comes first: after a tap on a ready one, the toast would already be running.
  skill.StartCooldown();
  Tap("ActiveSkills/Skill1");
  EXPECT_FALSE(toast->Running()) << "an enemy wouldn't help: the skill is cooling down";
  skill.EndCooldown();
  Tap("ActiveSkills/Skill1");
  EXPECT_TRUE(toast->Running());
}
