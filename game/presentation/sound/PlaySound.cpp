#include "game/presentation/sound/PlaySound.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/presentation/sound/SoundHandler.h"

namespace presentation {

void PlaySoundManualy::Describe(engine::Description<PlaySoundManualy>& d) {
  d.Field("eventKey", &PlaySoundManualy::eventKey);
  d.Operation("Play", &PlaySoundManualy::Play);
}
void PlaySoundOnEnable::Describe(engine::Description<PlaySoundOnEnable>& d) {
  d.Inherit<PlaySoundManualy>();
}
void PlaySoundOnClick::Describe(engine::Description<PlaySoundOnClick>& d) {
  d.Inherit<PlaySoundManualy>();
}

void PlaySoundManualy::Play() {
  app::App::Service<presentation::SoundHandler>().RaiseEvent(eventKey);
}

}  // namespace presentation
