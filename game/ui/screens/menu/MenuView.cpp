#include "game/ui/screens/menu/MenuView.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/config/StuffStorage.h"
#include "game/model/account/Data.h"
#include "game/shop/Shop.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/shop/Goods.h"

namespace ui {

void MenuView::Describe(engine::Description<MenuView>& d) {
  d.Field("dungeon", &MenuView::dungeon);
  d.Field("newGoods", &MenuView::newGoods);
}

void MenuView::OnCreate() {
  Follow(Gui().OnWindow);
  Follow(TheShop().Market.OnProductsListUpdated);
  Follow(app::App::Service<app::Gates>().OnChanged);
}

bool MenuView::IsCovered() const {
  return std::ranges::any_of(Gui().Owner().AllBelow<Screen>(),
                             [this](const Screen* screen) { return screen != this && screen->IsOpen(); });
}

void MenuView::Refresh() {
  Owner().Need<engine::Group>().SetAlpha(IsCovered() ? 0 : 1);
  const auto& next = app::App::Service<config::StuffStorage>().Dungeons.At(app::App::Data().Hero().CurrentLocation());
  newGoods->SetActive(TheShop().Market.HasNewItems() && app::App::Service<app::Gates>().IsOpen(app::Gate::IsOpenShop));
  dungeon->SetText(fmt::format("{} {}", engine::Translate(next.LocaleID), next.LevelToDisplay()));
}

void MenuView::Leave() {
  Gui().ShowExitScreen();
}

}  // namespace ui
