/*
 * Fills one row of the rankings from a Data record. Show sets or hides each label and the badge
 * whatever the record holds, so a row can be used again for other data without keeping leftovers.
 */
#include "game/ui/screens/arena/RankRow.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/arena/Leagues.h"

namespace ui {

// Gold, silver and copper for the first three places, iron for the rest.
static void ShowCup(engine::Icon& icon, int place) {
  static const engine::Colour metals[] = {engine::colours::white, engine::Colour::FromHex("#E6F0FF"),
                                          engine::Colour::FromHex("#E39A6A"), engine::Colour::FromHex("#7C88A4")};
  icon.SetIcon("arena");
  // Place 1 takes index 0, whose white leaves the icon's own gold; place 7 is cut to 4 and takes
  // index 3, iron. The place must be at least 1.
  icon.SetTint(metals[std::min(place, int{std::size(metals)}) - 1]);
}

void RankRow::Describe(engine::Description<RankRow>& d) {
  FIELDS(badge, place, name, stars, prize);
}

void RankRow::Show(const Data& data) {
  ShowChosen(Owner(), data.isOwn, engine::PanelStyle::Recess);
  badge->Owner().SetActive(data.league || data.cup > 0);
  badge->SetGrey(data.cup > 1);  // the icon itself is golden
  if (data.league) ShowBadge(*badge, *data.league);
  if (data.cup > 0) ShowCup(*badge, data.cup);
  place->SetText(data.place);
  name->SetText(data.name);
  stars->SetText(data.stars.empty() ? "" : data.stars + " <sprite name=\"star\"/>");
  // A league without crystals keeps its prize label active but blank.
  prize->Owner().SetActive(data.league || data.crystals > 0);
  if (data.isDone)
    prize->SetText("<sprite name=\"check\"/>");
  else
    prize->SetText(data.crystals > 0 ? fmt::format("{} <sprite name=\"crystal\"/>", data.crystals) : "");
}

}  // namespace ui
