/*
 * Puts the text together from the advice, or a general description if there is none, and a closing
 * sentence about the scrolls, which is left out while the rule `ScrollsForExperience` applies.
 */
#include "game/ui/screens/results/DeathWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/ui/screens/results/Advice.h"

namespace ui {

void DeathWindow::Describe(engine::Description<DeathWindow>& d) {
  FIELDS(line);
}

void DeathWindow::Refresh() {
  std::string text = AdviceAfterDeath().text;
  if (text.empty()) text = engine::Translate("uilabel_deathview_description");
  const bool hasLostScrolls = !app::App::Service<app::Gates>().Applies(app::LessonRule::ScrollsForExperience);
  if (hasLostScrolls) text += " " + engine::Translate("uilabel_deathview_scrolls");
  line->SetText(text);
}

}  // namespace ui
