#include "game/ui/screens/arena/Leagues.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"

namespace ui {

using engine::Colour;

namespace {

struct Look {
  const char* name;
  Colour tint;  // of the icon, which is grey
};
const Look looks[] = {{"league_tin", Colour::FromHex("#A9B4C6")},
                      {"league_copper", Colour::FromHex("#E39A6A")},
                      {"league_silver", Colour::FromHex("#DCEBFF")},
                      {"league_gold", Colour::FromHex("#FFD75E")},
                      {"league_king", Colour::FromHex("#C58BFF")}};
constexpr int steps = 3;  // per metal: III, II and I

const Look* LookOf(const online::LeagueDto& league) {
  const int index = league.ResourceId / steps;
  return league.ResourceId < 0 || index >= std::ssize(looks) ? nullptr : &looks[index];
}

}  // namespace

std::string NameOf(const online::LeagueDto& league) {
  const Look* look = LookOf(league);
  if (!look) return "";
  const int step = steps - league.ResourceId % steps;
  return engine::Translate(look->name, std::string(static_cast<size_t>(step), 'I'));
}

void ShowBadge(engine::Icon& badge, const online::LeagueDto& league) {
  const Look* look = LookOf(league);
  badge.SetIcon("league");
  badge.SetTint(look ? look->tint : engine::colours::white);
}

// One star for each point of rating. 0 in the highest league, or if there would be too many to show.
int StarsOf(const online::LeagueDto& league) {
  constexpr int maxStars = 10;
  const int64_t count = int64_t{league.UpperRating} - league.LowerRating + 1;
  const bool isHighest = league.Id == 0;
  return isHighest || count > maxStars ? 0 : static_cast<int>(count);
}

}  // namespace ui
