/*
 * Puts the amount from PlayMoney into the translated term and writes it to the label on the same
 * object.
 */
#include "game/ui/screens/shop/PurseLabel.h"

#include "engine/scene/Description.h"
#include "engine/ui/Label.h"
#include "game/ui/screens/shop/TheShop.h"

namespace ui {

void PurseLabel::Describe(engine::Description<PurseLabel>& d) {
  FIELDS(term);
}

void PurseLabel::Refresh() {
  Owner().Need<engine::Label>().SetText(engine::Translate(term, PlayMoney()));
}

}  // namespace ui
