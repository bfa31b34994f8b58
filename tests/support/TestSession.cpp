/*
 * Registers the services of the program first, then initialises the game, and last adds the
 * services of the session.
 */
#include "tests/support/TestSession.h"

#include "engine/scene/Object.h"
#include "game/app/App.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/world/items/RoomItem.h"
#include "game/world/payloads/AttackPayloadManager.h"

void StartTestSession(app::Game& game) {
  app::Services& services = app::App::Services();
  // A fixed seed makes the random numbers repeatable.
  services.Make<engine::Random>(0);
  services.Make<presentation::SoundHandlerLoader>(services.Make<presentation::SoundHandler>());
  game.Init();
  game.services.Make<world::AttackPayloadManager>();
  game.services.Make<world::RoomItemEvents>();
  game.services.Make<creatures::MonsterEvents>();
  // The game's object owns this component, so the services must not delete it.
  game.services.AddUnowned(game.Owner().Add<presentation::ParticlesManager>());
}
