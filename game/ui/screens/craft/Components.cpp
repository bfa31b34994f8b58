/*
 * Registers the component classes for crafting and gems with the engine: the screen, its cards and
 * ingredient views, the gem view, and the windows for results and gems. A single call covers them
 * together.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/craft/CraftCard.h"
#include "game/ui/screens/craft/CraftResultWindow.h"
#include "game/ui/screens/craft/CraftScreen.h"
#include "game/ui/screens/craft/GemInfoWindow.h"
#include "game/ui/screens/craft/GemUpgradeWindow.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/screens/craft/GemsSelectionWindow.h"
#include "game/ui/screens/craft/ItemCraftIngredientView.h"

void ui::RegisterCraft() {
  engine::Register<CraftCard, CraftResultWindow, CraftScreen, GemInfoWindow, GemUpgradeWindow, GemView,
                   GemsSelectionWindow, ItemCraftIngredientView>();
}
