#pragma once
#include <string>

namespace config {
struct PlayerAttackResource;
}

namespace combat {

// What a hit does beside its damage, for a time.
struct SkillEffect {
  virtual ~SkillEffect() = default;

  float Amount = 0;  // what it measures differs from kind to kind
  float Flat = 0;
  bool IsSelf = false;  // for the sender, not for those it hits
  std::string UIID, SfxID;
  const config::PlayerAttackResource* Resource = nullptr;
};

}  // namespace combat
