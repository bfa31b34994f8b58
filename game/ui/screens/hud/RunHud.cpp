#include "game/ui/screens/hud/RunHud.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Popup.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/combat/HeroStats.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/model/loot/LootRecipient.h"
#include "game/model/modes/OfflineMode.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/screens/hud/ActiveSkillsPanel.h"
#include "game/ui/screens/hud/BossLifeView.h"
#include "game/ui/screens/hud/BossPortalView.h"
#include "game/ui/screens/hud/DamagePopupCanvas.h"
#include "game/ui/screens/hud/FightTimerView.h"
#include "game/ui/screens/hud/KillingSpreeView.h"
#include "game/ui/screens/hud/NotificationsView.h"
#include "game/ui/screens/hud/TowerFloorTitleView.h"
#include "game/ui/screens/settings/SettingsScreen.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/items/RoomItem.h"

namespace ui {

namespace {

// The level of the local monsters and, in a dungeon, the experience that the hero gains offline.
std::string LocationInfo() {
  const config::Location& location = *app::App::Game().Location();
  if (location.layout == config::Layout::ArenaRoom) return {};  // there are no monsters in the arena
  using engine::Translate;
  using namespace presentation;
  using NumberFormatter::Format;
  const std::string level = fmt::format("<b>{}</b>", Translate("uilabel_dungeoninfoview_level", location.level));
  if (location.mode != config::Mode::Dungeons) return level;

  const float next = Tables().levelingExperience.At(Tables().levels.Clamp(Hero().Level() + 1));
  const float missing = std::max(0.0f, next - static_cast<float>(Hero().Experience()));
  const model::LootRecipient recipient = app::Session<combat::HeroStats>().LootRecipient();
  const auto perHour = static_cast<float>(app::Session<model::OfflineMode>().ExperiencePerHour(recipient));
  const bool isHighestLevel = missing == 0;
  if (isHighestLevel || perHour == 0) return level;

  const float paidHours = Tables().offlineModeParameters.ContinueTime / 60;
  const std::string gain = fmt::format(
      "{}\n{}", level, Translate("uilabel_dungeoninfoview_expperhour", Format(std::round(perHour)), Format(paidHours)));
  // Otherwise, this would be days, although players who fight on themselves get there much sooner.
  const bool isReachedInOneAbsence = missing <= perHour * paidHours;
  if (!isReachedInOneAbsence) return gain;
  const auto time = std::chrono::minutes(static_cast<int>(std::ceil(60 * missing / perHour)));
  return fmt::format("{}\n{}", gain,
                     Translate("uilabel_dungeoninfoview_hourstolevelup", FormatTime(time, TimeFormat::HM)));
}

}  // namespace

void RunHud::Describe(engine::Description<RunHud>& d) {
  FIELDS(header, corner, bag, leave, settings, place, purse);
  FUNCTIONS(ShowSettings);
}

void RunHud::ListenTo(app::Game& game) {
  Listen(game.onHeroSpawned, [this] { place->Owner().Need<Motion>().Play(); });
  Listen(game.onSurroundingsChanged, [this] { Refresh(); });
  Listen(game.onKillRewarded, [this] { View<KillingSpreeView>().AddKill(); });
  Listen(game.onBuff, [this](const combat::BuffEffect& buff) { View<NotificationsView>().AddBuff(buff); });
  Listen(app::Session<world::RoomItemEvents>().onNear, [this](world::InteractiveRoomItem& object, bool isNear) {
    auto& notifications = View<NotificationsView>();
    if (isNear)
      notifications.AddObject(object);
    else
      notifications.RemoveObject(object);
  });
  Listen(game.onHit, [this](const combat::ITargetable& target, const combat::Hit& hit) {
    View<DamagePopupCanvas>().ShowDamage(target, hit);
  });
  Listen(game.onHeavyBlowStopped, [this](const combat::ITargetable& monster) {
    View<DamagePopupCanvas>().ShowWords(monster, engine::Translate("uilabel_damagelabel_stopped"));
  });
  Listen(game.onHeavyBlowDodged, [this](const combat::ITargetable& hero) {
    View<DamagePopupCanvas>().ShowWords(hero, engine::Translate("uilabel_damagelabel_dodged"));
  });
  Listen(game.onHeavyBlowAnsweredTooLate, [this](const combat::ITargetable& hero) {
    View<DamagePopupCanvas>().ShowWords(hero, engine::Translate("uilabel_damagelabel_toolate"));
  });
  Listen(engine::OnLanguageChanged(), [this] {
    if (Owner().Active()) Refresh();
  });
  Listen(app::App::Service<app::Gates>().onChanged, [this] { UpdateExitButton(); });
  UpdateExitButton();
}

void RunHud::Show() {
  constexpr bool isAnimated = false;
  Owner().Need<engine::Popup>().Show(isAnimated);
  Refresh();
  UpdateDisabledReasons();  // otherwise, Escape could lead out of a fight in its first frame
}

void RunHud::Hide() {
  Owner().SetActive(false);
}

void RunHud::Refresh() {
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  const bool isAtBoss = hero && hero->IsInBossRoom();
  View<BossLifeView>().Refresh(isAtBoss);
  View<BossPortalView>().Refresh();
  View<TowerFloorTitleView>().Refresh();
  View<FightTimerView>().Refresh();
  for (const auto& coins : purse) coins->SetActive(!isAtBoss);
  place->SetText(LocationInfo());
}

// At the end of each frame, because the hero may have left for the boss in it. The next press must not lead elsewhere.
void RunHud::OnLateUpdate() {
  UpdateDisabledReasons();
}

void RunHud::UpdateDisabledReasons() {
  const auto* hero = app::FindInSession<creatures::HeroBody>();

  // In boss fights, the arena and the tower, the hero can neither change gear nor leave.
  const bool canLeave = hero && hero->IsInOrdinaryRoom();
  const char* fightReason = canLeave ? "" : "uilabel_textnotification_fightfirst";
  bag->SetDisabledReason(fightReason);
  leave->SetDisabledReason(fightReason);

  // While the hero goes through a portal or a result is due, all buttons are disabled for a moment. If a button also
  // has a reason of its own, the player gets that one.
  const bool isReady = hero && hero->AcceptsInput();
  corner->SetDisabledReason(isReady ? "" : "refusal_moment");
  header->SetDisabledReason(isReady ? fightReason : "refusal_moment");
}

// If this returns false, Escape asks the player whether to quit the game. That would be wrong while the whole corner is
// only disabled for a moment. So then, nothing happens, but it returns true.
bool RunHud::Leave() {
  const bool isHidden = !leave->Owner().ActiveSelf();
  const bool isDisabledByFight = !leave->Interactable();
  if (isHidden || isDisabledByFight) return false;

  if (leave->CanBePressed()) engine::Click(leave->Owner());  // false if the corner is disabled
  return true;
}

void RunHud::ShowSettings() {
  Owner().GetInAncestors<GuiManager>()->ShowPopup<SettingsScreen>();
}

void RunHud::UpdateExitButton() {
  const bool isHallOpen = app::App::Service<app::Gates>().IsOpen(app::Feature::Hall);
  leave->Owner().SetActive(isHallOpen);
  settings->Owner().SetActive(!isHallOpen);
}

}  // namespace ui
