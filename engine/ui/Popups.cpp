/*
 * Creates popups from templates and shows those in a queue one at a time. Enqueued popups wait as
 * inactive copies; the world's layout signal drives GoOn, which shows the next one after a pause.
 * Show bypasses the queue.
 */
#include "engine/ui/Popups.h"

#include <fmt/format.h>

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/scene/Instantiate.h"

namespace engine {

namespace {

constexpr double pauseBetween = 0.3;

PerWorld<Popups*> current;

}  // namespace

Popups::Popups(World& world, Assets& assets) : assets(assets) {
  *current = this;
  onLayout = world.OnLayout.Connect([this] { GoOn(); });
}

Popups::~Popups() {
  *current = nullptr;
}

Popups& Popups::Current() {
  if (!*current) throw std::logic_error("There are no popups");
  return **current;
}

Popup& Popups::Take(std::string_view name) {
  const Object* original = assets.Template(fmt::format("Popups/{}", name));
  if (!original) throw std::runtime_error(fmt::format("There is no popup \"{}\"", name));
  return Instantiate(*original, nullptr, [](Object& copy) { copy.SetActive(false); }).Need<Popup>();
}

Popup& Popups::Show(std::string_view name, bool animated) {
  Popup& popup = Take(name);
  popup.Show(animated);
  // Not stored in `shown`, so the queue doesn't wait for it.
  return popup;
}

Popup& Popups::Enqueue(std::string_view name) {
  Popup& popup = Take(name);
  Enqueue(popup);
  return popup;
}

void Popups::Enqueue(Popup& popup) {
  waiting.push_back(popup);
}

void Popups::Withdraw(Popup& popup) {
  // Destroys the popup only if it was still waiting.
  if (std::erase(waiting, Ref<Popup>(popup))) popup.Owner().Destroy();
}

bool Popups::IsBusy() const {
  // A popup that is still fading out counts as busy; a destroyed one doesn't.
  return shown && shown->State() != PopupState::Hidden;
}

void Popups::ShowNext() {
  // Loops to skip popups destroyed while they waited. Showing one makes this busy and ends the
  // loop.
  while (!IsBusy() && !waiting.empty()) {
    shown = waiting.front();
    waiting.erase(waiting.begin());
    if (shown) shown->Show();
  }
}

void Popups::GoOn() {
  if (IsBusy())
    closedAt = Time::RealNow();
  else if (Time::RealNow() > closedAt + pauseBetween)
    ShowNext();
}

}  // namespace engine
