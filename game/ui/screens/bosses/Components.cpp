/*
 * Registers the boss card and the two concrete boss screens with the engine. Their abstract base,
 * BossChoice, isn't listed.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/bosses/BossCardView.h"
#include "game/ui/screens/bosses/InvasionPortalsScreen.h"
#include "game/ui/screens/bosses/MazeScreen.h"

void ui::RegisterBosses() {
  engine::Register<BossCardView, InvasionPortalsScreen, MazeScreen>();
}
