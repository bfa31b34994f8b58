#include "game/ui/screens/menu/MenuView.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "game/config/Locations.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void MenuView::Describe(engine::Description<MenuView>& d) {
  FIELDS(dungeon);
}

void MenuView::OnCreate() {
  RefreshOn(Gui().OnWindow);
}

bool MenuView::IsCovered() const {
  return std::ranges::any_of(Gui().Owner().AllInSubtree<Screen>(),
                             [this](const Screen* screen) { return screen != this && screen->IsOpen(); });
}

void MenuView::Refresh() {
  Owner().Need<engine::Group>().SetAlpha(IsCovered() ? 0 : 1);
  dungeon->SetText(NameOf(Stuff().Dungeons.At(Hero().CurrentDungeon())));
}

void MenuView::Leave() {
  Gui().ShowExitScreen();
}

// Hides everything immediately, because the footer closes the gap that it has for the battle button. If that faded out,
// it would be visible behind the other buttons.
void MenuView::OnClosed() {
  Owner().Need<engine::Group>().SetAlpha(0);
}

}  // namespace ui
