/*
 * Registers the components of the places screens with the engine; BossChoice is abstract, so the
 * two screens derived from it stand here instead.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/places/BossCardView.h"
#include "game/ui/screens/places/HorizontalLootList.h"
#include "game/ui/screens/places/InvasionPortalsInterface.h"
#include "game/ui/screens/places/MazeInterface.h"

void ui::RegisterPlaces() {
  engine::Register<BossCardView, HorizontalLootList, InvasionPortalsInterface, MazeInterface>();
}
