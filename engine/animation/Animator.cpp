#include "engine/animation/Animator.h"

#include <fmt/format.h>

#include <map>

#include "engine/core/Time.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/scene/Description.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

constexpr float highestSpeed = 1000;  // game rules can result in an infinite speed

fs::path AnimationFile(const std::string& path) {
  return ContentFile(ContentFolder() / "animations" / (path + ".txt"));
}

// Loaded on first use and cached until the program ends.
const AnimatorPlan& PlanOf(const std::string& path) {
  static std::map<std::string, AnimatorPlan> cache;
  const auto found = cache.find(path);
  if (found != cache.end()) return found->second;
  return cache.emplace(path, ReadAnimatorPlan(AnimationFile(path))).first->second;
}

// Null if there is no such file. Cached, too.
const Clip* ClipAt(const std::string& path) {
  static std::map<std::string, std::unique_ptr<Clip>> cache;
  const auto [entry, isNew] = cache.try_emplace(path);
  if (!isNew) return entry->second.get();
  const fs::path file = AnimationFile(path);
  if (fs::exists(file)) entry->second = std::make_unique<Clip>(ReadClip(file));
  return entry->second.get();
}

}  // namespace

void Animator::Describe(Description<Animator>& d) {
  FIELDS(plan, clips, time);
}

void Animator::OnEnable() {
  if (plan.empty()) return;
  loadedPlan = &PlanOf(plan);
  values.assign(loadedPlan->parameters.size(), 0);
  for (const AnimatorPlan::State& each : loadedPlan->states) {
    if (each.speedParameter >= 0) values[static_cast<size_t>(each.speedParameter)] = 1;  // until code changes the speed
  }
  if (auto* view = Owner().GetInSubtree<ModelView>()) view->poser = this;
  Enter(0);
}

void Animator::Set(std::string_view parameter, float value) {
  const int index = loadedPlan ? loadedPlan->FindParameter(parameter) : -1;
  if (index >= 0) values[static_cast<size_t>(index)] = value;
}

void Animator::OnUpdate() {
  if (loadedPlan) Advance(time == TimeSource::Game ? Time::Delta() : Time::RealDelta());
}

void Animator::Advance(float seconds) {
  TakeTransition();
  fadeTime += seconds;
  if (current.clip) AdvanceClip(seconds * Speed() / current.clip->length);
}

// States

std::string_view Animator::State() const {
  return loadedPlan ? std::string_view(CurrentState().name) : std::string_view{};
}

void Animator::TakeTransition() {
  for (const Transition& transition : loadedPlan->transitions) {
    const bool startsHere = transition.from < 0 || transition.from == state;
    if (!startsHere || !IsDue(transition)) continue;
    if (transition.cause == Transition::Cause::Trigger) values[static_cast<size_t>(transition.parameter)] = 0;
    return Enter(transition.to, transition.blend);
  }
}

bool Animator::IsDue(const Transition& transition) const {
  if (transition.cause == Transition::Cause::End) return !current.clip || current.progress >= 1;
  const bool isSet = values[static_cast<size_t>(transition.parameter)] != 0;
  return transition.cause == Transition::Cause::False ? !isSet : isSet;
}

void Animator::Enter(int newState, float fadeSeconds) {
  if (model) {
    std::vector<PartPose> visible;
    CurrentPose(visible);  // may itself be halfway between an older pose and the current clip
    oldPose = std::move(visible);
  }
  fadeTime = 0;
  fadeLength = fadeSeconds;

  state = newState;
  current = {.clip = ClipOf(CurrentState())};
}

void Animator::Play(std::string_view name, float fraction) {
  const int found = loadedPlan ? loadedPlan->FindState(name) : -1;
  if (found < 0) throw std::invalid_argument(fmt::format("{} has no state \"{}\"", Owner().Path(), name));
  Enter(found);
  current.progress = fraction;
}

// Clips

const Clip* Animator::FindClip(std::string_view name) const {
  for (const std::string& folder : clips) {
    if (const Clip* clip = ClipAt(fmt::format("{}/{}", folder, name))) return clip;
  }
  return nullptr;
}

// The name in the plan may end in parameters, such as hit{side}{height}. If there is no clip for their values, the last
// one is dropped, so this looks for hit10, then hit1, then hit.
const Clip* Animator::ClipOf(const AnimatorPlan::State& target) const {
  std::string name = target.clip;
  while (true) {
    if (const Clip* clip = FindClip(WithValues(name))) return clip;
    const size_t lastParameter = name.rfind('{');
    if (lastParameter == std::string::npos) return nullptr;
    name.erase(lastParameter);
  }
}

// Replaces {parameters} by their values, as integers.
std::string Animator::WithValues(std::string clipName) const {
  for (size_t i = 0; i < values.size(); ++i) {
    const std::string placeholder = "{" + loadedPlan->parameters[i].name + "}";
    clipName = Replaced(std::move(clipName), placeholder, std::to_string(static_cast<int>(values[i])));
  }
  return clipName;
}

float Animator::Length() const {
  return current.clip ? current.clip->length / std::max(Speed(), 0.001f) : 0;
}

float Animator::Speed() const {
  const int parameter = CurrentState().speedParameter;
  const float speed = parameter < 0 ? 1 : values[static_cast<size_t>(parameter)];
  return speed >= 0 ? std::min(speed, highestSpeed) : 0;  // 0 for NaN as well
}

void Animator::AdvanceClip(float fraction) {
  float from = current.progress, to = from + fraction;
  // A long step may complete several loops. Each of them raises all of its events.
  while (current.clip->loops && to >= 1) {
    RaiseEvents(from, 1);
    from = 0;
    to -= 1;
  }
  current.progress = to;
  RaiseEvents(from, to);
}

// Raises the events from `from` until just before `to`. An event calls every function with its name that a component of
// the object has. There may be none.
void Animator::RaiseEvents(float from, float to) {
  for (const Clip::Event& event : current.clip->events) {
    if (event.time < from || event.time >= to) continue;
    for (auto& component : Owner().Components()) {
      if (const auto* function = component->Class().FindFunction(event.function)) {
        function->call(*component, event.number);
      }
    }
  }
}

// Poses

void Animator::Pose(const Model& shown, std::vector<PartPose>& pose) {
  if (model != &shown) {
    // Everything that was found for the parts of the old model is useless now.
    model = &shown;
    current.tracks.clear();
    oldPose.clear();
  }
  CurrentPose(pose);
}

// The old pose, faded into that of the clip.
void Animator::CurrentPose(std::vector<PartPose>& pose) {
  if (current.tracks.empty()) FindTracks();
  const bool isFading = fadeTime < fadeLength && !oldPose.empty();
  const float clipWeight = isFading ? fadeTime / fadeLength : 1;
  const float clipTime = std::min(current.progress, 1.0f);

  pose.resize(current.tracks.size());
  for (size_t part = 0; part < pose.size(); ++part) {
    const Clip::Track* track = current.tracks[part];
    const PartPose inClip = track ? track->At(clipTime) : PartPose{};
    const PartPose old = oldPose.empty() ? PartPose{} : oldPose[part];
    pose[part] = {.shift = Lerp(old.shift, inClip.shift, clipWeight),
                  .turn = Slerp(old.turn, inClip.turn, clipWeight),
                  .scale = Lerp(old.scale, inClip.scale, clipWeight)};
  }
}

void Animator::FindTracks() {
  current.tracks.assign(model->Skeleton().size(), nullptr);
  if (!current.clip) return;
  for (const Clip::Track& track : current.clip->tracks) {
    const int part = FindPart(model->Skeleton(), track.part);
    if (part >= 0) current.tracks[static_cast<size_t>(part)] = &track;
  }
}

}  // namespace engine
