#include "game/ui/screens/arena/RankRow.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "game/ui/controls/Looks.h"
#include "game/ui/screens/arena/Leagues.h"

namespace ui {

// Gold, silver and copper for the first three places, iron for the rest.
static void ShowCup(engine::Icon& icon, int place) {
  static const engine::Colour metals[] = {engine::colours::white, engine::Colour::FromHex("#E6F0FF"),
                                          engine::Colour::FromHex("#E39A6A"), engine::Colour::FromHex("#7C88A4")};
  icon.SetIcon("arena");
  icon.SetTint(metals[std::min(place, int{std::size(metals)}) - 1]);
}

void RankRow::Describe(engine::Description<RankRow>& d) {
  FIELDS(badge, place, name, stars, prize);
}

void RankRow::Show(const Line& line) {
  ShowChosen(Owner(), line.isOwn, engine::PanelStyle::Recess);
  badge->Owner().SetActive(line.league || line.cup > 0);
  badge->SetGrey(line.cup > 1);
  if (line.league) ShowBadge(*badge, *line.league);
  if (line.cup > 0) ShowCup(*badge, line.cup);
  place->SetText(line.place);
  name->SetText(line.name);
  stars->SetText(line.stars.empty() ? "" : line.stars + " <sprite name=\"star\"/>");
  prize->Owner().SetActive(line.league || line.crystals > 0);
  if (line.isDone)
    prize->SetText("<sprite name=\"check\"/>");
  else
    prize->SetText(line.crystals > 0 ? fmt::format("{} <sprite name=\"crystal\"/>", line.crystals) : "");
}

}  // namespace ui
