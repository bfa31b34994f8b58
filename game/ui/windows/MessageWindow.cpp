#include "game/ui/windows/MessageWindow.h"

#include <ranges>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Hotkey.h"
#include "game/foundation/Log.h"

namespace ui {

using engine::Translate;

namespace {
struct TextRoom {
  float minHeight;
  float margins;  // above and below, with the title and the buttons
};
constexpr TextRoom belowTitle{.minHeight = 72, .margins = 156}, withoutTitle{.minHeight = 88, .margins = 102};
}  // namespace

void MessageWindow::Describe(engine::Description<MessageWindow>& d) {
  FIELDS(content, title, description, confirm, cancel, confirmText, cancelText);
  FUNCTIONS(PressYes, PressNo);
}

void MessageWindow::Show(Message newMessage) {
  message = std::move(newMessage);
  unanswered.push_back(message);
  if (!message.onConfirm && !message.onCancel) {
    LOG_ERROR("Message window without a button: set OnConfirm, OnCancel or both");
  }
}

void MessageWindow::Refresh() {
  title->Owner().SetActive(!message.title.empty());
  title->SetText(Translate(message.title));
  description->SetText(Translate(message.description));
  const TextRoom& room = message.title.empty() ? withoutTitle : belowTitle;
  // The text may contain a long folder path.
  description->SetHeight(std::max(room.minHeight, description->ContentSize().y));
  content->SetSize({content->Size().x, room.margins + description->Size().y});

  confirm->Owner().SetActive(message.onConfirm != nullptr);
  confirm->SetStyle(message.isDangerous ? engine::PanelStyle::Danger : engine::PanelStyle::Main);
  confirm->Owner().Need<engine::Hotkey>().SetEnabled(!message.isDangerous && !message.costsMoreThanGold);
  confirmText->SetStyle(message.isDangerous ? engine::LabelStyle::Button : engine::LabelStyle::Main);
  confirmText->SetText(Translate(message.confirmButtonText));
  cancel->Owner().SetActive(message.onCancel != nullptr);
  cancel->SetFlexible({message.onConfirm ? 0.0f : 1.0f, 0});  // a single button fills the row
  cancelText->SetText(Translate(message.cancelButtonText));

  const bool isQuestion = message.onConfirm && message.onCancel;
  if (isQuestion)
    PlaceButtonsAwayFromPointer();
  else
    content->SetPosition({});
}

void MessageWindow::PressYes() {
  Answer(message.onConfirm);
}
void MessageWindow::PressNo() {
  Answer(message.onCancel);
}
void MessageWindow::Leave() {
  Answer(message.onClose);
}

// The action may show another message in this window, which then stays open. That also replaces the member `message`,
// which is why `action` is a copy.
void MessageWindow::Answer(std::function<void()> action) {
  if (unanswered.empty()) return;  // the window is already closing
  unanswered.pop_back();
  const size_t others = unanswered.size();
  if (action) action();

  const bool showsAnother = unanswered.size() > others;
  if (showsAnother) return;
  if (unanswered.empty()) return Close();
  message = unanswered.back();
  Open();
}

// Answers close the window once there are no messages left. But it may also be closed from outside, for example because
// the dungeon is loaded.
void MessageWindow::OnClosed() {
  for (const Message& each : std::exchange(unanswered, {}) | std::views::reverse) {
    if (each.onClose) each.onClose();
  }
}

}  // namespace ui
