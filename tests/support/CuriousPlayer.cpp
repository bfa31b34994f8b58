#include "tests/support/CuriousPlayer.h"

#include <fmt/format.h>

#include <tuple>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/model/account/Data.h"
#include "game/model/account/Player.h"
#include "game/shop/Payments.h"
#include "game/ui/windows/Window.h"
#include "tests/support/ThriftyPlayer.h"

namespace {

constexpr double betweenPresses = 0.7, night = 2 * 3600;  // seconds
constexpr int pressesInHall = 30;

}  // namespace

void CuriousPlayer::Frames(double seconds) {
  for (int i = 0; i < seconds * 60 && !game.IsOver(); ++i) {
    game.Frame();
    ++frames;
    if (Seconds() < nextLook) continue;
    nextLook += Seconds() < 3600 ? 30 : 300;
    OnLook();
  }
  if (game.IsOver()) game.StartAgain();
}

void CuriousPlayer::Play(double hours) {
  nextNight = night;
  while (Seconds() < hours * 3600) {
    if (game.State() == "GameState" && !game.TopWindow())
      Fight();
    else
      LookAround();
    if (Seconds() > nextNight) Sleep();
  }
  while (!app::App::HasGame()) Frames(1);
}

void CuriousPlayer::Fight() {
  const double end = Seconds() + FightFor;
  while (game.State() == "GameState" && Seconds() < end) {
    player.Play();
    Frames(1.0 / 60);
  }
  Frames(5);
  if (game.State() == "GameState") game.Press(engine::Key::Escape);
}

void CuriousPlayer::Shop() const {
  if (!app::App::HasGame()) return;
  if (auto* payments = app::App::Game().Services.Find<shop::Payments>())
    ThriftyPlayer(app::App::Data().Hero(), *payments).Shop();
}

void CuriousPlayer::LookAround() {
  for (int press = 0; press < pressesInHall && !(game.State() == "GameState" && !game.TopWindow()); ++press) {
    Look();
    if (const engine::Object* next = LeastPressed()) {
      ++pressed[next->Path()];
      game.Tap(*next);
    }
    Frames(betweenPresses);
  }
  Shop();
  if (game.State() == "GameState" || !app::App::HasGame()) return;
  for (int tries = 0; tries < 60 && game.State() != "GameState"; ++tries) {
    game.Press(game.State() == "MenuState" || tries % 3 == 2 ? engine::Key::Enter : engine::Key::Escape);
    Frames(1);
  }
}

const engine::Object* CuriousPlayer::LeastPressed() {
  const engine::Object* next = nullptr;
  double least = 0;
  for (const engine::Object* button : game.Buttons()) {
    const double times = pressed.try_emplace(button->Path(), taste.NextDouble()).first->second;
    if (!next || times < least) std::tie(next, least) = std::pair(button, times);
  }
  return next;
}

void CuriousPlayer::Look() {
  const ui::Window* top = game.TopWindow();
  const std::string name = top ? top->Owner().Name() : game.State();
  if (!windows.insert(name).second) return;
  if (name == "InputFieldWindow") game.Type("Ada");
  Frames(0.5);  // it opens
  OnNewWindow(name);
}

void CuriousPlayer::Sleep() {
  nextNight += night;
  game.SetDate(app::App::Data().Context().clock.Time() + std::chrono::hours(9));
  game.StartAgain();
}

std::string CuriousPlayer::Report() const {
  std::string told;
  for (const std::string& window : windows) told += window + " ";
  const model::Character& hero = app::App::Data().Hero();
  return fmt::format("{:.1f} h, level {}, dungeon {}, {} gold, {} crystals, {} buttons, windows: {}", Seconds() / 3600,
                     hero.Level(), hero.AvailableLocation() + 1, hero.Soft.Value(),
                     app::App::Data().Player().Hard.Value(), pressed.size(), told);
}
