#pragma once
#include "engine/core/Rect.h"
#include "engine/core/Vector.h"
#include "game/assets/PoolableBehaviour.h"
#include "game/config/DamageType.h"

namespace engine {
class Label;
}

namespace ui {

// A number that pops up, rises, fades and then returns to its pool.
class DamageLabel : public assets::PoolableBehaviour {
 public:
  void OnCreate() override;
  void OnUpdate() override;

  static constexpr int directionCount = 6;  // two rows of three
  // `direction`, below `directionCount`, selects where the number drifts, so that numbers at the same spot don't cover
  // each other.
  void Init(std::string_view text, config::DamageType type, int direction, bool isCritical);
  void SetPosition(engine::Vector2 value) { position = value; }  // call before Init()
  void MoveUp(float distance);                                   // right after Init()

  bool Covers(const DamageLabel& older) const;  // now, or before the older number has faded

 private:
  float Age() const;  // seconds
  engine::Vector2 PositionAt(float age) const;
  engine::Rect AreaIn(float seconds) const;  // where the text will be in that many seconds

  engine::Ref<engine::Label> label;
  engine::Vector2 position, drift;
  double spawnedTime = 0;
  bool isShivering = false;
};

}  // namespace ui
