/*
 * Registers the component classes of this folder with the engine; a new one has to join this list.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/CostView.h"
#include "game/ui/common/HeroPreview.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/common/VideoButton.h"

void ui::RegisterCommon() {
  engine::Register<CellView, CostView, HeroPreview, PriceLabel, VideoButton>();
}
