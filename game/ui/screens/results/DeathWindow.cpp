#include "game/ui/screens/results/DeathWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/ui/screens/results/Advice.h"

namespace ui {

void DeathWindow::Describe(engine::Description<DeathWindow>& d) {
  FIELDS(line);
}

void DeathWindow::Refresh() {
  std::string text = AdviceAfterDeath().text;
  if (text.empty()) text = engine::Translate("uilabel_deathview_description");
  const bool losesScrolls = app::Session<creatures::HeroBody>().BossPortal().NewRunCostsScrolls();
  if (losesScrolls) text += " " + engine::Translate("uilabel_defeatview_scrollslost");
  line->SetText(text);
}

}  // namespace ui
