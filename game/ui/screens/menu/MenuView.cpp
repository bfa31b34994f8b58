#include "game/ui/screens/menu/MenuView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/config/StuffStorage.h"
#include "game/model/account/Data.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/settings/SettingsInterfaceScreen.h"

namespace ui {

void MenuView::Describe(engine::Description<MenuView>& d) {
  d.Field("dungeon", &MenuView::dungeon);
  d.Operation("ShowSettings", &MenuView::ShowSettings);
}

void MenuView::Refresh() {
  const auto& next = app::App::Service<config::StuffStorage>().Dungeons.At(app::App::Data().Hero().CurrentLocation());
  dungeon->SetText(fmt::format("{} {}", engine::Translate(next.LocaleID), next.LevelToDisplay()));
}

void MenuView::ShowSettings() {
  Gui().ShowPopup<SettingsInterfaceScreen>();
}

void MenuView::Leave() {
  Gui().ShowExitScreen();
}

}  // namespace ui
