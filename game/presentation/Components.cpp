#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/presentation/effects/HitGlow.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/PlaySound.h"

// Registers the component classes of this layer with the engine in one call; `CameraControl` is
// the one from the camera folder, which describes its fields.
void presentation::RegisterPresentation() {
  engine::Register<CameraControl, HitGlow, ParticlesControl, ParticlesManager, PlaySoundManually, PlaySoundOnClick,
                   PlaySoundOnEnable>();
}
