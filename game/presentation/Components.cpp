#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/presentation/CameraControl.h"
#include "game/presentation/DangerMark.h"
#include "game/presentation/HitGlow.h"
#include "game/presentation/ParticlesManager.h"
#include "game/presentation/PlaySound.h"

void presentation::RegisterPresentation() {
  engine::Register<CameraControl, DangerMark, HitGlow, ParticlesControl, ParticlesManager, PlaySoundManualy,
                   PlaySoundOnClick, PlaySoundOnEnable>();
}
