#pragma once
#include <string_view>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

// What the player is told in his menus. Each has a text of its name.
enum class TextNotificationType {
  CraftSuccess = 1,
  RecycleSuccess,
  SellSuccess,
  GemMergeSuccess,
  GemUpgradeSuccess,
  GemUpgradeFailure,
  ResourceUpgradeSuccess,
  NoItemsOfSlot,
  SkillUnlocked,
  SkillUpgraded,
  NotEnoughTokens,
  TowerTopFloorReached,
  NoGems,
  TaskRewardTaken,
  FreePlace,
  FreeSkillSlot,
  NobodyNear,
  FightFirst,
};

// Tells the player in one line that something has happened. It goes by itself and takes no press; the next text takes
// the place of the last. It stands in the header, or over the skills of a run, whose header shows the boss's life.
class TextNotification : public engine::Component {
 public:
  static void Describe(engine::Description<TextNotification>& d);
  void NotifyWithText(std::string_view words, std::string_view sign, bool isOverSkills);
  void Hide();
  void OnUpdate() override;

 private:
  engine::Ref<engine::Element> content;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> text;
  float left = 0;  // seconds
};

}  // namespace ui
