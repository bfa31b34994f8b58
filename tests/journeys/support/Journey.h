#pragma once
#include <gtest/gtest.h>

#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/account/SavedGame.h"
#include "tests/bots/GameDriver.h"

namespace ui {
class GuiManager;
}

// The real game, played without a display. Starts right in the first dungeon, with a temporary hero. `Journey({})`
// starts like a player does, with hero selection and the hall.
class Journey : public testing::Test, protected GameDriver {
 protected:
  explicit Journey(const app::StartOptions& start = {.dungeon = 1})
      : GameDriver({.offscreen = true, .seed = 1, .start = start}) {}

  static model::Hero& Hero() { return app::App::SavedGame().Hero(); }
  static creatures::HeroBody& Fighter() { return app::Session<creatures::HeroBody>(); }  // the hero's body
  static ui::GuiManager& Gui() { return app::Session<ui::GuiManager>(); }

  // Call it in each frame if the fight that goes on behind other screens mustn't cost the hero any life.
  static void ProtectFighter() {
    auto* fighter = app::FindInSession<creatures::HeroBody>();
    if (fighter) fighter->Stats().invulnerable = !app::App::Game().isRunVisible;
  }
};
