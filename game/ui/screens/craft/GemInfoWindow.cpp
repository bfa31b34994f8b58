/*
 * Presents a gem by type and level, with the amount the hero owns, and passes it on to
 * `GemUpgradeWindow`. `Show` must set the type and level before `Refresh` can build the gem.
 * `Upgrade` and `Merge` close this window first and then open the popup, differing only in the
 * `isMerging` flag of the step.
 */
#include "game/ui/screens/craft/GemInfoWindow.h"

#include "engine/scene/Description.h"
#include "game/model/items/ItemFactory.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/screens/craft/GemUpgradeWindow.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void GemInfoWindow::Describe(engine::Description<GemInfoWindow>& d) {
  FIELDS(cell, title, level, bonus, upgrade, merge);
  FUNCTIONS(Upgrade, Merge);
}

void GemInfoWindow::Show(model::Gem::GemTypeEnum newType, int newLevel) {
  type = newType;
  gemLevel = newLevel;
}

void GemInfoWindow::Refresh() {
  const auto gem = model::ItemFactory(Tables()).GetGem(type, gemLevel);
  // The factory knows nothing of the hero's stock. Zero means that the last gem of this type and
  // level is gone, so the window closes before it touches its controls.
  gem->SetQuantity(Hero().resources.Peek(*gem));
  if (gem->Quantity() == 0) return Close();

  cell->Show(gem.get());
  title->SetText(NameOf(*gem));
  level->SetText(LevelText(gemLevel));
  bonus->SetText(BonusesOf(gem->attributes, "+"));
  // The limit depends on the gem type. The comparison is strict, so a gem exactly at the maximum
  // is refused.
  const char* whyNot = gemLevel < model::ItemPrices(Tables()).GemMaxLevel(type) ? "" : "refusal_finest";
  upgrade->SetDisabledReason(whyNot);
  merge->SetDisabledReason(whyNot);
  merge->Owner().SetActive(gem->IsCombinable());
}

void GemInfoWindow::Upgrade() {
  Close();
  Gui().ShowPopup<GemUpgradeWindow>(GemUpgradeWindow::Step{.type = type, .level = gemLevel});
}

void GemInfoWindow::Merge() {
  Close();
  Gui().ShowPopup<GemUpgradeWindow>(GemUpgradeWindow::Step{.type = type, .level = gemLevel, .isMerging = true});
}

}  // namespace ui
