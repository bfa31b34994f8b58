#include "game/ui/screens/hall/HallPlace.h"

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/arena/Arena.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/items/Workshop.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/shop/Shop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/Motion.h"
#include "game/wheel/Wheel.h"

namespace ui {

using engine::Translate;
using enum HallPlace::Places;

namespace {

std::string HighestFloor() {
  return FloorText(std::max(app::Session<model::Tower>().HighestFloorIndex() + 1, 1));
}
std::string MazeTokens() {
  return Translate("uilabel_mazeview_tokencounter", app::Session<model::Maze>().MazeTokens());
}
std::string WaitingBosses() {
  const auto isWaiting = [](const model::InvasionPortalsBossInfo& boss) {
    using enum model::InvasionPortals::BossStatus;
    return boss.Status != Slayed && boss.Status != Escaped;
  };
  const auto waiting = std::ranges::count_if(app::Session<model::InvasionPortals>().Bosses(), isWaiting);
  return waiting ? Translate("uilabel_menuview_bossesformat", static_cast<int>(waiting)) : std::string();
}

// Counts all rarities.
std::string RecipesToMake() {
  const model::Workshop workshop(Hero());
  int count = 0;
  for (const config::RarityEnum rarity : config::Rarity::GetRarities()) count += workshop.CountCraftable(rarity);
  return count ? Translate("uilabel_menuview_recipesformat", count) : std::string();
}

// Signs are updated once a minute, so they don't show seconds: the last minute reads "1m".
std::string TimeTo(const char* term, engine::TimeSpan left) {
  constexpr engine::TimeSpan minute = std::chrono::minutes(1);
  if (left > engine::TimeSpan()) left = std::max(left, minute);
  const std::string time = FormatTime(left, presentation::TimeFormat::TwoNumbersNoSecondsIfMinutes);
  return time.empty() ? time : Translate(term, time);
}
std::string SeasonTimeLeft() {
  return TimeTo("arena_seasonend", app::Session<arena::Arena>().SeasonTimeLeft());
}
std::string TimeToRestock() {
  return TimeTo("uilabel_shopview_freerefreshtimer", app::Session<shop::Shop>().Market.LeftTime());
}
std::string FreeSpin() {
  const bool isFree = app::Session<wheel::Wheel>().NextPayment() != wheel::PaymentMethod::Crystals;
  if (isFree) return Translate("uilabel_menuview_freeturn");
  return TimeTo("uilabel_menuview_freeturnformat", Hero().Context().TimeUntilMidnight());
}

// Some places are opened by a lesson, which comes at a certain level. Returns that level, or 0 after the lesson: then
// the place is open at any level.
template <app::Feature feature>
int LevelOfLesson() {
  return app::App::Service<app::Gates>().LevelOf(feature);
}

// The tables can disable the arena. It also needs an account, and a game started directly in a fight has none.
const char* WhyArenaIsClosed() {
  if (!Tables().UniqueConstants.EnableArena) return "refusal_closed";
  return app::App::StartOptions().StartsInFight() ? "refusal_temporaryhero" : "";
}

struct Row {
  HallPlace::Places place;
  int (*firstLevel)();
  std::string (*signText)();                       // text on the sign; empty if nothing is waiting there
  const char* (*whyClosed)() = [] { return ""; };  // the reason if it's closed at any level
};

constexpr Row rows[] = {
    {Craft, LevelOfLesson<app::Feature::Crafting>, RecipesToMake},
    {Tower, LevelOfLesson<app::Feature::Tower>, HighestFloor},
    {Portals, model::InvasionPortals::FirstLevel, WaitingBosses},
    {Maze, LevelOfLesson<app::Feature::Maze>, MazeTokens},
    {Shop, LevelOfLesson<app::Feature::Shop>, TimeToRestock},
    {Wheel, [] { return app::Session<wheel::Wheel>().FirstLevel(); }, FreeSpin},
    {Arena, [] { return app::Session<arena::Arena>().FirstLevel(); }, SeasonTimeLeft, WhyArenaIsClosed},
};
static_assert(std::size(rows) == engine::Members<HallPlace::Places>().size());

}  // namespace

void HallPlace::Describe(engine::Description<HallPlace>& d) {
  FIELDS(place, line);
}

void HallPlace::OnCreate() {
  RefreshOn(Hero().OnLevelChanged);
  RefreshOn(Hero().Context().OnChanged);  // rewards may bring tokens, or materials for another recipe
  RefreshOn(app::Session<arena::Arena>().OnChanged);
  RefreshOn(app::App::Service<app::Gates>().OnChanged);
}

// Some signs show the time left. That changes once a minute, as days and seasons end on a full minute.
void HallPlace::OnUpdate() {
  const int64_t minute = Hero().Context().clock.Time().UnixSeconds() / 60;
  if (std::exchange(shownMinute, minute) != minute) Invalidate();
}

void HallPlace::AttractAttention(app::State state) {
  auto& sign = *Owner().GetInSubtree<Motion>();
  sign.Play();
  arrival = app::App::FSM().OnStateChanged.Connect([&sign, state](std::optional<app::State>, app::State now) {
    if (now == state) sign.Stop();
  });
}

// A place is in one of three states:
//
//                                     its sign says            pressing it
//   Closed at any level               nothing: it is hidden    shows the reason
//   Closed until the hero's level 12  "From level 12"          shows the same
//   Open                              what is waiting there    takes the player there
void HallPlace::Refresh() {
  const Row& row = *std::ranges::find(rows, place, &Row::place);
  std::string signText;
  std::string whyNot = row.whyClosed();
  if (whyNot.empty()) {
    const int firstLevel = row.firstLevel();
    const bool isOpen = Hero().Level() >= firstLevel;
    if (!isOpen) whyNot = Translate("uilabel_menuview_fromlevelformat", firstLevel);
    signText = isOpen ? row.signText() : whyNot;
  }
  line->SetText(signText);
  line->Owner().SetActive(!signText.empty());
  Owner().Need<engine::Button>().SetDisabledReason(whyNot);
}

}  // namespace ui
