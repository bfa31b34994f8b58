#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/online/ArenaRecords.h"
#include "game/ui/windows/View.h"

namespace ui {

// A league star. It lights up when the hero wins it and goes out when they lose it.
class LeagueStar : public engine::Component {
 public:
  static void Describe(engine::Description<LeagueStar>& d);
  void OnUpdate() override;

  void Show(bool isWon) { goal = isWon ? 1.0f : 0; }
  // The initial state in a new league. After a demotion, lost stars start lit and then go out.
  void Begin(bool wasDemoted) { lit = wasDemoted ? 1 : goal; }
  bool IsMoving() const { return Owner().Active() && lit != goal; }

 private:
  engine::Ref<engine::Icon> light;
  float lit = 0, goal = 0;
};

// The hero's standing this season: league, stars and place. Changes since the last fight are animated.
class StandingView : public View {
 public:
  static void Describe(engine::Description<StandingView>& d);
  void OnCreate() override;
  void OnUpdate() override;
  bool IsMoving() const;

 private:
  void Refresh() override;
  bool FillLastLeague(int rating);
  void ShowLeague(const online::LeagueDto& current);
  void ShowStars(const online::LeagueDto& current, int won);
  std::vector<LeagueStar*> Stars() const;
  bool AreStarsMoving() const;

  static constexpr int none = -1;
  int shownLeague = none;
  bool isFilling = false;  // lights up the old league's last star before the new league appears
  engine::Ref<engine::Object> content;
  engine::Ref<engine::Icon> badge;
  engine::Ref<engine::Label> league, place;
  engine::Ref<engine::Label> count;  // number of stars, if there are too many to show
  engine::Ref<LeagueStar> star;      // template for all stars
};

}  // namespace ui
