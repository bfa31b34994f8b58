#include "game/ui/screens/hud/LowLifeWarning.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/components/CameraView.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/hero/Targets.h"
#include "game/ui/screens/hud/CooldownButton.h"

namespace ui {

bool LowLifeWarning::IsLow(float life, bool isWarned) {
  constexpr float low = 0.5f;  // most blows of heavy monsters take more, so the next one could kill the hero
  constexpr float enough = 0.6f;
  return life < (isWarned ? enough : low);
}

void LowLifeWarning::Describe(engine::Description<LowLifeWarning>& d) {
  FIELDS(buttons, barPulse, praise, bubble, icon, key);
}

// When the player has pressed a button that heals, this needs some time.
void LowLifeWarning::OnCreate() {
  constexpr double healingTime = 2;  // seconds
  for (const auto& button : buttons) {
    Listen(button->Owner().Need<engine::Button>().onPressed, [this, pressed = button.Get()] {
      if (remedy == pressed && pressed->Heals()) healingEnd = engine::Time::Now() + healingTime;
    });
  }
}

// Otherwise, an old warning would appear together with the HUD, and play its sound.
void LowLifeWarning::OnEnable() {
  remedy = nullptr;
  Show();
}

void LowLifeWarning::OnLateUpdate() {
  remedy = FindRemedy();
  Show();
}

const CooldownButton* LowLifeWarning::FindRemedy() const {
  const bool isLessonPointing = app::App::Service<app::Gates>().Applies(app::LessonRule::PointsAtControl);
  if (isLessonPointing || !IsHeroInDanger()) return nullptr;
  if (const CooldownButton* skill = FindButton(&CooldownButton::CanSaveFromBlow)) return skill;
  const bool isHealing = engine::Time::Now() < healingEnd;
  return isHealing ? nullptr : FindButton(&CooldownButton::CanHeal);
}

// Nothing can help a dead hero, or one who has won.
const CooldownButton* LowLifeWarning::FindButton(bool (CooldownButton::*canHelp)() const) const {
  const auto found = std::ranges::find_if(buttons, [&](const auto& button) { return (*button.*canHelp)(); });
  return found == buttons.end() ? nullptr : found->Get();
}

bool LowLifeWarning::IsHeroInDanger() const {
  constexpr float survivesBlow = 0.75f;  // a heavy blow can take this much
  auto* hero = app::FindInSession<creatures::HeroBody>();
  if (!hero) return false;
  const float life = hero->Stats().CurrentLife() / hero->Stats().MaximumLife();
  return IsLow(life, bool(remedy)) || (life < survivesBlow && creatures::FindThreat(*hero));
}

void LowLifeWarning::Show() const {
  for (const auto& button : buttons) button->ShowUrgent(button.Get() == remedy.Get());
  barPulse->SetActive(bool(remedy));
  praise->SetActive(!remedy);
  bubble->Owner().SetActive(bool(remedy));
  if (!remedy) return;
  icon->SetIcon(remedy->IconName());
  key->SetText(remedy->Key());
  MoveBubbleAboveHero();
}

void LowLifeWarning::MoveBubbleAboveHero() const {
  constexpr float hat = 0.5f;  // metres
  const auto& hero = app::Session<creatures::HeroBody>();
  const engine::Vector3 top = hero.Position() + engine::up * (hero.Height() + hat);
  const engine::Vector3 onScreen = engine::CameraView::Main()->View().WorldToScreen(top);
  const engine::Vector3 onCanvas = Owner().ToLocal().TransformPoint(onScreen);
  bubble->SetPosition({onCanvas.x, onCanvas.y});
}

}  // namespace ui
