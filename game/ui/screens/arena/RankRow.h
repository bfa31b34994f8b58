#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/online/ArenaRecords.h"

namespace ui {

// A row in the arena rankings: a player, a league, or the prize for a place.
class RankRow : public engine::Component {
 public:
  struct Line {
    std::string place;
    std::optional<online::LeagueDto> league;
    int cup = 0;  // the place it is for; 0 for no cup
    std::string name, stars;
    int crystals = 0;
    bool isDone = false;  // the crystals were already paid out
    bool isOwn = false;
  };

  static void Describe(engine::Description<RankRow>& d);
  void Show(const Line& line);

 private:
  engine::Ref<engine::Icon> badge;
  engine::Ref<engine::Label> place, name, stars, prize;
};

}  // namespace ui
