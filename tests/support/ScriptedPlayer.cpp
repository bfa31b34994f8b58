/*
 * Plays the game by reading its state and queueing input, without calling into the hero. Each call
 * first looks for something to tap in the room, then considers the portal, the potion and finally
 * one skill. Nothing is remembered between calls: what can't be done now is judged afresh next
 * time.
 */
#include "tests/support/ScriptedPlayer.h"

#include "engine/render/CameraView.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/creatures/hero/Player.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/world/rooms/Room.h"

using engine::Key;

namespace {

constexpr float lowLife = 0.5f;  // of all he has
constexpr float near = 4;

// No target counts as no fight, and neither does one at a distance of 4 or more.
bool IsFighting(const creatures::Player& hero) {
  const world::ITargetable* enemy = hero.CurrentTarget();
  return enemy && engine::Distance(enemy->Position2D(), hero.Position2D()) < near;
}

// Where on the screen it can be tapped: not while it is out of sight or behind a button.
std::optional<engine::Vector2> PlaceOnScreen(const world::RoomItem& thing) {
  constexpr float middle = 0.25f;  // of the lowest
  const engine::Camera eye = engine::CameraView::Main()->View();
  // Aims slightly above the thing's position, which may lie at its foot.
  const engine::Vector3 seen = eye.WorldToScreen(thing.Position() + engine::up * middle);
  const engine::Vector2 place{seen.x, seen.y};
  const bool isInSight = engine::Rect{0, 0, eye.size.x, eye.size.y}.Contains(place);
  return isInSight && engine::Interface::Current().Under(place).empty() ? std::optional(place) : std::nullopt;
}

}  // namespace

void ScriptedPlayer::Play() {
  const app::Game& game = app::App::Game();
  const creatures::Player* hero = game.Player();
  if (!game.IsInLocation || !hero || !hero->IsAlive()) return;

  // Taps wait until no input is pending, so they don't pile up; the keys below don't wait.
  if (hero->CurrentRoom() && !engine::Input::Pending()) UseThings(*hero->CurrentRoom());
  ui::IngameInterface& views = game.Gui()->Ingame();
  if (views.View<ui::PortalCurrencyView>().CanPress()) Tap(Key::E);
  const combat::Creature& numbers = hero->Parameters();
  // With a maximum of 200 he drinks below 100, not at exactly 100.
  if (numbers.CurrentLife() < lowLife * numbers.MaximumLife() && views.View<ui::ActiveItemView>().CanPress())
    Tap(Key::Q);
  if (!IsFighting(*hero)) return;
  for (int slot = 0; slot < ui::ActiveSkillsPanel::slots; ++slot) {
    if (!views.View<ui::ActiveSkillsPanel>().CanPress(slot)) continue;
    constexpr Key keys[] = {Key::Digit1, Key::Digit2, Key::Digit3};
    // Ends the call, so at most one skill is queued and lower slots go first. There must be a key
    // for each slot.
    return Tap(keys[slot]);
  }
}

void ScriptedPlayer::UseThings(const world::Room& room) {
  // Only the first available thing that can be tapped gets a press; the others have to wait for a
  // later call.
  for (const world::InteractiveRoomItem* thing : room.InteractiveItems()) {
    const auto place = thing->IsAvailable() ? PlaceOnScreen(*thing) : std::nullopt;
    if (!place) continue;
    engine::Input::AddPointer(*place);
    engine::Input::AddPress(true);
    engine::Input::AddPress(false);
    return;
  }
}

void ScriptedPlayer::Tap(Key key) const {
  engine::Input::AddKey(key, true);
  engine::Input::AddKey(key, false);
}
