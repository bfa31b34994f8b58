#include "engine/render/components/Particles.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

float RandomBetween(Vector2 range) {
  return Random::Cosmetic().Range(range.x, range.y);
}

Vector3 RandomDirection(Vector3 direction, float degrees) {
  if (degrees == 0) return Normalized(direction);
  const Rotation about = Rotation::Look(direction) * Rotation::About(forward, RandomBetween({0, 360}));
  // Uniform over the spherical cap, not crowded around its centre.
  const float cosine = RandomBetween({std::cos(degrees * degreesToRadians), 1});
  return about * Vector3{std::sqrt(1 - cosine * cosine), 0, cosine};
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
  started = nextEmission = Time::Now();
  for (int i = 0; i < burst; ++i) Emit(started);
  if (prewarmed) nextEmission -= life.y;
}

void Particles::OnUpdate() {
  const double now = Time::Now();
  std::erase_if(particles, [&](const Particle& p) { return now >= p.born + p.life; });
  // Emission with an unlimited duration never ends; a mere burst ends immediately.
  const double end = duration > 0 ? started + duration : rate > 0 ? now : started;
  for (; emitting && rate > 0 && nextEmission <= std::min(now, end); nextEmission += 1 / rate) Emit(nextEmission);
  emitting = emitting && now <= end;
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
                       .colour = colour.Linear()});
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
    const float travelTime = drag > 0 ? (1 - std::exp(-drag * age)) / drag : age;
    const float width = p.size * LerpUnclamped(1, growth, fraction);
    const float opacity = currentStrength * FadeOpacity(fraction, fadeIn, fadeOut);
    const Colour colour = (endColour.a > 0 ? Lerp(p.colour, linearEndColour, fraction) : p.colour) * opacity;
    list.sprites.push_back({.kind = kind,
                            .position = p.start - sinkOffset + p.velocity * travelTime + acceleration * (age * age / 2),
                            .size = {width, width * length},
                            .turn = p.turn + p.spin * age,
                            .along = alongVelocity ? p.velocity + acceleration * age : Vector3{},
                            .light = colour.WithAlpha(alphaBlended ? opacity : 0)});
  }
}

}  // namespace engine
