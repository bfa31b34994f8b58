#include "engine/render/components/Particles.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

float RandomBetween(Vector2 range) {
  return Random::Cosmetic().Range(range.x, range.y);
}

// A direction that differs from the given one by up to this angle. All such directions are equally likely: on a sphere,
// that is the case if the cosine of the angle is evenly distributed, not the angle itself.
Vector3 RandomDirection(Vector3 direction, float maxDegrees) {
  if (maxDegrees == 0) return Normalized(direction);
  const Rotation towardsDirection = Rotation::Look(direction) * Rotation::About(forward, RandomBetween({0, 360}));
  const float cosine = RandomBetween({std::cos(maxDegrees * degreesToRadians), 1});
  const float sine = std::sqrt(1 - cosine * cosine);
  return towardsDirection * Vector3{sine, 0, cosine};
}

}  // namespace

void Particles::Describe(Description<Particles>& d) {
  FIELDS(playOnEnable, burst, rate, duration, prewarmed, life, area, direction, spread, speed, drag, acceleration, kind,
         size, length, growth, alongVelocity, turn, spin, colours, endColour, strength, alphaBlended, fadeIn, fadeOut);
}

void Particles::OnEnable() {
  particles.clear();
  emitting = false;
  if (playOnEnable) Play();
}

void Particles::Play() {
  emitting = true;
  started = Time::Now();
  for (int i = 0; i < burst; ++i) Emit(started);
  // If prewarmed, the first update emits everything that would still be alive if it had been playing for a while.
  nextEmission = prewarmed ? started - life.y : started;
}

void Particles::OnUpdate() {
  const double now = Time::Now();
  std::erase_if(particles, [&](const Particle& p) { return now >= p.born + p.life; });
  if (!emitting) return;

  const bool isUnlimited = rate > 0 && duration <= 0;
  const double end = started + duration;
  const double emitUntil = isUnlimited ? now : std::min(now, end);
  while (rate > 0 && nextEmission <= emitUntil) {
    Emit(nextEmission);
    nextEmission += 1 / rate;
  }
  emitting = isUnlimited || now <= end;
}

void Particles::Emit(double time) {
  const Matrix& toWorld = Owner().ToWorld();
  const Vector3 offset{RandomBetween({-0.5f, 0.5f}) * area.x, RandomBetween({-0.5f, 0.5f}) * area.y,
                       RandomBetween({-0.5f, 0.5f}) * area.z};
  const float startSpeed = RandomBetween(speed);
  const Vector3 velocity = toWorld.TransformDirection(RandomDirection(direction, spread)) * startSpeed;
  const Colour colour = colours.at(static_cast<size_t>(Random::Cosmetic().Next(static_cast<int>(colours.size()))));
  particles.push_back({.born = time,
                       .life = RandomBetween(life),
                       .start = toWorld.TransformPoint(offset),
                       .velocity = velocity,
                       .size = RandomBetween(size) * Owner().WorldScale().x,
                       .turn = RandomBetween(turn),
                       .spin = RandomBetween(spin),
                       .colour = colour.Linear(),
                       .number = emitted++});
}

// Positions are computed from each particle's age, so frames that nobody sees cost nothing.
void Particles::Draw(DrawList& list) {
  const double now = Time::Now();
  const Colour linearEndColour = endColour.Linear();
  const float currentStrength = strength * (1 - Transparency(list));
  const Vector3 sinkOffset = up * SinkDepth(list);
  for (const Particle& p : particles) {
    const auto age = static_cast<float>(now - p.born);
    const float fraction = age / p.life;
    if (fraction < 0 || fraction >= 1) continue;
    // Drag makes it slower and slower. This is the time in which it would have come as far at its initial speed.
    const float travelTime = drag > 0 ? (1 - std::exp(-drag * age)) / drag : age;
    const float width = p.size * LerpUnclamped(1, growth, fraction);
    const float opacity = currentStrength * FadeOpacity(fraction, fadeIn, fadeOut);
    const Colour colour = (endColour.a > 0 ? Lerp(p.colour, linearEndColour, fraction) : p.colour) * opacity;
    const float cover = alphaBlended ? opacity : 0;  // with an alpha of 0, a sprite only adds light
    list.sprites.push_back({.kind = kind,
                            .position = p.start - sinkOffset + p.velocity * travelTime + acceleration * (age * age / 2),
                            .size = {width, width * length},
                            .turn = p.turn + p.spin * age,
                            .along = alongVelocity ? p.velocity + acceleration * age : Vector3{},
                            .light = colour.WithAlpha(cover),
                            .particle = p.number});
  }
}

}  // namespace engine
