#include "game/ui/screens/arena/RankRow.h"

#include <fmt/format.h>

#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "game/ui/controls/Looks.h"
#include "game/ui/screens/arena/Leagues.h"

namespace ui {

void RankRow::Describe(engine::Description<RankRow>& d) {
  FIELDS(badge, place, name, stars, prize);
}

void RankRow::Show(const Line& line) {
  ShowChosen(Owner(), line.isOwn, engine::PanelStyle::Recess);
  badge->Owner().SetActive(line.league.has_value());
  if (line.league) ShowBadge(*badge, *line.league);
  place->SetText(line.place);
  name->SetText(line.name);
  stars->SetText(line.stars.empty() ? "" : line.stars + " <sprite name=\"star\"/>");
  if (line.isDone)
    prize->SetText("<sprite name=\"check\"/>");
  else
    prize->SetText(line.crystals > 0 ? fmt::format("{} <sprite name=\"crystal\"/>", line.crystals) : "");
}

}  // namespace ui
