/*
 * Shows one owned gem and leads on to upgrading or merging it. `Show` only stores the type and
 * level, and `Refresh` builds a gem from them and fills the controls. A refresh also follows each
 * change signalled by the hero's context, so the view closes once the last such gem is used up.
 * Both buttons hand the stored type and level to `GemUpgradeView`.
 */
#include "game/ui/screens/craft/GemInfoView.h"

#include "engine/scene/Description.h"
#include "game/model/Context.h"
#include "game/model/items/ItemFactory.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/screens/craft/GemUpgradeView.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void GemInfoView::Describe(engine::Description<GemInfoView>& d) {
  FIELDS(cell, title, level, bonus, upgrade, merge);
  OPERATIONS(Upgrade, Merge);
}

void GemInfoView::OnCreate() {
  RefreshOn(Hero().Context().OnChanged);
}

void GemInfoView::Show(model::Gem::GemTypeEnum newType, int newLevel) {
  type = newType;
  gemLevel = newLevel;
}

void GemInfoView::Refresh() {
  // The factory's gem only describes the type and level, so the owned amount has to be filled in
  // before the quantity check and the cell use it.
  const auto gem = model::ItemFactory(Stuff()).GetGem(type, gemLevel);
  gem->SetQuantity(Hero().Resources.Peek(*gem));
  if (gem->Quantity() == 0) return Close();

  cell->Show(gem.get());
  title->SetText(NameOf(*gem));
  level->SetText(LevelText(gemLevel));
  bonus->SetText(BonusesOf(gem->Attributes, "+"));
  // With a maximum level of 5, a level 4 gem gets no refusal, while at level 5 both buttons do.
  const char* whyNot = gemLevel < model::CraftStuff(Stuff()).GemMaxLevel(type) ? "" : "refusal_finest";
  upgrade->SetDisabledReason(whyNot);
  merge->SetDisabledReason(whyNot);
  merge->Owner().SetActive(gem->IsCombinable());
}

void GemInfoView::Upgrade() {
  Close();
  Gui().ShowPopup<GemUpgradeView>(GemUpgradeView::Step{.type = type, .level = gemLevel});
}

void GemInfoView::Merge() {
  Close();
  Gui().ShowPopup<GemUpgradeView>(GemUpgradeView::Step{.type = type, .level = gemLevel, .isMerging = true});
}

}  // namespace ui
