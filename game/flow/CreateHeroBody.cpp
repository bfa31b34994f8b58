/*
 * Builds the hero's body from the template for their class and ID, and computes their stats. Both
 * are added to the services of the game before `Init` connects them. The companion has a separate
 * body, which is replaced whenever the hero's companion ID changes.
 */
#include "game/flow/CreateHeroBody.h"

#include <fmt/format.h>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/creatures/companion/Companion.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/Log.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/screens/results/CausesOfDefeat.h"

namespace flow {

using app::App;

// Replaces the previous companion. Their model may come from downloaded content that is missing at the moment. Then the
// companion returns along with that content.
static void CreateCompanion() {
  app::Game& game = App::Game();
  // This comes before the check below, so that a hero who no longer has a companion also loses the
  // old body.
  if (auto* previous = app::FindInSession<creatures::Companion>()) previous->Owner().DestroyNow();
  if (!App::SavedGame().Hero().HasCompanion()) return;
  try {
    auto& companion = App::Service<assets::Templates>().CreateInactive<creatures::Companion>(
        fmt::format("Prefabs/Companions/{}", App::SavedGame().Hero().CompanionID()));
    game.services.AddUnowned(companion);
    // If the companion changes in the middle of a run, the new one has to appear at once.
    if (game.isInLocation) companion.Spawn();
  } catch (const assets::TemplateNotFoundException& error) {
    LOG_ERROR("The hero goes without their companion: {}", error.what());
  }
}

void CreateHeroBody() {
  model::Hero& hero = App::SavedGame().Hero();
  auto& body = App::Service<assets::Templates>().CreateInactive<creatures::HeroBody>(
      fmt::format("Prefabs/Players/Bases/{}/{}", engine::NameOf(hero.playerClass), hero.id));
  const auto& factory = app::Session<combat::StatsFactory>();
  const auto stats = factory.GetHero(hero);
  App::Game().services.AddUnowned(body);
  App::Game().services.Add(stats);
  App::Game().services.Make<ui::CausesOfDefeat>(body);
  body.Init(hero, stats, factory);
  // The event only covers later changes, so the call below creates the first companion.
  body.Listen(hero.onCompanionIDChanged, CreateCompanion);
  CreateCompanion();
}

}  // namespace flow
