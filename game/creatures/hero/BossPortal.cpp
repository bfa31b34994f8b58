/*
 * Takes the hero to the boss in two stages. `Open` starts the music and sends the hero an event.
 * The portal itself is only created in `Appear`, which also gives it the boss room as its
 * destination.
 */
#include "game/creatures/hero/BossPortal.h"

#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/hero/Portal.h"
#include "game/presentation/sound/GameSounds.h"
#include "game/world/floorplan/PlacedRooms.h"
#include "game/world/rooms/Room.h"

namespace creatures {

bool BossPortal::CanOpen() const {
  return !hero.IsInBossRoom() && hero.AcceptsInput() && hero.CurrentState() != State::Spawn && !hero.IsInStunState();
}

void BossPortal::Open() {
  // Without this check, the boss music would start even though the hero can't leave.
  if (!CanOpen()) return;
  presentation::GameSounds::PlayBossFightMusic();
  hero.Send(Event::EnterPortal);
}

void BossPortal::Appear() {
  const auto& original = app::App::Service<assets::Templates>().Load<Portal>("Prefabs/Common/Portal");
  engine::Object& opened = engine::Instantiate(original.Owner(), nullptr, [this](engine::Object& copy) {
    copy.SetPosition(hero.LocalToWorld(hero.LocalPosition()));  // on the floor, even if the hero is in mid-leap
    copy.SetRotation(hero.Owner().Rotation());
  });
  portal = opened.Need<Portal>();
  // The boss room must have been placed before this, as it is dereferenced unchecked.
  portal->Init(*app::Session<world::PlacedRooms>().bossRoom->Room());
}

void BossPortal::Cancel() {
  // There is no portal before `Appear` or after `Forget`, and then this does nothing.
  if (portal) portal->StopManually();
}

}  // namespace creatures
