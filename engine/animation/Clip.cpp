/*
 * Reads clips from text and computes the poses of a model's parts at a moment of a clip. ReadLine
 * adds each key to the part named last; ReadClip closes the loops and sorts the events once all
 * lines are known. Clip::Pose then matches tracks to parts by name and asks Track::At, whose
 * binary search relies on the key order that ReadKey enforces.
 */
#include "engine/animation/Clip.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/core/TextLine.h"

namespace engine {

namespace {

// Each curve maps 0 to 0 and 1 to 1, so the keys themselves are met exactly. A quarter of the way
// gives .25 for Even, .0625 for Accelerating, .4375 for Slowing and about .156 for Smooth.
float Eased(float fraction, Clip::Easing easing) {
  switch (easing) {
    case Clip::Easing::Even:
      return fraction;
    case Clip::Easing::Accelerating:
      return fraction * fraction;
    case Clip::Easing::Slowing:
      return fraction * (2 - fraction);
    default:
      return fraction * fraction * (3 - 2 * fraction);
  }
}

PartPose PoseOf(const Clip::Key& key) {
  return {key.shift, Rotation::Euler(key.turn), key.scale};
}

// Interpolates the angles as written, so that a full turn remains a full turn.
PartPose Between(const Clip::Key& a, const Clip::Key& b, float fraction) {
  const float t = Eased(fraction, b.easing);
  return {LerpUnclamped(a.shift, b.shift, t), Rotation::Euler(LerpUnclamped(a.turn, b.turn, t)),
          LerpUnclamped(a.scale, b.scale, t)};
}

// Values that a key doesn't specify are those of the previous key.
Clip::Key ReadKey(TextLine& line, const Clip::Track& track) {
  Clip::Key key;
  if (!track.keys.empty()) key = track.keys.back();
  // Unlike the values, the easing isn't inherited, so the one copied with the previous key is
  // reset.
  key.easing = Clip::Easing::Smooth;
  key.time = line.Number();
  // Equal times are allowed and make the part jump, as At uses the later of the two keys from that
  // time on.
  if (!track.keys.empty() && key.time < track.keys.back().time) throw std::invalid_argument("keys must be in order");
  while (!line.AtEnd()) {
    if (line.Take("turn"))
      key.turn = line.Vector();
    else if (line.Take("shift"))
      key.shift = line.Vector();
    else if (line.Take("scale"))
      key.scale = line.Vector();
    else
      key.easing = ReadText<Clip::Easing>(line.Word("turn, shift, scale or an easing"));
  }
  return key;
}

void ReadLine(TextLine& line, Clip& clip) {
  if (line.TakeColon()) {
    clip.tracks.push_back({std::string(line.Word("the name of a part")), {}});
  } else if (line.Take("length")) {
    clip.length = line.Number();
  } else if (line.Take("loops")) {
    clip.loops = true;
  } else if (line.Take("event")) {
    const float time = line.Number();
    const std::string function(line.Word("a function"));
    clip.events.push_back({time, function, line.AtEnd() ? "" : std::string(line.Word("a number"))});
  } else if (clip.tracks.empty()) {
    throw std::invalid_argument("expected length, loops, event or a part that ends in \":\"");
  } else {
    Clip::Track& track = clip.tracks.back();
    track.keys.push_back(ReadKey(line, track));
  }
}

}  // namespace

PartPose Clip::Track::At(float time) const {
  // Finds the first key after `time`. Below, last.time <= time < next->time holds, so the division
  // is never by zero.
  const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  // Before its first key, a track holds that key's pose; without keys, it gives a default pose.
  if (next == keys.begin()) return keys.empty() ? PartPose{} : PoseOf(keys.front());
  if (next == keys.end()) return PoseOf(keys.back());
  const Key& last = *std::prev(next);
  return Between(last, *next, (time - last.time) / (next->time - last.time));
}

const Clip::Event* Clip::FindEvent(std::string_view function) const {
  const auto found = std::ranges::find(events, function, &Event::function);
  return found == events.end() ? nullptr : &*found;
}

// `pose` must already have an element for each part of the skeleton. Tracks of parts that the
// skeleton lacks are skipped.
void Clip::Pose(std::span<const ModelPart> skeleton, float time, std::vector<PartPose>& pose) const {
  for (const Track& track : tracks) {
    const int part = FindPart(skeleton, track.part);
    if (part >= 0) pose[static_cast<size_t>(part)] = track.At(time);
  }
}

Clip ReadClip(const std::filesystem::path& file) {
  Clip clip;
  clip.name = file.stem().string();
  ReadLines(file, [&](TextLine& line, int) { ReadLine(line, clip); });
  if (clip.length <= 0) throw std::runtime_error(file.string() + ": the length of a clip must be greater than 0");
  for (Clip::Track& track : clip.tracks) {
    // Repeats the first key at time 1. With keys at 0 and .5, the part returns to its first pose
    // between .5 and 1, with the easing of the first key.
    if (!clip.loops || track.keys.empty() || track.keys.back().time >= 1) continue;
    Clip::Key end = track.keys.front();
    end.time = 1;
    track.keys.push_back(end);
  }
  // Stable, so events at the same time stay in the order of the file.
  std::ranges::stable_sort(clip.events, {}, &Clip::Event::time);
  return clip;
}

}  // namespace engine
