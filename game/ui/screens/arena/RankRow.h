#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/online/ArenaRecords.h"

namespace ui {

// A row in the arena rankings: a player, a league, or the prize for a place.
class RankRow : public engine::Component {
 public:
  struct Data {
    std::string place;
    std::optional<online::LeagueDto> league;
    int cup = 0;  // the place that the cup is for; 0 means no cup
    std::string name, stars;
    int crystals = 0;
    bool isDone = false;  // the crystals were already paid out
    bool isOwn = false;
  };

  static void Describe(engine::Description<RankRow>& d);
  void Show(const Data& data);

 private:
  engine::Ref<engine::Icon> badge;
  engine::Ref<engine::Label> place, name, stars, prize;
};

}  // namespace ui
