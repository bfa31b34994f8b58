#pragma once
#include <algorithm>
#include <deque>
#include <functional>
#include <string>

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"

namespace engine {
class Scene;
}

namespace loading {

// Loads the game in steps, one after another. The loading screen covers everything meanwhile:
//
//   LoadingQueue& queue = LoadingQueue::Instance();
//   queue.Add(100, "loading_messages_sounds", LoadSounds);
//   queue.Add(300, "loading_messages_rooms", [=] { return rooms.Load(theme); });
//   queue.Start();
//
// Steps may add further ones. For example, the last step of a load often changes the state of the game, and the new
// state has something to load as well. The loading screen then stays, and its bar goes on from where it is.
class LoadingQueue : public engine::Component {
 public:
  static LoadingQueue& Instance();  // created on first use; stays until the program ends

  bool IsLoading() const { return isLoading; }
  // `weight` is the step's share of the bar, compared to the other steps. `message` is the term of the text shown
  // meanwhile. `work` is a function that loads something. It may return a routine, which then belongs to the step.
  template <std::invocable Work>
  void Add(float weight, std::string message, Work work);
  // Adds a step that loads a scene in addition to the others. `setUp` is called before the scene's first update.
  void AddScene(float weight, std::string message, std::string scene, std::function<void(engine::Scene&)> setUp = {});
  // Keeps a part of the bar free for steps that will be added later. These take their weight from it.
  void Reserve(float weight) { reservedWeight = weight; }
  void Start();  // if it is already running, it just goes on
  void Stop();   // also ends the current step, and drops the others

  // A step that takes long can call this to show how much of it is done, from 0 to 1, and another text.
  void ShowProgress(float partOfStep, std::string newText);
  void ShowText(std::string newText) { text = std::move(newText); }  // until the next step

  float Progress() const { return progress; }  // from 0 to 1
  const std::string& Text() const { return text; }

  engine::Event<> onStarted;                   // raised by each call of `Start`
  engine::Event<const std::string&> onFailed;  // the message of a step's exception; the other steps were dropped

 private:
  struct Step {
    float weight;
    std::string message;
    std::function<engine::Routine()> work;
  };
  engine::Routine Run();
  engine::Routine Call(std::function<void()> function);
  engine::Routine LoadScene(std::string name, std::function<void(engine::Scene&)> setUp);
  void Advance(float newPart);

  std::deque<Step> steps;  // while the queue is running, the first one is the current step
  bool isLoading = false;
  float partDone = 0;  // of the current step
  float reservedWeight = 0;
  float progress = 0;
  std::string text;
};

template <std::invocable Work>
void LoadingQueue::Add(float weight, std::string message, Work work) {
  reservedWeight = std::max(0.0f, reservedWeight - weight);
  if constexpr (std::is_void_v<std::invoke_result_t<Work>>)
    steps.push_back({weight, std::move(message), [this, work] { return Call(work); }});
  else
    steps.push_back({weight, std::move(message), std::move(work)});
}

}  // namespace loading
