/*
 * Shows what a resource is and how many of it the hero has, and leads to its upgrade. Show() must
 * come first, as Refresh() and Upgrade() dereference stack.
 */
#include "game/ui/screens/items/ResourceInfoWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/items/ResourceUpgradeWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void ResourceInfoWindow::Describe(engine::Description<ResourceInfoWindow>& d) {
  FIELDS(cell, title, text, upgrade);
  FUNCTIONS(Upgrade);
}

void ResourceInfoWindow::Show(const model::Resource& kind) {
  // Only the kind is taken over, not the quantity of the stack passed in; Refresh() sets the
  // hero's current quantity each time.
  stack = std::static_pointer_cast<model::Resource>(kind.GetEmptyStack());
}

void ResourceInfoWindow::Refresh() {
  stack->SetQuantity(Hero().resources.Peek(*stack));
  ShowRarity(cell->Owner().Parent()->Need<engine::Panel>(), stack->Rarity());
  cell->Show(stack.get());
  title->SetText(NameOf(*stack));
  text->SetText(engine::Translate(stack->TypeID() + "_description"));
  const bool isSoul = stack->resourceType == model::Resource::ResourceEnum::Soul;
  const char* whyNot = config::Rarity::CanIncrease(stack->Rarity()) ? "" : "refusal_finest";
  // Souls are refused whatever their rarity, so this reason wins over the one about the finest
  // rarity.
  upgrade->SetDisabledReason(isSoul ? "refusal_soul" : whyNot);
}

void ResourceInfoWindow::Upgrade() {
  // The next line still reads stack, so Close() must leave it in place.
  Close();
  Gui().ShowPopup<ResourceUpgradeWindow>(*stack);
}

}  // namespace ui
