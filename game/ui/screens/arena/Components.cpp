/*
 * Registers the components of the arena screens with the engine; LeagueStar and RankRow come in
 * through the headers of StandingView and RanksWindow.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/arena/ArenaScreen.h"
#include "game/ui/screens/arena/ArenaTokensWindow.h"
#include "game/ui/screens/arena/OpponentCard.h"
#include "game/ui/screens/arena/RanksWindow.h"
#include "game/ui/screens/arena/StandingView.h"

void ui::RegisterArena() {
  engine::Register<ArenaScreen, ArenaTokensWindow, LeagueStar, OpponentCard, RankRow, RanksWindow, StandingView>();
}
