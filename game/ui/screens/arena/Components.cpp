#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/arena/ArenaInterface.h"
#include "game/ui/screens/arena/ArenaTokensView.h"
#include "game/ui/screens/arena/OpponentCard.h"
#include "game/ui/screens/arena/RanksView.h"
#include "game/ui/screens/arena/StandingView.h"

void ui::RegisterArena() {
  engine::Register<ArenaInterface, ArenaTokensView, LeagueStar, OpponentCard, RankRow, RanksView, StandingView>();
}
