#pragma once
#include <optional>
#include <string>

#include "engine/core/Operation.h"
#include "services/Answer.h"

namespace services {

// Videos that are watched for a reward.
class Videos {
 public:
  virtual ~Videos() = default;
  virtual bool IsVideoAdLoaded() const = 0;
  virtual engine::Operation<> Show(const std::string& placement) = 0;  // true if it was watched to its end
};

// Plays nothing, and has its answer in the next frame.
class LocalVideos : public Videos {
 public:
  services::Answer Answer = services::Answer::Yes;

  bool IsVideoAdLoaded() const override { return true; }
  engine::Operation<> Show(const std::string&) override { return shown.emplace(); }
  void Update();  // each frame

 private:
  std::optional<engine::Operation<>> shown;
};

}  // namespace services
