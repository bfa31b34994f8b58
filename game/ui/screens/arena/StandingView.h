#pragma once
#include <optional>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/online/ArenaRecords.h"
#include "game/ui/windows/View.h"

namespace ui {

// A star that the hero can win in a league. It lights up when it is won and goes out when it is lost.
class LeagueStar : public engine::Component {
 public:
  static void Describe(engine::Description<LeagueStar>& d);
  void OnUpdate() override;

  void Show(bool isWon) { goal = isWon ? 1.0f : 0; }  // animated
  void SkipAnimation() { brightness = goal; }
  bool IsMoving() const { return Owner().Active() && brightness != goal; }

 private:
  engine::Ref<engine::Icon> light;
  float brightness = 0, goal = 0;  // 0 to 1
};

// The hero's standing this season: their league, the stars they have won in it, and their place. Changes since the last
// fight are animated.
//
// Each point of the hero's rating is a star. For example, Silver covers the ratings 10 to 14, and Gold begins at 15:
//
//   rating 10   Silver, no star yet
//   rating 12   Silver, 2 of 5 stars
//   rating 14   Silver, 4 of 5 stars
//   rating 15   The fifth star of Silver lights up. A moment later, the view shows Gold, without a star yet.
//   rating 14   After a defeat, the view shows Silver again, with all 5 stars. Then the fifth goes out.
class StandingView : public View {
 public:
  static void Describe(engine::Description<StandingView>& d);
  void OnUpdate() override;
  bool IsMoving() const;

 private:
  void Refresh() override;
  void ShowLeague(const online::LeagueDto& league, int rating);
  void ShowStars(const online::LeagueDto& league, int rating);
  std::vector<LeagueStar*> Stars() const;
  bool AreStarsMoving() const;

  std::optional<online::LeagueDto> shownLeague;  // empty until the view has shown one
  std::optional<online::LeagueDto> nextLeague;   // after a promotion, until the last star of `shownLeague` is lit
  engine::Ref<engine::Object> content;
  engine::Ref<engine::Icon> badge;
  engine::Ref<engine::Label> league, place;
  engine::Ref<engine::Label> count;  // number of stars, if there are too many to show
  engine::Ref<LeagueStar> star;      // template for all stars
};

}  // namespace ui
