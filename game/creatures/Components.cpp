/*
 * Registers the component classes of creatures with the engine, all in a single call. Each class
 * in the list has its header included above, so a new component needs both an include and an entry
 * in the list.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/creatures/CreatureAnimation.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/companion/Companion.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/hero/HeroFigure.h"
#include "game/creatures/hero/Portal.h"
#include "game/creatures/monsters/ArenaOpponent.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/monsters/RangedMonster.h"
#include "game/creatures/monsters/ZergMonster.h"
#include "game/creatures/navigation/NavData.h"

void creatures::RegisterCreatures() {
  engine::Register<ArenaOpponent, BaseMonster, Companion, CreatureAnimation, CreatureSounds, DangerMark, HeroFigure,
                   NavData, HeroBody, Portal, RangedMonster, ZergMonster>();
}
