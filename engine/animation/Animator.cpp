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
  stateMachine = &PlanOf(plan);
  values.assign(stateMachine->parameters.size(), 0);
  for (const AnimatorPlan::State& each : stateMachine->states) {
    if (each.speedParameter >= 0) values[static_cast<size_t>(each.speedParameter)] = 1;
  }
  if (auto* view = Owner().GetInSubtree<ModelView>()) view->poser = this;
  Enter(0);
}

void Animator::Set(std::string_view parameter, float value) {
  const int index = stateMachine ? stateMachine->FindParameter(parameter) : -1;
  if (index >= 0) values[static_cast<size_t>(index)] = value;
}

std::string_view Animator::State() const {
  return stateMachine ? std::string_view(stateMachine->states[static_cast<size_t>(state)].name) : std::string_view{};
}

float Animator::Length() const {
  return current.clip ? current.clip->length / std::max(StateSpeed(), 0.001f) : 0;
}

float Animator::StateSpeed() const {
  const int parameter = stateMachine->states[static_cast<size_t>(state)].speedParameter;
  const float speed = parameter < 0 ? 1 : values[static_cast<size_t>(parameter)];
  return speed >= 0 ? std::min(speed, highestSpeed) : 0;  // 0 for NaN as well
}

const Clip* Animator::FindClip(std::string_view name) const {
  for (const std::string& folder : clips) {
    if (const Clip* clip = ClipAt(fmt::format("{}/{}", folder, name))) return clip;
  }
  return nullptr;
}

std::string Animator::ReplaceParameters(std::string name) const {
  for (size_t i = 0; i < values.size(); ++i) {
    const std::string placeholder = "{" + stateMachine->parameters[i].name + "}";
    name = Replaced(std::move(name), placeholder, std::to_string(static_cast<int>(values[i])));
  }
  return name;
}

const Clip* Animator::ClipOf(const AnimatorPlan::State& target) const {
  std::string name = target.clip;
  while (true) {
    if (const Clip* clip = FindClip(ReplaceParameters(name))) return clip;
    const size_t last = name.rfind('{');
    if (last == std::string::npos) return nullptr;
    name.erase(last);  // drop the last parameter: hit{side}{height} becomes hit{side}
  }
}

// The new state may interrupt a blend. The pose that was visible then fades out, or the creature would twitch.
void Animator::Enter(int newState, float blend) {
  if (model) BlendIn(previousPose);
  state = newState;
  current = {ClipOf(stateMachine->states[static_cast<size_t>(state)])};
  blendLength = blend;
  blendTime = 0;
}

void Animator::Play(std::string_view name, float fraction) {
  const int found = stateMachine ? stateMachine->FindState(name) : -1;
  if (found < 0) throw std::invalid_argument(fmt::format("{} has no state \"{}\"", Owner().Path(), name));
  Enter(found);
  current.progress = fraction;
}

void Animator::OnUpdate() {
  if (stateMachine) Advance(time == Time::Game ? engine::Time::Delta() : engine::Time::RealDelta());
}

void Animator::Advance(float seconds) {
  TakeTransition();
  blendTime += seconds;
  if (!current.clip) return;
  AdvanceClip(seconds * StateSpeed() / current.clip->length);
}

void Animator::AdvanceClip(float fraction) {
  float from = current.progress, to = from + fraction;
  for (; current.clip->loops && to >= 1; to -= 1) {  // a long step raises the events of every loop it completes
    RaiseEvents(from, 1);
    from = 0;
  }
  current.progress = to;
  RaiseEvents(from, to);
}

// Calls every operation of the object's components that has the event's name. There may be none.
void Animator::RaiseEvents(float from, float to) {
  for (const Clip::Event& event : current.clip->events) {
    if (event.time < from || event.time >= to) continue;
    for (auto& component : Owner().Components()) {
      if (const auto* operation = component->Class().FindOperation(event.operation)) {
        operation->call(*component, event.number);
      }
    }
  }
}

bool Animator::CheckCause(const AnimatorPlan::Transition& transition) {
  using Cause = AnimatorPlan::Transition::Cause;
  if (transition.cause == Cause::End) return !current.clip || current.progress >= 1;
  float& value = values[static_cast<size_t>(transition.parameter)];
  if (transition.cause == Cause::False) return value == 0;
  if (value == 0) return false;
  if (transition.cause == Cause::Trigger) value = 0;
  return true;
}

void Animator::TakeTransition() {
  for (const AnimatorPlan::Transition& transition : stateMachine->transitions) {
    if (transition.from >= 0 && transition.from != state) continue;
    if (CheckCause(transition)) return Enter(transition.to, transition.blend);
  }
}

// Poses

void Animator::Pose(const Model& shown, std::vector<PartPose>& pose) {
  if (std::exchange(model, &shown) != &shown) {
    current.tracks.clear();
    previousPose.clear();
  }
  pose = previousPose;
  BlendIn(pose);
}

void Animator::FindTracks() {
  current.tracks.assign(model->Skeleton().size(), -1);
  if (!current.clip) return;
  for (size_t i = 0; i < current.clip->tracks.size(); ++i) {
    const int part = FindPart(model->Skeleton(), current.clip->tracks[i].part);
    if (part >= 0) current.tracks[static_cast<size_t>(part)] = static_cast<int>(i);
  }
}

// Blends the current clip into the previous pose. Without one, the clip applies immediately.
void Animator::BlendIn(std::vector<PartPose>& pose) {
  if (current.tracks.empty()) FindTracks();
  const float weight = blendTime < blendLength && !pose.empty() ? blendTime / blendLength : 1;
  pose.resize(current.tracks.size());
  for (size_t part = 0; part < pose.size(); ++part) {
    const int track = current.tracks[part];
    const PartPose next =
        track < 0 ? PartPose{} : current.clip->tracks[static_cast<size_t>(track)].At(std::min(current.progress, 1.0f));
    PartPose& blended = pose[part];
    blended = {Lerp(blended.shift, next.shift, weight), Slerp(blended.turn, next.turn, weight),
               Lerp(blended.scale, next.scale, weight)};
  }
}

}  // namespace engine
