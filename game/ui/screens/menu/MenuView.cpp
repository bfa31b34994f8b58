#include "game/ui/screens/menu/MenuView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/config/StuffStorage.h"
#include "game/creatures/hero/HeroFigure.h"
#include "game/model/account/Data.h"
#include "game/ui/framework/Backdrop.h"
#include "game/ui/framework/GuiManager.h"

namespace ui {

void MenuView::Describe(engine::Description<MenuView>& d) {
  d.Field("dungeon", &MenuView::dungeon);
}

void MenuView::OnCreate() {
  Follow(app::App::Data().Hero().Equipment.EquipChangeAction);
}

void MenuView::Refresh() {
  auto& figure = *Owner().Need<Backdrop>().Place().GetBelow<creatures::HeroFigure>();
  figure.Dress(app::App::Data().Hero().Class, creatures::Wardrobe::WornOf(app::App::Data().Hero().Equipment));

  const auto& next = app::App::Service<config::StuffStorage>().Dungeons.At(app::App::Data().Hero().CurrentLocation());
  dungeon->SetText(fmt::format("{} {}", engine::Translate(next.LocaleID), next.LevelToDisplay()));
}

void MenuView::Leave() {
  Gui().ShowExitScreen();
}

}  // namespace ui
