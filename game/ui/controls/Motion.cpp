/*
 * Moves one property of an object from one set of amounts to another over time. `Play` resets the
 * clocks and shows the start, `OnUpdate` first uses up the delay and then advances `passed`, and
 * `Apply` turns the progress into a value. `Stop` and the natural end share one path, which shows
 * the final value before the callback runs.
 */
#include "game/ui/controls/Motion.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Element.h"
#include "engine/ui/Group.h"

namespace engine {

// Lets templates write amounts as a hex colour or as separate numbers. Numbers left out stay 0,
// and a fifth makes `at` throw.
template <>
struct FieldForm<ui::Amounts> {
  static ui::Amounts Read(const Component&, std::string_view text) {
    if (text.starts_with('#')) {
      const Colour colour = Colour::FromHex(text);
      return {colour.r, colour.g, colour.b, colour.a};
    }
    ui::Amounts amounts{};
    size_t next = 0;
    for (std::string_view word : Words(text)) amounts.at(next++) = ReadText<float>(word);
    return amounts;
  }
  static ui::Amounts Copy(const ui::Amounts& amounts) { return amounts; }
};

}  // namespace engine

namespace ui {

namespace {
// Seconds. A frame longer than `stall` counts as `afterStall`, so that motions don't skip ahead after loading.
constexpr float stall = 0.2f, afterStall = 0.03f;
}  // namespace

void Motion::Describe(engine::Description<Motion>& d) {
  FIELDS(name, property, from, to, time, delay, playOnEnable, loops, returns);
}

void Motion::OnEnable() {
  if (playOnEnable) Play();
}

void Motion::Play(std::function<void()> whenDone) {
  onDone = std::move(whenDone);
  waited = passed = 0;
  // Shows the start value at once, so that it is also what the player sees during the delay.
  Apply(0);
}

void Motion::Stop() {
  if (!IsPlaying()) return;
  Apply(1);
  End();
}

void Motion::OnUpdate() {
  if (!IsPlaying()) return;
  const float real = engine::Time::RealDelta(), step = real < stall ? real : afterStall;
  if (waited < delay) {
    waited += step;
    return;
  }
  passed += step;
  if (loops) {
    // Keeps the remainder, so that loops don't drift: with a `time` of 0.25, 0.27 becomes 0.02. A
    // looping motion ends only through `Stop`, and its callback waits until then.
    passed = std::fmod(passed, time);
  } else if (passed >= time) {
    return Stop();
  }
  Apply(passed / time);
}

void Motion::End() {
  // Marked idle, and the callback moved out, before the call, so that the callback can start this
  // motion again without its new state being overwritten.
  passed = -1;
  if (const auto callback = std::exchange(onDone, {})) callback();
}

void Motion::Apply(float progress) const {
  // Progress 0.25 becomes 0.5, 0.5 becomes 1, and 1 becomes 0 again, so a returning motion ends at
  // `from`.
  if (returns) progress = 1 - std::abs(2 * progress - 1);
  // Fast at first, then slower: halfway through, 0.75 of the way is done.
  const float eased = 1 - (1 - progress) * (1 - progress);
  Amounts now;
  for (size_t i = 0; i < now.size(); ++i) now[i] = engine::Lerp(from[i], to[i], eased);
  switch (property) {
    case AnimatedProperty::Place:
      return Owner().Need<engine::Element>().SetPosition({now[0], now[1]});
    case AnimatedProperty::Scale:
      return Owner().SetScale(now[0]);
    case AnimatedProperty::Turn:
      return Owner().SetLocalRotation(engine::Rotation::Euler({0, 0, now[0]}));
    case AnimatedProperty::Colour:
      return Owner().Need<engine::Element>().SetTint({now[0], now[1], now[2], now[3]});
    case AnimatedProperty::Alpha:
      return Owner().Need<engine::Group>().SetAlpha(now[0]);
  }
}

void Motion::PlayAll(engine::Object& top, std::string_view name, std::function<void()> whenDone) {
  std::vector<Motion*> all = top.AllInSubtree<Motion>();
  std::erase_if(all, [name](const Motion* motion) { return motion->name != name; });
  // The callbacks share this counter, which must hold the full number before the first motion
  // starts. Whichever motion ends last brings it to 0.
  const auto remaining = std::make_shared<size_t>(all.size());
  for (Motion* motion : all) {
    motion->Play([remaining, whenDone] {
      if (--*remaining == 0 && whenDone) whenDone();
    });
  }
  if (all.empty() && whenDone) whenDone();
}

}  // namespace ui
