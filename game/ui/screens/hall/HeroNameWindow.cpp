/*
 * Lets the player type a name, shows its length next to the limit, and passes the text to the
 * callback from Show when the player confirms.
 */
#include "game/ui/screens/hall/HeroNameWindow.h"

#include <fmt/format.h>

#include "engine/core/Text.h"
#include "engine/scene/Description.h"

namespace ui {

void HeroNameWindow::Describe(engine::Description<HeroNameWindow>& d) {
  FIELDS(input, count);
  FUNCTIONS(Confirm, Leave);
}

void HeroNameWindow::OnCreate() {
  RefreshOn(input->onChange);
  Listen(input->onEntered, [this] { Confirm(); });
}

void HeroNameWindow::Show(std::function<void(const std::string&)> whenConfirmed) {
  onConfirm = std::move(whenConfirmed);
  input->SetFocused(true);
}

void HeroNameWindow::Refresh() {
  // Counts decoded characters, not bytes: "Zoë" takes four bytes in UTF-8 but counts as 3.
  count->SetText(fmt::format("{} / {}", engine::DecodeUtf8(input->Text()).size(), input->MaxLength()));
}

// Closes first, because the callback may open the window again.
void HeroNameWindow::Confirm() {
  Close();
  onConfirm(input->Text());
}

}  // namespace ui
