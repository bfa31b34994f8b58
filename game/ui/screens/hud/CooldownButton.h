#pragma once
#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

// A button with a cooldown: a dark overlay shrinks as time passes, and a label shows the seconds left, to one decimal.
class CooldownButton : public engine::Component {
 public:
  static void Describe(engine::Description<CooldownButton>& d);

  void SetIcon(std::string_view name) { icon->SetIcon(name); }
  void SetHeals(bool value) { heals = value; }
  void SetSavesFromBlow(bool value) { savesFromBlow = value; }
  void Show(float timeLeft, float cooldown, bool canPress);
  void ShowPrepared(bool value) { prepared->SetActive(value); }  // highlights the skill that the hero uses next
  void ShowUrgent(bool value) { urgent->SetActive(value); }      // pulses, because the player should press it now

  // What would happen if the player pressed it now.
  bool CanHeal() const { return heals && CanBeUsed(); }
  bool CanSaveFromBlow() const { return savesFromBlow && CanBeUsed(); }  // from a heavy one that is about to strike

 private:
  bool CanBeUsed() const;

  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::RadialOverlay> cooldownFader;
  engine::Ref<engine::Label> label;
  engine::Ref<engine::Object> prepared, urgent;
  bool heals = false, savesFromBlow = false, canPress = false;
  int tenths = 0;
};

}  // namespace ui
