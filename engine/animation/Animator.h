#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimatorPlan.h"
#include "engine/animation/Clip.h"
#include "engine/render/components/ModelView.h"

namespace engine {

// Animates the model on its object or below it:
//   <Animator plan="creature" clips="dwarf; biped"/>       each clip comes from the first folder that has it
//
// The plan lists the states of the animation, such as walking, with the clip that each plays. It also says when one
// state follows another, which depends on parameters that code sets. AnimatorPlan explains its format.
//
// The model never jumps into a new pose: when the state changes, the old pose fades into that of the new clip. The
// animation restarts in its first state whenever the component is enabled. Time advances with each update, but poses
// are only computed for frames that are drawn.
class Animator : public Component, public Poser {
 public:
  enum class TimeSource { Game, Real };

  std::string plan;                // a file in content/animations; without one, nothing is animated
  std::vector<std::string> clips;  // folders there
  TimeSource time = TimeSource::Game;

  static void Describe(Description<Animator>& d);
  void OnEnable() override;
  void OnUpdate() override;
  void Pose(const Model& model, std::vector<PartPose>& pose) override;

  bool HasPlan() const { return loadedPlan != nullptr; }
  void Set(std::string_view parameter, float value);  // also for bool and int parameters; ignores unknown names
  void Set(std::string_view parameter, bool value) { Set(parameter, value ? 1.0f : 0.0f); }
  void Set(std::string_view parameter, int value) { Set(parameter, static_cast<float>(value)); }
  void SetTrigger(std::string_view parameter) { Set(parameter, 1.0f); }

  // The current state
  std::string_view State() const;
  float Length() const;                                     // of its clip, in seconds at the current speed
  const Clip* CurrentClip() const { return current.clip; }  // may be null
  float Progress() const { return current.progress; }  // fraction of the clip played; 1 or more means that it has ended
  const Clip* FindClip(std::string_view name) const;

  void Play(std::string_view state, float fraction);  // jumps to this point of the state's clip
  void Advance(float seconds);                        // called by each update

 private:
  using Transition = AnimatorPlan::Transition;

  // States
  const AnimatorPlan::State& CurrentState() const { return loadedPlan->states[static_cast<size_t>(state)]; }
  void Enter(int newState, float fadeSeconds = 0);
  void TakeTransition();
  bool IsDue(const Transition& transition) const;

  // Clips
  const Clip* ClipOf(const AnimatorPlan::State& target) const;
  std::string WithValues(std::string clipName) const;
  float Speed() const;
  void AdvanceClip(float fraction);
  void RaiseEvents(float from, float to);

  // Poses
  void CurrentPose(std::vector<PartPose>& pose);
  void FindTracks();

  const AnimatorPlan* loadedPlan = nullptr;  // null until enabled, and if there is no plan
  std::vector<float> values;                 // of the parameters, in the order of the plan
  int state = 0;

  struct Playing {
    const Clip* clip = nullptr;
    float progress = 0;  // fraction of the clip played; 1 or more means that it has ended
    // For each part of the model, its track in the clip; null if the clip doesn't move it. Empty until a pose is
    // needed.
    std::vector<const Clip::Track*> tracks;
  };
  Playing current;

  const Model* model = nullptr;        // the last one posed
  std::vector<PartPose> oldPose;       // at the last change of state; empty if the model wasn't posed before
  float fadeTime = 0, fadeLength = 0;  // since that change, and until the old pose has faded; in seconds
};

}  // namespace engine
