/*
 * Raises the component's sound event through the SoundHandler service. The variants for enabling
 * and clicking inherit the event key and differ only in what triggers Play.
 */
#include "game/presentation/sound/PlaySound.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/presentation/sound/SoundHandler.h"

namespace presentation {

void PlaySoundManually::Describe(engine::Description<PlaySoundManually>& d) {
  FIELDS(eventKey);
  FUNCTIONS(Play);
}
void PlaySoundOnEnable::Describe(engine::Description<PlaySoundOnEnable>& d) {
  d.Inherit<PlaySoundManually>();
}
void PlaySoundOnClick::Describe(engine::Description<PlaySoundOnClick>& d) {
  d.Inherit<PlaySoundManually>();
}

// Silent before the game has started: some buttons exist earlier.
void PlaySoundManually::Play() {
  if (auto* sound = app::App::Services().Find<SoundHandler>()) sound->RaiseEvent(eventKey);
}

void PlaySoundOnClick::OnPointerClick(const engine::PointerEvent&) {
  // An object without a Pressable plays on each click; one that has it stays silent while it can't
  // be pressed.
  const auto* button = Owner().Get<engine::Pressable>();
  if (!button || button->CanBePressed()) Play();
}

}  // namespace presentation
