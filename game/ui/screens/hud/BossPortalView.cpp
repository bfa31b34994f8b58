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

void BossPortalView::Refresh() {
  labelDungeon->SetText(NameOf(*app::App::Game().Location()));
}

// The scrolls that the hero has, as a fraction of those that the portal needs.
static float Collected() {
  const int needed = app::App::Game().Location()->scrollsAmount;
  return needed > 0 ? std::min(1.0f, static_cast<float>(Hero().Scrolls()) / static_cast<float>(needed)) : 1;
}

// Comes after everything else in the frame. Otherwise, the name of the boss would cover this view for a frame when the
// hero arrives there.
void BossPortalView::OnLateUpdate() {
  constexpr float movingTime = 0.5f;                            // seconds from empty to full
  const float shown = std::min(slider->Amount(), Collected());  // drops immediately in a new dungeon
  slider->SetAmount(engine::MoveTowards(shown, Collected(), engine::Time::Delta() / movingTime));

  const auto* hero = app::FindInSession<creatures::HeroBody>();
  const bool canOpenPortal = hero && hero->IsInOrdinaryRoom();
  scrolls->SetActive(canOpenPortal);
  portal->SetActive(canOpenPortal && slider->Amount() == 1);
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
