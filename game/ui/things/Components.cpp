/*
 * Registers these component classes with the engine in one call; a new one has to be added to the
 * list.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/things/CellView.h"
#include "game/ui/things/CostView.h"
#include "game/ui/things/HeroDouble.h"
#include "game/ui/things/PriceLabel.h"
#include "game/ui/things/VideoButton.h"

void ui::RegisterThings() {
  engine::Register<CellView, CostView, HeroDouble, PriceLabel, VideoButton>();
}
