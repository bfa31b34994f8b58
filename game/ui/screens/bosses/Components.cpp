#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/bosses/BossCardView.h"
#include "game/ui/screens/bosses/HorizontalLootList.h"
#include "game/ui/screens/bosses/InvasionPortalsInterface.h"
#include "game/ui/screens/bosses/MazeInterface.h"

void ui::RegisterBosses() {
  engine::Register<BossCardView, HorizontalLootList, InvasionPortalsInterface, MazeInterface>();
}
