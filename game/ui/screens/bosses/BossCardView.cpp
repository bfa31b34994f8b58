/*
 * Fills one boss card. `Show` switches between the lock and the stage and, for an unlocked boss,
 * puts its model under `figure`. The model is rebuilt only if its template differs from `shown`,
 * so a repeated refresh keeps the figure that is already there. `Show` also turns the glow off, so
 * `SetGlow` has to come after it.
 */
#include "game/ui/screens/bosses/BossCardView.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/assets/Models.h"
#include "engine/render/shapes/Model.h"
#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/MonsterRecords.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/ui/controls/Styles.h"

namespace ui {

namespace {

// The arm span, with arms stretched out.
float WidthOf(const engine::Model& model) {
  std::vector<engine::Matrix> placed;
  engine::PlaceParts(model.Skeleton(), {}, {}, placed);
  // The farthest side from x = 0 counts as half the width, as if the model were symmetrical. Sides
  // at -0.9 and 1.1 give 2.2.
  float reach = 0;
  for (int part = 0; part < model.PartCount(); ++part) {
    const engine::Box& box = model.Bounds(part);
    for (const float x : {box.Min().x, box.Max().x})
      reach = std::max(reach,
                       std::abs(placed[static_cast<size_t>(part)].TransformPoint({x, box.centre.y, box.centre.z}).x));
  }
  return 2 * reach;
}

}  // namespace

void BossCardView::Describe(engine::Description<BossCardView>& d) {
  FIELDS(stage, lock, figure, glow, name, level, power);
}

void BossCardView::Show(const std::string& boss, int bossLevel, bool isLocked) {
  lock->SetActive(isLocked);
  stage->SetActive(!isLocked);
  glow->Owner().SetActive(false);
  auto& panel = Owner().Need<engine::Panel>();
  // A locked card keeps this clear panel. For an unlocked one, `ShowFigure` colours it again.
  panel.SetEdge(engine::colours::clear);
  panel.SetFill(engine::colours::clear, engine::colours::clear);
  if (!isLocked) ShowFigure(app::Session<combat::StatsFactory>().GetMonsterParameter(boss, bossLevel).ResourcesPath);
}

// All bosses are scaled to the same size.
void BossCardView::ShowFigure(const std::string& newFigure) {
  constexpr float maxHeight = 2.15f, maxWidth = 2.2f;
  const auto& original = app::App::Service<assets::Templates>().Load<creatures::BaseMonster>("Prefabs/" + newFigure);
  ShowFighter(Owner().Need<engine::Panel>(), original.Colour());
  // The exchange stores the new name and returns the old one, so an unchanged boss keeps its
  // model. The panel has to be coloured before this return, because `Show` has just cleared it.
  if (std::exchange(shown, newFigure) == newFigure) return;

  figure->DestroyChildren();
  engine::Instantiate(original.Owner(), figure.Get(), [&original](engine::Object& copy) {
    copy.Need<creatures::BaseMonster>().SetEnabled(false);  // the boss is only for display
    auto& animator = copy.Need<engine::Animator>();
    animator.plan = "idle";
    animator.time = engine::Animator::TimeSource::Real;
    const engine::Model& model = engine::Models::Shipped().Get(copy.GetInSubtree<engine::ModelView>()->path);
    // The smaller ratio wins, so that both limits hold. A boss 4.3 high and 2.2 wide gets min(0.5,
    // 1) = 0.5.
    copy.SetScale(std::min(maxHeight / original.Height(), maxWidth / WidthOf(model)));
  });
}

void BossCardView::SetTexts(std::string_view newName, std::string_view newLevel, std::string_view newPower) {
  name->SetText(newName);
  level->SetText(newLevel);
  power->SetText(newPower);
}

void BossCardView::SetGlow(engine::Colour colour) {
  glow->Owner().SetActive(true);
  glow->SetFill(colour.WithAlpha(0.01f), colour.WithAlpha(0.4f));
}

}  // namespace ui
