/*
 * Shows a boss as an animated model on a card in his own colour, or a lock in his place. Show sets
 * the state and, for an unlocked boss, calls Place to colour the panel and build the model.
 * SetTexts is independent of both.
 */
#include "game/ui/screens/places/BossCardView.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/assets/ResourceManager.h"
#include "game/combat/making/CreatureFactory.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace ui {

void BossCardView::Describe(engine::Description<BossCardView>& d) {
  d.Field("stage", &BossCardView::stage);
  d.Field("lock", &BossCardView::lock);
  d.Field("figure", &BossCardView::figure);
  d.Field("name", &BossCardView::name);
  d.Field("level", &BossCardView::level);
  d.Field("power", &BossCardView::power);
}

void BossCardView::Show(const std::string& boss, int bossLevel, bool isLocked) {
  lock->SetActive(isLocked);
  stage->SetActive(!isLocked);
  auto& panel = Owner().Need<engine::Panel>();
  // A locked card stays transparent; Place colours the panel again for an unlocked one.
  panel.SetEdge(engine::colours::clear);
  panel.SetFill(engine::colours::clear, engine::colours::clear);
  if (!isLocked) Place(app::App::Game().CreatureFactory().GetMonsterParameter(boss, bossLevel).ResourcesPath);
}

// All bosses are equally tall here.
void BossCardView::Place(const std::string& newFigure) {
  constexpr float tall = 2.3f, faint = 0.4f;
  static const engine::Colour ground = engine::Colour::FromHex("#171D2C");
  const auto& original =
      app::App::Service<assets::ResourceManager>().Load<creatures::BaseMonster>("Prefabs/" + newFigure);
  auto& panel = Owner().Need<engine::Panel>();
  panel.SetEdge(original.Colour());
  // The fill starts 40% of the way from the ground colour to the boss's colour.
  panel.SetFill(engine::Lerp(ground, original.Colour(), faint), ground);
  // Stands below the colours because Show has just cleared them, even if the boss is the same.
  // Only the model can be kept.
  if (std::exchange(shown, newFigure) == newFigure) return;

  figure->DestroyChildren();
  engine::Instantiate(original.Owner(), figure.Get(), [&original](engine::Object& copy) {
    copy.Need<creatures::BaseMonster>().DestroyNow();  // he is only looked at
    auto& animator = copy.Need<engine::Animator>();
    animator.plan = "idle";
    animator.time = engine::Animator::Time::Real;
    // A boss 4.6 high is scaled by 0.5, one 1.15 high by 2. The height must not be zero.
    copy.SetScale(tall / original.Height());
  });
}

void BossCardView::SetTexts(std::string_view newName, std::string_view newLevel, std::string_view newPower) {
  name->SetText(newName);
  level->SetText(newLevel);
  power->SetText(newPower);
}

}  // namespace ui
