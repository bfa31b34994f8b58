#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/online/ArenaRecords.h"
#include "game/ui/windows/View.h"

namespace ui {

// A star of a league. It lights up when the hero wins it, and goes out when he loses it.
class LeagueStar : public engine::Component {
 public:
  static void Describe(engine::Description<LeagueStar>& d);
  void OnUpdate() override;

  void Show(bool isWon) { goal = isWon ? 1.0f : 0; }
  void Begin(bool isLost) { lit = isLost ? 1 : goal; }  // in a new row: one that was lost goes out there
  bool IsMoving() const { return Owner().Active() && lit != goal; }

 private:
  engine::Ref<engine::Icon> light;
  float lit = 0, goal = 0;
};

// How far the hero has come in this season: his league with its stars, and his place. What a fight has changed moves.
class StandingView : public View {
 public:
  static void Describe(engine::Description<StandingView>& d);
  void OnCreate() override;
  void OnUpdate() override;
  bool IsMoving() const;

 private:
  void Refresh() override;
  bool FillLastLeague(int rating);
  void ShowLeague(const online::LeagueDto& now);
  void ShowStars(const online::LeagueDto& now, int won);
  std::vector<LeagueStar*> Stars() const;
  bool AreStarsMoving() const;

  static constexpr int none = -1;
  int shownLeague = none;
  bool isFilling = false;  // it, before the next one comes
  engine::Ref<engine::Object> content;
  engine::Ref<engine::Icon> badge;
  engine::Ref<engine::Label> league, place;
  engine::Ref<engine::Label> count;  // of the stars, where there is no end of them
  engine::Ref<LeagueStar> star;      // the pattern of all
};

}  // namespace ui
