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

void DeathWindow::Open() {
  ++deaths;
  ResultWindow::Open();
}

void DeathWindow::Refresh() {
  const bool losesScrolls = app::Session<creatures::HeroBody>().BossPortal().NewRunCostsScrolls();
  const std::string advice = AdviceAfterDeath(deaths == 1).text;
  const char* term = losesScrolls ? "uilabel_deathview_description" : "uilabel_deathview_nothinglost";
  line->SetText(advice.empty() ? engine::Translate(term) : advice);
}

}  // namespace ui
