#include "engine/render/components/LampView.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

// Smooth noise from -1 to 1: two sine waves that never line up, with a different phase for each lamp.
float FlickerNoise(double seconds, int lamp) {
  constexpr double beatsPerSecond = 9, fullTurn = 6.283185307;
  const double beat = seconds * beatsPerSecond * fullTurn + lamp * 1.7;
  return static_cast<float>(std::sin(beat) + std::sin(beat * 0.37 + lamp)) / 2;
}

}  // namespace

void LampView::Describe(Description<LampView>& d) {
  FIELDS(colour, strength, radius, flicker);
}

void LampView::Draw(DrawList& list) {
  const float currentStrength = strength * (1 + flicker * FlickerNoise(Time::Now(), Owner().Id()));
  list.lamps.push_back({Owner().Position(), colour, currentStrength, radius});
}

}  // namespace engine
