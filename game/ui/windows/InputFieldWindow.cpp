/*
 * Updates the counter on each change of the text, and treats the field's onEntered like a press on
 * the confirm button.
 */
#include "game/ui/windows/InputFieldWindow.h"

#include <fmt/format.h>

#include "engine/core/Text.h"
#include "engine/scene/Description.h"

namespace ui {

void InputFieldWindow::Describe(engine::Description<InputFieldWindow>& d) {
  FIELDS(input, count);
  FUNCTIONS(Confirm, Leave);
}

void InputFieldWindow::OnCreate() {
  RefreshOn(input->onChange);
  Listen(input->onEntered, [this] { Confirm(); });
}

void InputFieldWindow::Show(std::function<void(const std::string&)> whenConfirmed) {
  onConfirm = std::move(whenConfirmed);
  input->SetFocused(true);
}

void InputFieldWindow::Refresh() {
  // Counts decoded characters, not bytes: "é" takes two bytes in UTF-8 but counts once.
  count->SetText(fmt::format("{} / {}", engine::DecodeUtf8(input->Text()).size(), input->MaxLength()));
}

// Closes first, because the callback may open the window again.
void InputFieldWindow::Confirm() {
  Close();
  onConfirm(input->Text());
}

}  // namespace ui
