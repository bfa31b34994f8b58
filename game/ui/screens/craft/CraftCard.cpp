/*
 * Fills a card from a preview of the gear, marks it if it is the chosen one, and fades it if the
 * workshop can't make that slot and rarity for the hero now.
 */
#include "game/ui/screens/craft/CraftCard.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "game/model/items/Gear.h"
#include "game/model/items/Workshop.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/controls/Styles.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;

void CraftCard::Describe(engine::Description<CraftCard>& d) {
  FIELDS(cell, slot, name, bonus);
}

void CraftCard::Show(const model::Gear& preview, bool isChosen) {
  ShowChosen(Owner(), isChosen, engine::PanelStyle::Row);
  cell->Show(&preview);
  slot->SetText(Translate(KeyOf(preview.slot)));
  name->SetText(NameOf(preview));
  bonus->SetText(fmt::format("{} {}", Translate(KeyOf(preview.implicit.type)),
                             presentation::NumberFormatter::Format(preview.implicit.value)));

  constexpr float faint = 0.5f;
  const float alpha = model::Workshop(Hero()).CanCraft(preview.slot, preview.Rarity()) ? 1 : faint;
  // The cell fades through its group, the labels one by one; `slot` keeps its full strength. Alpha
  // is set in both cases, because the same card is shown again for other rarities and must be able
  // to recover.
  cell->Owner().Need<engine::Group>().SetAlpha(alpha);
  name->SetAlpha(alpha);
  bonus->SetAlpha(alpha);
}

}  // namespace ui
