#include "game/ui/screens/results/LevelUpWindow.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/data/Localisation.h"
#include "engine/render/components/CameraView.h"
#include "engine/scene/Description.h"
#include "engine/scene/World.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/config/SkillDefinitions.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/RunScreens.h"

namespace ui {

using app::App;
using engine::Translate;

namespace {

int Gained(config::AttributeEnum attribute) {
  const combat::CreatureStats& stats = app::Session<creatures::HeroBody>().Stats();
  const int level = Hero().Level(), before = std::max(level - 1, 1);
  return static_cast<int>(stats.GetAttributeBaseValue(attribute, level) -
                          stats.GetAttributeBaseValue(attribute, before));
}

// First the skills that can be learned from this level on, then those that can be upgraded, as many as fit on the
// screen.
std::vector<InfoRow::Info> SkillsOfThisLevel() {
  constexpr size_t maxSkills = 9;
  if (!LevelUpWindow::AreSkillsAvailable()) return {};
  const config::PlayerAttackTables& attacks = Tables().PlayerAttacks;
  const int level = Hero().Level();
  std::vector<InfoRow::Info> learnable, upgradable;
  for (const auto& [id, group] : attacks.SkillGroups) {
    if (group.PlayerClass != Hero().Class) continue;
    const std::string name = Translate(group.LocaleID);
    if (group.UnlockLevel == level) learnable.push_back({.icon = group.UIID, .name = name});

    const auto learned = Hero().FindSkill(id);
    if (!learned || Hero().IsMaxUpgrade(id)) continue;
    const bool isUpgradableNow = attacks.GetSkillUpgradeLevel(id, learned->Level()) == level;
    if (!isUpgradableNow) continue;
    upgradable.push_back(
        {.icon = group.UIID, .name = Translate("uilabel_levelupview_skilllevel", name, learned->Level() + 1)});
  }
  learnable.insert(learnable.end(), upgradable.begin(), upgradable.end());
  if (learnable.size() > maxSkills) learnable.resize(maxSkills);
  return learnable;
}

// Usually, the boss is on the right of the hero. But the two may have changed sides, for example after a leap.
bool IsBossOnTheLeft() {
  const engine::CameraView* camera = engine::CameraView::Main();
  if (!camera) return false;
  for (const creatures::BaseMonster* monster : engine::World::Current().All<creatures::BaseMonster>())
    if (monster->IsBoss) return camera->View().WorldToViewport(monster->Position()).x < 0.5f;
  return false;
}

}  // namespace

void LevelUpWindow::Describe(engine::Description<LevelUpWindow>& d) {
  FIELDS(content, level, attribute, skillsTitle, skill, skillPointsText);
  d.AddFunction<Window>("Close", &LevelUpWindow::Close);
}

bool LevelUpWindow::AreSkillsAvailable() {
  const auto& gates = App::Service<app::Gates>();
  const bool isBeforeGearLesson = !gates.IsOpen(app::Feature::ItemsInBag);
  const bool isAfterSkillsLesson = gates.IsOpen(app::Feature::Skills);
  return isBeforeGearLesson || isAfterSkillsLesson;
}

void LevelUpWindow::Show(int newSkillPoints) {
  skillPoints = newSkillPoints;
  isOnTheRight = IsBossOnTheLeft();
}

// Often, the last hit on a boss brings a new level. Players want to see the boss fall, so the window then opens on the
// other side, and doesn't darken the screen.
void LevelUpWindow::OnUpdate() {
  if (!IsOpen()) return;
  const bool isBossFalling = App::Game().Fight.IsWon() && app::Session<RunScreens>().Hud().Owner().Active();
  Owner().Child("Shade").SetActive(!isBossFalling);

  constexpr float margin = 24;
  const float fromEdge = margin + content->Size().x / 2;
  if (!isBossFalling) {
    content->SetAnchors({0.5f, 0.5f});
    content->SetPosition({0, 0});
  } else if (isOnTheRight) {
    content->SetAnchors({1, 0.5f});
    content->SetPosition({-fromEdge, 0});
  } else {
    content->SetAnchors({0, 0.5f});
    content->SetPosition({fromEdge, 0});
  }
}

bool LevelUpWindow::PausesGame() const {
  return !App::Game().Fight.IsWon();
}

void LevelUpWindow::Refresh() {
  const std::vector<InfoRow::Info> skills = SkillsOfThisLevel();
  const bool showsPoints = AreSkillsAvailable();

  constexpr float basicHeight = 332, pointsHeight = 34, skillsTitleHeight = 32, skillHeight = 32;
  float height = basicHeight;
  if (showsPoints) height += pointsHeight;
  if (!skills.empty()) height += skillsTitleHeight + skillHeight * static_cast<float>(skills.size());
  content->SetSize({content->Size().x, height});

  level->SetText(std::to_string(Hero().Level()));
  ShowEach(attribute, engine::Members<config::AttributeEnum>(), [](InfoRow& cell, const auto& member) {
    cell.Show({.name = Translate(presentation::LKeys::KeyOf(member.value) + "_short"),
               .value = fmt::format("+{}", Gained(member.value))});
  });
  skillsTitle->SetActive(!skills.empty());
  InfoRow::ShowAll(skill, skills);
  skillPointsText->Owner().SetActive(showsPoints);
  skillPointsText->SetText(Translate("uilabel_levelupview_skillpoints", skillPoints));
}

}  // namespace ui
