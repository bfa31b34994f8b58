#include "game/ui/screens/hud/BossPortalView.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/PlayerActions.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void BossPortalView::Describe(engine::Description<BossPortalView>& d) {
  FIELDS(scrolls, portal, fullBag, labelDungeon, slider);
  FUNCTIONS(OnPortalButtonClick);
}

void BossPortalView::Refresh(bool teleportationEnabled) {
  isTeleportationEnabled = teleportationEnabled;
  const config::Location& location = *app::App::Game().Location();
  const int gathered = Hero().currentScrolls;
  const int needed = location.scrollsAmount;
  progress = needed > 0 ? std::min(1.0f, static_cast<float>(gathered) / static_cast<float>(needed)) : 1;
  labelDungeon->SetText(NameOf(location));
  if (!isTeleportationEnabled) OnUpdate();  // otherwise, the boss's name would cover this view for a frame
}

void BossPortalView::OnUpdate() {
  constexpr float movingTime = 0.5f;                         // seconds from empty to full
  const float shown = std::min(slider->Amount(), progress);  // drops immediately in a new dungeon
  slider->SetAmount(engine::MoveTowards(shown, progress, engine::Time::Delta() / movingTime));
  scrolls->SetActive(isTeleportationEnabled);
  portal->SetActive(isTeleportationEnabled && slider->Amount() == 1);
  fullBag->SetActive(Hero().inventory.IsFull());
}

bool BossPortalView::CanPress() const {
  return portal->ActiveSelf() && app::Session<creatures::HeroBody>().BossPortal().CanOpen();
}

void BossPortalView::OnPortalButtonClick() {
  if (!CanPress()) return app::Session<GuiManager>().Notify(engine::Translate("refusal_moment"), "info");
  app::Session<creatures::HeroBody>().BossPortal().Open();
  app::Session<GuiManager>().ReportAction(app::actions::PortalUsed);
}

}  // namespace ui
