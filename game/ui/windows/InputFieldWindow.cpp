#include "game/ui/windows/InputFieldWindow.h"

#include <fmt/format.h>

#include "engine/core/Text.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"

namespace ui {

using engine::Translate;

void InputFieldWindow::Describe(engine::Description<InputFieldWindow>& d) {
  FIELDS(input, title, count, continueText, backText);
  FUNCTIONS(Confirm, Cancel);
}

void InputFieldWindow::OnCreate() {
  RefreshOn(input->OnChange);
  Listen(input->OnEntered, [this] { Confirm(); });
}

void InputFieldWindow::Show(InputFieldWindowParameters newParameters) {
  parameters = std::move(newParameters);
  input->FilterLetter = parameters.OnValidateInputDelegate;
  input->SetFocused(true);
}

void InputFieldWindow::Refresh() {
  title->SetText(Translate(parameters.title));
  if (input->Placeholder()) input->Placeholder()->SetText(Translate(parameters.placeholderText));
  count->SetText(fmt::format("{} / {}", engine::DecodeUtf8(input->Text()).size(), input->MaxLength()));
  continueText->SetText(Translate(parameters.confirmButtonText));
  backText->SetText(Translate(parameters.cancelButtonText));
}

void InputFieldWindow::Confirm() {
  Finish(parameters.onConfirm);
}
void InputFieldWindow::Cancel() {
  Finish(parameters.onCancel);
}

// Closes first, because the callback may open the window again.
void InputFieldWindow::Finish(std::function<void(const std::string&)> callback) {
  Close();
  if (callback) callback(input->Text());
}

}  // namespace ui
