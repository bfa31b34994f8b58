#include "game/ui/screens/tower/TowerScreen.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/foundation/StateMachine.h"
#include "game/model/modes/Tower.h"
#include "game/shop/Advertisements.h"
#include "game/ui/common/Tables.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/tower/FloorRewardsWindow.h"
#include "game/ui/screens/tower/TowerFloorView.h"
#include "game/ui/windows/Backdrop.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using app::App;

namespace {

model::Tower& Tower() {
  return app::Session<model::Tower>();
}

// In display order.
std::vector<const config::TowerLocation*> FloorsFromTheTop() {
  const auto& all = Tables().towerFloors;
  std::vector<const config::TowerLocation*> floors;
  for (int floor = static_cast<int>(all.Count()); floor-- > 0;) floors.push_back(&all.At(floor));
  return floors;
}

// These return a term that says why the button is disabled. Empty if it isn't.
const char* WhyNoClimb() {
  return Tower().NextFloor() ? "" : "refusal_towertop";
}
const char* WhyNoReset() {
  if (Tower().NextFloorIndex() == 0) return "refusal_towerbottom";
  return Tower().TowerTokens() > 0 ? "" : "uilabel_textnotification_notenoughtokens";
}
const char* WhyNoBlitz() {
  if (Tower().HighestFloorIndex() == 0) return "refusal_neverclimbed";
  if (!Tower().NextFloor()) return "refusal_towertop";
  return Tower().CanBlitz() ? "" : "uilabel_textnotification_towertopfloorreached";
}

}  // namespace

void TowerScreen::Describe(engine::Description<TowerScreen>& d) {
  FIELDS(floors, scroll, maxFloor, tokens, moreTokens, start, reset, blitz);
  FUNCTIONS(Climb, StartOver, Skip);
}

void TowerScreen::OnCreate() {
  camera = Owner().Need<Backdrop>().Scene().Child("Camera");
  home = camera->LocalPosition();
  Listen(floors->onPress,
         [this](int row) { Gui().ShowPopup<FloorRewardsWindow>(*FloorsFromTheTop()[static_cast<size_t>(row)]); });
}

// As the player scrolls up the tower, the camera in the hall behind it rises as well.
void TowerScreen::OnUpdate() {
  moreTokens->RefreshTimer(Tower().TimeToMoreTokens());
  constexpr float highest = 2;
  camera->SetLocalPosition(home + engine::up * (IsOpen() ? highest * engine::Clamp01(1 - scroll->Fraction()) : 0));
}

void TowerScreen::Open() {
  Screen::Open();
  shownFloor = -1;
}

void TowerScreen::Refresh() {
  const int nextFloor = Tower().NextFloorIndex();
  if (std::exchange(shownFloor, nextFloor) != nextFloor) ShowFloors();
  maxFloor->SetText(std::to_string(Tower().HighestFloorIndex() + 1));  // players count floors from 1
  tokens->SetText(engine::Translate("uilabel_towerview_towertokens", Tower().TowerTokens()));
  start->SetDisabledReason(WhyNoClimb());
  reset->SetDisabledReason(WhyNoReset());
  blitz->Show(app::Session<shop::Advertisements>().blitz, engine::Translate("uilabel_towerview_button_blitz"),
              {.whyNot = WhyNoBlitz()});
}

// Scrolls the tower so that the next floor is in the middle, above two that the hero has cleared.
void TowerScreen::ShowFloors() {
  const auto all = FloorsFromTheTop();
  const auto* highest = all.empty() ? nullptr : all.front();
  floors->ShowEach<TowerFloorView>(all, [highest](TowerFloorView& view, const config::TowerLocation* floor) {
    view.Refresh(*floor, Tower(), floor == highest);
  });

  // How high the view is depends on how many floors are out of view at the bottom: 0 is the bottom, and 1 the top,
  // where only the roof and the last three floors are visible.
  const int floorsBelow = Tower().NextFloorIndex() - 2;  // two of the cleared floors remain visible
  const int floorsBelowAtTheTop = std::max(1, static_cast<int>(all.size()) - 3);
  const float height = static_cast<float>(floorsBelow) / static_cast<float>(floorsBelowAtTheTop);
  scroll->ScrollTo(1 - engine::Clamp01(height));
}

void TowerScreen::Climb() {
  App::FSM().Event(app::Event::NextFight);
}

void TowerScreen::StartOver() {
  Tower().DoReset();
}

void TowerScreen::Skip() {
  app::Session<shop::Advertisements>().blitz.Show([] { App::FSM().Event(app::Event::SkipFight); });
}

}  // namespace ui
