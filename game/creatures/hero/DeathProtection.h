#pragma once
#include <optional>

namespace creatures {

class HeroBody;

// Keeps the hero alive when they mustn't die:
// - Between rooms, they lose no life at all. Their state has no way to death, so they would carry on without life.
// - In the tutorial, a fatal hit leaves a little life.
// - While another screen covers the run, the fight goes on. A fatal hit then leaves the share of life that the hero had
//   when the run was covered. When it is visible again, they have at least that much.
class DeathProtection {
 public:
  explicit DeathProtection(HeroBody& hero) : hero(hero) {}

  // `change` is what would be added to the hero's life; negative for damage. Returns what is added instead.
  float Limit(float change) const;

  void CoverRun();    // call when another screen covers the run
  void UncoverRun();  // call when the run is visible again; it may not have been covered
  bool IsRunCovered() const { return shareWhenCovered.has_value(); }

 private:
  float LifeLostWhileCovered() const;  // negative if the hero has gained some

  HeroBody& hero;
  // Only while another screen covers the run. A fraction of the maximum life, because that can change in the meantime.
  std::optional<float> shareWhenCovered;
};

}  // namespace creatures
