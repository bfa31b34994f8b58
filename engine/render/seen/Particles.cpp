/*
 * Bears short-lived particles, in a burst or at a steady rate, and draws each as a sprite. Play
 * sets the times, OnUpdate removes the dead and bears those that are due, and Draw only reads.
 * Bear picks all random values once and stores start and velocity in the world, so a later move of
 * the object doesn't carry its particles along.
 */
#include "engine/render/seen/Particles.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

float Between(Vector2 range) {
  return Random::Seen().Range(range.x, range.y);
}

Vector3 Spread(Vector3 direction, float degrees) {
  if (degrees == 0) return Normalized(direction);
  const Rotation about = Rotation::Look(direction) * Rotation::About(forward, Between({0, 360}));
  // Uniform over the spherical cap, not crowded around its centre.
  const float cosine = Between({std::cos(degrees * degreesToRadians), 1});
  // The vector leans away from the forward axis by the angle with this cosine; `about` then turns
  // it to a random side of the direction. For 60 degrees, the cosine lies between 0.5 and 1, and
  // 0.5 gives about {0.87, 0, 0.5}.
  return about * Vector3{std::sqrt(1 - cosine * cosine), 0, cosine};
}

}  // namespace

void Particles::Describe(Description<Particles>& d) {
  FIELDS(plays, burst, rate, duration, settled, life, area, direction, spread, speed, drag, pull, kind, size, length,
         growth, alongWay, turn, spin, colours, later, strength, covers, fadeIn, fadeOut);
}

void Particles::OnEnable() {
  particles.clear();
  emitting = false;
  if (plays) Play();
}

void Particles::Play() {
  emitting = true;
  started = due = Time::Now();
  for (int i = 0; i < burst; ++i) Bear(started);
  // Moves the first birth back by the longest life, so the next OnUpdate makes up for all births
  // since. With a rate of 10 and lives of up to 2 seconds, that is about 20 particles of different
  // ages.
  if (settled) due -= life.y;
}

void Particles::OnUpdate() {
  const double now = Time::Now();
  std::erase_if(particles, [&](const Particle& p) { return now >= p.born + p.life; });
  // Without a duration, a rate goes on without end, because the end moves along with `now`. With
  // neither, only the burst counts, and emitting stops at the first update after the start.
  const double end = duration > 0 ? started + duration : rate > 0 ? now : started;
  // Each birth gets its own due time instead of `now`, so particles stay evenly spaced however
  // long a frame takes. At a rate of 100, a frame of 0.05 seconds bears about five.
  for (; emitting && rate > 0 && due <= std::min(now, end); due += 1 / rate) Bear(due);
  emitting = emitting && now <= end;
}

void Particles::Bear(double when) {
  const Matrix& toWorld = Owner().ToWorld();
  const Vector3 place{Between({-0.5f, 0.5f}) * area.x, Between({-0.5f, 0.5f}) * area.y,
                      Between({-0.5f, 0.5f}) * area.z};
  const Vector3 velocity = toWorld.Direction(Spread(direction, spread)) * Between(speed);
  // `colours` needs at least one entry to choose from.
  const Colour colour = colours.at(static_cast<size_t>(Random::Seen().Next(static_cast<int>(colours.size()))));
  particles.push_back({.born = when,
                       .life = Between(life),
                       .start = toWorld.Point(place),
                       .velocity = velocity,
                       .size = Between(size) * Owner().WorldScale().x,
                       .turn = Between(turn),
                       .spin = Between(spin),
                       .colour = colour.Linear()});
}

// Positions are computed from each particle's age, so frames that nobody sees cost nothing.
void Particles::Draw(DrawList& list) {
  const double now = Time::Now();
  const Colour last = later.Linear();
  const float shown = strength * (1 - Gone(list));
  const Vector3 sunk = up * Sunk(list);
  for (const Particle& p : particles) {
    const auto age = static_cast<float>(now - p.born);
    const float share = age / p.life;
    // A particle born in the past may already be over, and stays in the vector until the next
    // OnUpdate.
    if (share < 0 || share >= 1) continue;
    // Speed decays exponentially, and this is its integral over the age. With a drag of 2, a
    // particle has gone 0.43 times its initial speed after one second, and never gets beyond 0.5
    // times. The pull isn't slowed.
    const float slowed = drag > 0 ? (1 - std::exp(-drag * age)) / drag : age;
    const float width = p.size * LerpUnclamped(1, growth, share);
    const float seen = shown * Faded(share, fadeIn, fadeOut);
    // The colour is multiplied by `seen` here because the blending expects that, as in
    // AlphaBlendedColour. Alpha 0 then only adds light.
    const Colour colour = (later.a > 0 ? Lerp(p.colour, last, share) : p.colour) * seen;
    list.sprites.push_back({.kind = kind,
                            .position = p.start - sunk + p.velocity * slowed + pull * (age * age / 2),
                            .size = {width, width * length},
                            .turn = p.turn + p.spin * age,
                            .along = alongWay ? p.velocity + pull * age : Vector3{},
                            .light = colour.WithAlpha(covers ? seen : 0)});
  }
}

}  // namespace engine
