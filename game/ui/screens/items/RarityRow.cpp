/*
 * Puts a rarity's name on a row, tints the text and the stripe to match, and keeps the rarity for
 * derived classes to read.
 */
#include "game/ui/screens/items/RarityRow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/TermKeys.h"

namespace ui {

void RarityRow::Describe(engine::Description<RarityRow>& d) {
  FIELDS(stripe, description);
}

void RarityRow::ShowRarity(config::RarityEnum newRarity) {
  rarity = newRarity;
  const presentation::RarityLook& look = presentation::LookOf(rarity);
  stripe->SetTint(look.edge);
  description->SetTint(look.text);
  description->SetText(engine::Translate(presentation::LKeys::KeyOf(rarity)));
}

}  // namespace ui
