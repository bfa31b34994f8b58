#include "engine/render/components/FloorWave.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

void FloorWave::Describe(Description<FloorWave>& d) {
  d.Inherit<TimedEffect>();
  FIELDS(radius, width, angle, spin, colour, strength, softness);
}

void FloorWave::Draw(DrawList& list) {
  const Moment moment = Current();
  if (moment.strength <= 0) return;
  // Fast at first, like a blast wave.
  const float eased = moment.progress * (2 - moment.progress);
  const float scale = Owner().WorldScale().x;
  const float outer = Lerp(radius.x, radius.y, eased) * scale;
  const Colour light = SemiAdditiveColour(colour, strength * moment.strength);
  // The total time would be inexact as a float. After 360 seconds, any whole `spin` has made full turns: start again.
  const auto seconds = static_cast<float>(std::fmod(Time::Now(), 360));
  constexpr float smallestHole = 0.001f;  // without a hole, it would be a disc
  list.marks.push_back({.position = Owner().Position(),
                        .facing = Yaw(Owner().Forward()) + spin * seconds,
                        .angle = angle,
                        .innerRadius = width > 0 ? std::max(smallestHole, outer - width * scale) : 0,
                        .outerRadius = outer,
                        .startColour = width > 0 ? light : light * 0.25f,
                        .endColour = light,
                        .softness = softness * scale});
}

}  // namespace engine
