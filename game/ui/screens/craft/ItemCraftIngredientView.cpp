/*
 * Shows a needed resource with its name and an owned/needed count, tinted by whether the hero has
 * enough.
 */
#include "game/ui/screens/craft/ItemCraftIngredientView.h"

#include <fmt/format.h>

#include "engine/scene/Description.h"
#include "game/model/items/Stackable.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Names.h"

namespace ui {

void ItemCraftIngredientView::Describe(engine::Description<ItemCraftIngredientView>& d) {
  FIELDS(cell, name, quantity);
}

void ItemCraftIngredientView::Show(const model::Resource& needed, int owned) {
  // Being static, the colours are parsed on the first call only and shared by all ingredient
  // views.
  static const engine::Colour enough = engine::Colour::FromHex("#A8F07C"), lacking = engine::Colour::FromHex("#FF8468");
  cell->Show(&needed);
  name->SetText(NameOf(needed));
  quantity->SetText(fmt::format("{} / {}", presentation::NumberFormatter::Format(owned), needed.Quantity()));
  // Owning exactly the needed amount is enough: 5 of 5 gets the `enough` tint, 4 of 5 gets
  // `lacking`.
  quantity->SetTint(owned < needed.Quantity() ? lacking : enough);
}

}  // namespace ui
