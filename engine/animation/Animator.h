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
// It restarts in its first state whenever it is enabled. Time advances with each update, but poses are only computed
// for frames that are drawn.
class Animator : public Component, public Poser {
 public:
  enum class Time { Game, Real };
  std::string plan;  // relative to content/animations, as are the clips; without a plan, nothing is animated
  std::vector<std::string> clips;
  Time time = Time::Game;

  static void Describe(Description<Animator>& d);
  void OnEnable() override;
  void OnUpdate() override;
  void Pose(const Model& model, std::vector<PartPose>& pose) override;

  bool HasPlan() const { return stateMachine != nullptr; }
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
  struct Playing {
    const Clip* clip = nullptr;
    float progress = 0;       // fraction of the clip played; 1 or more means that it has ended
    std::vector<int> tracks;  // for each part of the model, the index of the clip's track, or -1; empty until needed
  };

  void Enter(int state, float blend = 0);                 // seconds to fade from the previous pose
  std::string ReplaceParameters(std::string name) const;  // replaces {placeholders} with parameter values
  const Clip* ClipOf(const AnimatorPlan::State& state) const;
  void TakeTransition();
  bool CheckCause(const AnimatorPlan::Transition& transition);  // resets the trigger if that is the cause
  float StateSpeed() const;
  void AdvanceClip(float fraction);
  void RaiseEvents(float from, float to);
  void FindTracks();
  void BlendIn(std::vector<PartPose>& pose);

  const AnimatorPlan* stateMachine = nullptr;  // read from `plan`
  std::vector<float> values;                   // of the parameters, in the order of the plan
  int state = 0;
  Playing current;
  const Model* model = nullptr;        // the last one posed
  std::vector<PartPose> previousPose;  // at the last change of state; fades out while `current` starts
  float blendTime = 0, blendLength = 0;
};

}  // namespace engine
