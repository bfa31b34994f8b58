#include "game/ui/screens/menu/MenuView.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/Hero.h"
#include "game/ui/framework/Stuff.h"

namespace ui {

void MenuView::Describe(engine::Description<MenuView>& d) {
  d.Field("dungeon", &MenuView::dungeon);
}

void MenuView::OnCreate() {
  Follow(Gui().OnWindow);
}

bool MenuView::IsCovered() const {
  return std::ranges::any_of(Gui().Owner().AllBelow<Screen>(),
                             [this](const Screen* screen) { return screen != this && screen->IsOpen(); });
}

void MenuView::Refresh() {
  Owner().Need<engine::Group>().SetAlpha(IsCovered() ? 0 : 1);
  const auto& next = Stuff().Dungeons.At(Hero().CurrentLocation());
  dungeon->SetText(fmt::format("{} {}", engine::Translate(next.LocaleID), next.LevelToDisplay()));
}

void MenuView::Leave() {
  Gui().ShowExitScreen();
}

}  // namespace ui
