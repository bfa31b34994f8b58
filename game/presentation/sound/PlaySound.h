#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "game/presentation/sound/SoundName.h"

namespace presentation {

// Components that raise a sound event named in content: when something calls `Play`, on a click to which the button
// responds, or whenever the object is enabled.
class PlaySoundManually : public engine::Component {
 public:
  static void Describe(engine::Description<PlaySoundManually>& d);
  void Play();

 private:
  SoundName eventKey;
};

class PlaySoundOnEnable : public PlaySoundManually {
 public:
  static void Describe(engine::Description<PlaySoundOnEnable>& d);
  void OnEnable() override { Play(); }
};

class PlaySoundOnClick : public PlaySoundManually, public engine::ClickHandler {
 public:
  static void Describe(engine::Description<PlaySoundOnClick>& d);
  void OnPointerClick(const engine::PointerEvent&) override;
};

}  // namespace presentation
