#pragma once
#include <optional>
#include <string>

#include "engine/core/Operation.h"
#include "services/SimulatedResult.h"

namespace services {

// Rewarded video ads.
class Videos {
 public:
  virtual ~Videos() = default;
  virtual bool IsVideoAdLoaded() const = 0;
  virtual engine::Operation<bool> Show(const std::string& placement) = 0;  // true if the video was watched to the end
};

// A stand-in that plays nothing and returns its result in the next frame.
class LocalVideos : public Videos {
 public:
  SimulatedResult result = SimulatedResult::Yes;

  bool IsVideoAdLoaded() const override { return true; }
  engine::Operation<bool> Show(const std::string&) override { return pending.emplace(); }
  void Update();  // call every frame

 private:
  std::optional<engine::Operation<bool>> pending;
};

}  // namespace services
