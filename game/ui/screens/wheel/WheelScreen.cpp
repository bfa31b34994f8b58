#include "game/ui/screens/wheel/WheelScreen.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/account/Rewards.h"
#include "game/app/Session.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Payments.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/InfoRow.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/hall/NewsBadge.h"
#include "game/ui/screens/hud/HeaderView.h"
#include "game/ui/screens/results/RewardWindow.h"
#include "game/ui/screens/wheel/WheelFace.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using app::App;
using wheel::PaymentMethod;

namespace {

wheel::Wheel& TheWheel() {
  return app::Session<wheel::Wheel>();
}

// The chime for new gear would reveal the prize.
wheel::SpinResult SpinSilently(PaymentMethod method) {
  struct Silence {
    bool& isMuted = App::Service<presentation::SoundHandler>().mute;
    Silence() { isMuted = true; }
    ~Silence() { isMuted = false; }
  } const silence;
  return TheWheel().Spin(method);
}

// Shows an icon and the amount. Gear has none: it is always a single piece.
void ShowPrize(InfoRow& view, const config::ICellContent& prize) {
  const std::string icon = IconOf(prize);
  std::string amount;
  if (const auto* stack = dynamic_cast<const config::ICellQuantity*>(&prize))
    amount = presentation::NumberFormatter::Format(stack->Quantity());
  view.Show({.icon = icon, .name = amount});
}

}  // namespace

void WheelScreen::Describe(engine::Description<WheelScreen>& d) {
  FIELDS(face, prize, free, video, crystals, buttons, freeNow, freeLater, timer, price);
  FUNCTIONS(TurnFree, TurnForCrystals);
}

void WheelScreen::Refresh() {
  if (spin) return;  // new prizes would be seen on the turning wheel
  int sector = 0;
  ShowEach(prize, TheWheel().Prizes(), [&](InfoRow& view, const auto& item) {
    constexpr float distanceFromCentre = 168;
    ShowPrize(view, *item);
    const float sectorAngle = WheelFace::step * static_cast<float>(sector++);
    view.Owner().Need<engine::Element>().SetPosition(WheelFace::PositionAt(sectorAngle, distanceFromCentre));
  });
  Rotate(angle);
  price->Show(config::CurrencyEnum::Hard, TheWheel().Price());
  video->Show(app::Session<shop::Advertisements>().rouletteSpin, engine::Translate("wheel_turn"),
              {.onWatched = [this] { Turn(PaymentMethod::Video); }});
  ShowButtons();
}

void WheelScreen::ShowButtons() {
  const PaymentMethod payment = TheWheel().NextPayment();
  freeNow->SetActive(payment != PaymentMethod::Crystals);
  freeLater->SetActive(payment == PaymentMethod::Crystals);
  free->SetActive(payment == PaymentMethod::Free);
  video->Owner().SetActive(payment == PaymentMethod::Video);
  crystals->SetActive(payment != PaymentMethod::Free);
}

void WheelScreen::TurnFree() {
  Turn(PaymentMethod::Free);
}
void WheelScreen::TurnForCrystals() {
  app::Session<shop::Payments>().Charge({.paymentID = "fortune_wheel_spin",
                                         .wallet = App::SavedGame().Account().wallet,
                                         .price = TheWheel().Price(),
                                         .action = [this] { Turn(PaymentMethod::Crystals); },
                                         .isPossible = [] { return TheWheel().NextPayment() != PaymentMethod::Free; }});
}

void WheelScreen::Turn(PaymentMethod method) {
  if (spin) return;
  const wheel::SpinResult result = SpinSilently(method);

  // The pointer is at the top, and the sectors are numbered clockwise from there. So a sector gets to the pointer if
  // the wheel turns counter-clockwise by the angle of that sector.
  const float winningAngle = WheelFace::step * static_cast<float>(result.index);
  constexpr float fullRounds = 3;
  float to = winningAngle + 360 * fullRounds;
  if (winningAngle < angle) to += 360;  // otherwise, it would turn by less than the full rounds
  spin = Spin{.from = angle, .to = to, .prize = result.prize};
  LockControls(true);
}

void WheelScreen::OnUpdate() {
  timer->RefreshTimer(Hero().Context().TimeUntilMidnight());
  if (!spin) return ShowButtons();  // at midnight, the next spin becomes free
  constexpr float duration = 4;     // seconds
  spin->time = std::min(duration, spin->time + engine::Time::RealDelta());

  // The wheel speeds up for a third of the time, and slows down for the rest.
  const float timeLeft = 1 - spin->time / duration;  // as a share, from 1 to 0
  const float wayLeft = timeLeft * timeLeft * timeLeft * (4 - 3 * timeLeft);
  Rotate(spin->to - (spin->to - spin->from) * wayLeft);
  if (spin->time == duration) OnStopped();
}

// Turns the wheel with the prizes on it, but keeps each prize upright.
void WheelScreen::Rotate(float newAngle) {
  angle = std::fmod(newAngle, 360.0f);
  face->Owner().SetRotation(engine::Rotation::Euler(0, 0, newAngle));
  for (const auto& child : prize->Owner().Parent()->Children()) child->SetRotation({});
}

void WheelScreen::OnStopped() {
  const model::ShownLoot won = spin->prize;
  spin.reset();
  LockControls(false);
  Gui().ShowPopup<RewardWindow>(account::GivenReward{"uilabel_menuview_wheel", won});
  Invalidate();
}

void WheelScreen::Leave() {
  if (!spin) Screen::Leave();
}

// If the screen closes while the wheel is turning, the prize isn't shown. The player has it already.
void WheelScreen::OnClosed() {
  spin.reset();
  LockControls(false);
  TheWheel().Leave();
}

// While the wheel turns, all other controls are disabled. The header and the badges aren't updated, because they would
// reveal the prize.
void WheelScreen::LockControls(bool isLocked) {
  const engine::Object& around = Gui().Owner().Child("ScreenFrame");
  const char* whyNot = isLocked ? "refusal_moment" : "";
  buttons->SetDisabledReason(whyNot);
  around.Need<engine::Group>().SetDisabledReason(whyNot);
  around.GetInSubtree<HeaderView>()->SetEnabled(!isLocked);
  for (NewsBadge* badge : around.AllInSubtree<NewsBadge>()) badge->SetEnabled(!isLocked);
}

}  // namespace ui
