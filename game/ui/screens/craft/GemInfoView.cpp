#include "game/ui/screens/craft/GemInfoView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/model/account/Data.h"
#include "game/model/items/ItemFactory.h"
#include "game/presentation/texts/LKeys.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/craft/GemUpgradeView.h"
#include "game/ui/screens/craft/GemView.h"

namespace ui {

using engine::Translate;

void GemInfoView::Describe(engine::Description<GemInfoView>& d) {
  d.Field("cell", &GemInfoView::cell);
  d.Field("title", &GemInfoView::title);
  d.Field("level", &GemInfoView::level);
  d.Field("bonus", &GemInfoView::bonus);
  d.Field("upgrade", &GemInfoView::upgrade);
  d.Field("merge", &GemInfoView::merge);
  d.Operation("Upgrade", &GemInfoView::Upgrade);
  d.Operation("Merge", &GemInfoView::Merge);
}

void GemInfoView::OnCreate() {
  Follow(app::App::Data().Context().OnChanged);
}

void GemInfoView::Show(model::Gem::GemTypeEnum newType, int newLevel) {
  type = newType;
  gemLevel = newLevel;
  MarkOld();
}

void GemInfoView::Refresh() {
  const model::Character& hero = app::App::Data().Hero();
  const config::StuffTables& stuff = hero.Context().stuff;
  const auto gem = model::ItemFactory(stuff).GetGem(type, gemLevel);
  gem->SetQuantity(hero.Resources.Peek(*gem));
  if (gem->Quantity() == 0) return Close();

  cell->Show(gem.get());
  title->SetText(Translate("resources_gem", Translate(presentation::LKeys::KeyOf(type) + "_short")));
  level->SetText(fmt::format("{} {}", Translate("uilabel_global_lvl"), gemLevel));
  bonus->SetText(GiftOf(*gem, "+"));
  const bool canGrow = gemLevel < model::CraftStuff(stuff).GemMaxLevel(type);
  upgrade->SetInteractable(canGrow);
  merge->SetInteractable(canGrow);
  merge->Owner().SetActive(gem->IsCombinable());
}

void GemInfoView::Upgrade() {
  Close();
  Gui().ShowPopup<GemUpgradeView>(type, gemLevel, false);
}

void GemInfoView::Merge() {
  Close();
  Gui().ShowPopup<GemUpgradeView>(type, gemLevel, true);
}

}  // namespace ui
