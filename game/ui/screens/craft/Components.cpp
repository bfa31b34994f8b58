#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/craft/CraftQuickInfoView.h"
#include "game/ui/screens/craft/CraftResultView.h"
#include "game/ui/screens/craft/CraftView.h"
#include "game/ui/screens/craft/GemInfoView.h"
#include "game/ui/screens/craft/GemUpgradeView.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/screens/craft/GemsSelectionView.h"
#include "game/ui/screens/craft/ItemCraftIngredientView.h"

void ui::RegisterCraft() {
  engine::Register<CraftQuickInfoView, CraftResultView, CraftView, GemInfoView, GemUpgradeView, GemView,
                   GemsSelectionView, ItemCraftIngredientView>();
}
