/*
 * Shows the name of the hero's current dungeon and makes the hall invisible while another screen
 * is open.
 */
#include "game/ui/screens/hall/HallScreen.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "game/config/Locations.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void HallScreen::Describe(engine::Description<HallScreen>& d) {
  FIELDS(dungeon);
}

bool HallScreen::IsCovered() const {
  // The hall is a screen too, so it must skip itself or it could count as its own cover.
  return std::ranges::any_of(Gui().Owner().AllInSubtree<Screen>(),
                             [this](const Screen* screen) { return screen != this && screen->IsOpen(); });
}

void HallScreen::Refresh() {
  // Only the alpha changes, so the object stays active while it is covered.
  Owner().Need<engine::Group>().SetAlpha(IsCovered() ? 0 : 1);
  dungeon->SetText(NameOf(Tables().dungeons.At(Hero().CurrentDungeon())));
}

void HallScreen::Leave() {
  AskToQuit(Gui());
}

}  // namespace ui
