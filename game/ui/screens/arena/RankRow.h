#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/online/ArenaRecords.h"

namespace ui {

// A line among the ranks of the arena: a player, a league, or what a place brings.
class RankRow : public engine::Component {
 public:
  struct Line {
    std::string place;
    std::optional<online::LeagueDto> league;
    int cup = 0;  // for this place
    std::string name, stars;
    int crystals = 0;
    bool isDone = false;  // they were paid
    bool isOwn = false;
  };

  static void Describe(engine::Description<RankRow>& d);
  void Show(const Line& line);

 private:
  engine::Ref<engine::Icon> badge;
  engine::Ref<engine::Label> place, name, stars, prize;
};

}  // namespace ui
