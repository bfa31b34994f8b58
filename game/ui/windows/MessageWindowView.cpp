/*
 * Shows one message at a time and runs the action that belongs to the player's answer. Show stores
 * the message and marks it as waiting, Refresh copies it into the controls, and the two buttons
 * end in Answer. The flag isWaiting links these steps: it tells whether the stored message still
 * needs an answer, and after an action whether a new message has arrived.
 */
#include "game/ui/windows/MessageWindowView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Hotkey.h"
#include "game/foundation/Log.h"
#include "game/presentation/sound/PlaySound.h"

namespace ui {

using engine::Translate;

namespace {
// A text 40 high still gets 72, so the content becomes 228 high with a title and 190 without one.
constexpr float minTextHeight = 72, margins = 156, marginsWithoutTitle = 118;
}

void MessageWindowView::Describe(engine::Description<MessageWindowView>& d) {
  FIELDS(content, title, description, confirm, cancel, confirmText, cancelText, close);
  OPERATIONS(PressYes, PressNo);
}

void MessageWindowView::Show(MessageWindow newMessage) {
  // Has to come before the assignment, because it needs OnClose of the old message.
  EndWithoutAnswer();  // if this replaces another message
  message = std::move(newMessage);
  isWaiting = true;
  // This is only logged. The message is kept, and Refresh hides both buttons.
  if (!message.OnConfirm && !message.OnCancel) {
    LOG_ERROR("Message window without a button: set OnConfirm, OnCancel or both");
  }
  close->SetActive(message.CloseButton);
}

void MessageWindowView::Refresh() {
  title->Owner().SetActive(!message.Title.empty());
  title->SetText(Translate(message.Title));
  description->SetText(Translate(message.Description));
  // The text may contain a long folder path.
  description->SetHeight(std::max(minTextHeight, description->ContentSize().y));
  const float verticalMargins = message.Title.empty() ? marginsWithoutTitle : margins;
  content->SetSize({content->Size().x, verticalMargins + description->Size().y});

  confirm->Owner().SetActive(message.OnConfirm != nullptr);
  confirm->SetStyle(message.isDangerous ? engine::PanelStyle::Danger : engine::PanelStyle::Main);
  // A dangerous message gets no key, so that Enter can't confirm it by habit.
  confirm->Owner().Need<engine::Hotkey>().SetKey(message.isDangerous ? engine::Key::None : engine::Key::Enter);
  confirm->Owner().Need<presentation::PlaySoundOnClick>().SetEventKey(message.ConfirmSound);
  confirmText->SetStyle(message.isDangerous ? engine::LabelStyle::Button : engine::LabelStyle::Main);
  confirmText->SetText(Translate(message.ConfirmButtonText));
  cancel->Owner().SetActive(message.OnCancel != nullptr);
  cancel->SetFlexible({message.OnConfirm ? 0.0f : 1.0f, 0});  // a single button fills the row
  cancel->Owner().Need<presentation::PlaySoundOnClick>().SetEventKey(message.CancelSound);
  cancelText->SetText(Translate(message.CancelButtonText));
}

void MessageWindowView::PressYes() {
  Answer(message.OnConfirm);
}
void MessageWindowView::PressNo() {
  Answer(message.OnCancel);
}
void MessageWindowView::Leave() {
  if (HasCloseButton()) Answer(message.OnClose);
}

// The action may show another message, which replaces this one. Then the window stays open. That's also why `action`
// must be a copy.
void MessageWindowView::Answer(std::function<void()> action) {
  // Cleared before the action runs. Otherwise a Show inside the action would take the answered
  // message for an ignored one and call its OnClose. It also means that a true value afterwards
  // can only come from a new message.
  isWaiting = false;
  if (action) action();
  const bool showsAnother = isWaiting;
  if (!showsAnother) Close();
}

void MessageWindowView::EndWithoutAnswer() {
  if (!isWaiting) return;
  // Cleared first, so that a Show called by onClose returns early from here instead of running
  // onClose again.
  isWaiting = false;
  const auto onClose = message.OnClose;  // a copy, for the same reason
  if (onClose) onClose();
}

}  // namespace ui
